interface Drag {
  /** how far the finger or the mouse is from where it was put down, in px */
  move(x: number, y: number): void
  /** let go, or taken away by the browser, which scrolls instead */
  end(cancelled: boolean): void
}

/**
 * A pointerdown handler that follows one finger, or the mouse, until it lets go. `begin` says what to do, or nothing.
 * With `slack` a drag starts only after so many px; until then the touch may still become a click.
 */
export const onDrag =
  (begin: (event: PointerEvent) => Drag | undefined, slack = 0) =>
  (down: PointerEvent): void => {
    const element = down.currentTarget
    if (down.button || !down.isPrimary || !(element instanceof HTMLElement)) return
    const drag = begin(down)
    if (!drag) return
    const life = new AbortController()
    let moving = !slack
    if (moving) element.setPointerCapture(down.pointerId)

    const offset = (event: PointerEvent) => [event.clientX - down.clientX, event.clientY - down.clientY] as const
    const move = (event: PointerEvent) => {
      const [x, y] = offset(event)
      if (!moving && Math.hypot(x, y) < slack) return
      if (!element.hasPointerCapture(down.pointerId)) element.setPointerCapture(down.pointerId)
      moving = true
      drag.move(x, y)
    }
    const end = (event: PointerEvent) => {
      life.abort()
      if (moving) drag.end(event.type === 'pointercancel')
    }
    element.addEventListener('pointermove', move, life)
    element.addEventListener('pointerup', end, life)
    element.addEventListener('pointercancel', end, life)
  }
