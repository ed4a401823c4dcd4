import type { DirectiveBinding, ObjectDirective } from 'vue'

type Box = HTMLInputElement | HTMLTextAreaElement

/** where an input method is composing letters just now */
let composing: Box | undefined

function fill(box: Box, { value }: DirectiveBinding<string | number | null | undefined>) {
  const text = String(value ?? '')
  if (box !== composing && box.value !== text) box.value = text
}

/** Puts a text into an input, but never in the place of letters that are being composed: these win, and are reported. */
export const vFill: ObjectDirective<Box, string | number | null | undefined> = {
  created(box, binding) {
    box.addEventListener('compositionstart', () => (composing = box))
    box.addEventListener('compositionend', () => {
      composing = undefined
      box.dispatchEvent(new Event('input'))
    })
    fill(box, binding)
  },
  beforeUpdate: fill,
}
