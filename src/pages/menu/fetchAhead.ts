import type { MenuNode } from '@/api/types'

let wanted: string[] = []
let running = false

/**
 * Fetches the definitions behind the menus in sight, so that a tap has only its rows to wait for. One at a time leaves the
 * line free, and newer menus take the place of those that still wait.
 */
export async function fetchAhead(menus: Pick<MenuNode, 'path'>[]): Promise<void> {
  wanted = menus.flatMap(({ path }) => (path ? `/views${path}` : []))
  if (running) return
  running = true
  try {
    const { findBill } = await import('../table')
    while (wanted.length && navigator.onLine) await findBill(wanted.shift()!)
  } catch {
    // What fails here is asked for again, and told of, when it is needed
  } finally {
    running = false
  }
}
