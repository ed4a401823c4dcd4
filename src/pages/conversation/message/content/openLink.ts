import { openPage } from '@/platform/pages'

export const openWebPage = (url: string): void => openPage('/pages/misc/WebViewPage', { url })

/** A tap on a link in a message never leads the app's own web view away. */
export function openLink(event: Event): void {
  const address = event.target instanceof Element && event.target.closest('a')?.getAttribute('href')
  if (!address) return
  event.preventDefault()
  event.stopPropagation()
  openWebPage(address)
}
