interface Keyboard {
  /** how much of the screen the keyboard takes; 0 when it is closed */
  height: number
  /** how much of the page lies under it: phones that make the page shorter instead leave nothing there */
  covered: number
}

const LEAST = 80

/** Tells when the soft keyboard opens, closes or changes its height, until the returned function is called. */
export function onKeyboardChange(handler: (keyboard: Keyboard) => void): () => void {
  const view = window.visualViewport
  if (!view) return () => {}
  let width = innerWidth
  let tallest = innerHeight
  const tell = (): void => {
    if (innerWidth !== width) {
      width = innerWidth
      tallest = innerHeight
    }
    tallest = Math.max(tallest, innerHeight)
    const taken = Math.round(tallest - view.height * view.scale)
    const covered = Math.round(innerHeight - view.height * view.scale)
    handler({ height: taken > LEAST ? taken : 0, covered: covered > LEAST ? covered : 0 })
  }
  view.addEventListener('resize', tell)
  return () => view.removeEventListener('resize', tell)
}

/** The key ends what an input method was composing, and does nothing else. Safari tells so only by its code. */
export const endsComposing = ({ isComposing, keyCode }: KeyboardEvent): boolean => isComposing || keyCode === 229
