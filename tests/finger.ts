/*
 * Sends raw touch events over a DevTools session, which Chromium alone offers: down, four even
 * moves, up.
 */
import type { Page } from 'playwright-core'

interface Way {
  from: { x: number; y: number }
  x?: number
  y?: number
}

/** Draws a finger over the screen, quickly. */
export async function swipe(page: Page, { from, x = 0, y = 0 }: Way): Promise<void> {
  const input = await page.context().newCDPSession(page)
  // With `from.x` 300 and `x` -200, part 0.25 lands on 250 and part 1 on 100.
  const touch = (type: 'touchStart' | 'touchMove', part: number) =>
    input.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: from.x + x * part, y: from.y + y * part }] })
  await touch('touchStart', 0)
  for (const part of [0.25, 0.5, 0.75, 1]) await touch('touchMove', part)
  await input.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await input.detach()
}
