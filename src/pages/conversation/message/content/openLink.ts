import { opensAnotherApp } from '@/platform/device'
import { openPage } from '@/platform/pages'

export const openWebPage = (url: string): void => openPage('/pages/misc/WebViewPage', { url })

/** A tap on a link in a message never leads the app's own web view away. */
export function openLink(event: Event): void {
  const link = event.target instanceof Element && event.target.closest('a')
  if (!link || !link.href || opensAnotherApp(link)) return
  event.preventDefault()
  openWebPage(link.href)
}
