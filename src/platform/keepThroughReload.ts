import { watchEffect } from 'vue'
import { KEPT } from './pages'
import { onPageHide, onPageShow, onPageUnload, usePage } from './usePage'

/** A place that outlasts pages and reloads, but neither the browser tab nor a logout. Writing nothing empties it. */
export function keptAs<T>(name: string) {
  return {
    read(): T | undefined {
      try {
        const left = sessionStorage.getItem(KEPT + name)
        return left ? (JSON.parse(left) as T) : undefined
      } catch {
        // A browser without storage
        return undefined
      }
    },
    write(kept?: T): void {
      try {
        // First, since the storage may be full: an older state would be worse than none
        sessionStorage.removeItem(KEPT + name)
        if (kept) sessionStorage.setItem(KEPT + name, JSON.stringify(kept))
      } catch {
        // Nothing is kept
      }
    },
  }
}

/**
 * Keeps what a page is in the middle of through a reload: phones end an app in the background, most of all while the
 * camera is open. `now` is asked when the page goes out of sight, and again with each change until it is back, such as a
 * photo that has arrived meanwhile. Answers what was kept, until the page goes for good. `part` names a second thing
 * that the same page keeps.
 */
export function keepThroughReload<T>(now: () => T | undefined, part = ''): T | undefined {
  const place = keptAs<T>(usePage().id + part)
  let rest = () => {}
  onPageHide(() => {
    rest()
    rest = watchEffect(() => place.write(now()))
  })
  onPageShow(() => rest())
  onPageUnload(() => {
    rest()
    place.write()
  })
  return place.read()
}
