/*
 * Turns a resting pointer or a contextmenu event into a call of the bound handler with the point
 * where the pointer went down. The listeners are added once, on mounting, and look the handler up
 * at the moment of the press, so an update only replaces the map's entry.
 */
import type { Directive } from 'vue'

const HOLD = 450
const SLACK = 10

export interface Point {
  x: number
  y: number
}
type Handler = (point: Point) => void

const handlers = new WeakMap<HTMLElement, Handler>()

function listen(element: HTMLElement): void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start: Point = { x: 0, y: 0 }
  let pressed = false

  const stop = (): void => clearTimeout(timer)
  function press(): void {
    stop()
    // One touch can bring both the timer and a contextmenu event; the flag lets only the first
    // through.
    if (!pressed) handlers.get(element)?.(start)
    pressed = true
  }

  element.addEventListener('pointerdown', ({ clientX: x, clientY: y, button }) => {
    start = { x, y }
    pressed = false
    stop()
    if (!button) timer = setTimeout(press, HOLD)
  })
  element.addEventListener('pointermove', ({ clientX, clientY }) => {
    // Moving 6 across and 8 down is exactly 10 and still counts as resting.
    if (Math.hypot(clientX - start.x, clientY - start.y) > SLACK) stop()
  })
  element.addEventListener('pointerup', stop)
  element.addEventListener('pointercancel', stop)
  element.addEventListener('contextmenu', (event) => {
    event.preventDefault()
    press()
  })
  const swallow = (event: MouseEvent): void => {
    if (!pressed) return
    pressed = false
    event.stopPropagation()
    event.preventDefault()
  }
  // Capturing lets this run before the listeners of the elements inside, which then never see the
  // click that ends a long press.
  element.addEventListener('click', swallow, true)
}

/** v-long-press="(point) => …": a finger that rests, or the right mouse button. Such a touch is no tap any more. */
export const vLongPress: Directive<HTMLElement, Handler> = {
  mounted(element, { value }) {
    handlers.set(element, value)
    listen(element)
  },
  updated: (element, { value }) => void handlers.set(element, value),
}
