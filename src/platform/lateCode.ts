/** Code that is fetched when it is first needed may not arrive: the line is down, or a new release has replaced its file. */
import { modal } from './dialog'
import { reloadApp } from './pages'

/** Browsers tell it by their words alone. */
export const isMissingCode = (error: unknown): error is Error =>
  error instanceof Error && /dynamically imported module|module script failed|preload CSS/.test(error.message)

const entryOf = (page: Document): string | null | undefined =>
  page.querySelector('script[type=module][src]')?.getAttribute('src')

/** The entry script of the release that is served now; nothing when the app's host cannot be reached. */
async function servedEntry(): Promise<string | null | undefined> {
  const answer = await fetch(location.pathname, { cache: 'no-store' })
  const page = new DOMParser().parseFromString(await answer.text(), 'text/html')
  // The login page of a guest network may have an entry script too
  return page.querySelector('[data-korvane]') ? entryOf(page) : undefined
}

const missed = new Set<string>()
let asking = false

/** Offers a restart where only that helps. Forms keep what was typed through it. */
async function offerRestart({ message }: Error): Promise<void> {
  const served = await servedEntry().catch(() => undefined)
  const renewed = served !== entryOf(document)
  // Older browsers never ask again for a file that has failed once
  const stuck = missed.has(message)
  missed.add(message)
  if (!served || !(renewed || stuck) || asking) return
  asking = true
  const content = `${renewed ? '应用已经更新' : '部分功能没有加载出来'}，重新打开后才能继续使用。`
  if (await modal({ content, confirmText: '重新打开' })) await reloadApp()
  asking = false
}

export function watchLateCode(): void {
  window.addEventListener('vite:preloadError', ({ payload }) => isMissingCode(payload) && void offerRestart(payload))
}
