import { KEPT } from './pages'
import { onPageHide, onPageUnload, usePage } from './usePage'

/**
 * Keeps what a page is in the middle of through a reload: phones end an app in the background, most of all while the
 * camera is open. `now` is asked whenever the page goes out of sight. Answers what was kept, until the page goes for good.
 * `part` names a second thing that the same page keeps.
 */
export function keepThroughReload<T>(now: () => T | undefined, part = ''): T | undefined {
  const name = KEPT + usePage().id + part
  const forget = (): void => sessionStorage.removeItem(name)
  try {
    const left = sessionStorage.getItem(name)
    onPageHide(() => {
      const kept = now()
      if (!kept) return forget()
      try {
        sessionStorage.setItem(name, JSON.stringify(kept))
      } catch {
        // The storage is full: an older state would be worse than none
        forget()
      }
    })
    onPageUnload(forget)
    return left ? (JSON.parse(left) as T) : undefined
  } catch {
    // A browser without storage
    return undefined
  }
}
