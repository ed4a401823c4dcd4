import { computed, ref, watch } from 'vue'
import { toast } from '@/platform/dialog'

/**
 * A text that is stored as soon as its field is left. What is typed meanwhile, and what could not be stored, stays in the
 * field.
 */
export function useStoredText(stored: () => string, store: (text: string) => Promise<boolean>, required = false) {
  const typed = ref<string>()
  /** The server has it, and its news of that is still to come. */
  const accepted = ref<string>()
  watch(stored, () => (accepted.value = undefined))
  const current = () => accepted.value ?? stored()
  /** false: the last one could not be stored */
  let storing: Promise<boolean> | undefined

  async function settle(text: string, before?: Promise<boolean>): Promise<boolean> {
    await before
    if (text !== current()) {
      if (!(await store(text))) return false
      accepted.value = text
      toast('已保存')
    }
    if (typed.value?.trim() === text) typed.value = undefined
    return true
  }

  return {
    text: computed(() => typed.value ?? current()),
    type: (text: string) => void (typed.value = text),
    save(): void {
      if (typed.value === undefined) return
      const text = typed.value.trim()
      if (!text && required) return void (typed.value = undefined)
      const mine = settle(text, storing).finally(() => storing === mine && (storing = undefined))
      storing = mine
    },
    /** Nothing while nothing is on its way. */
    storing: () => storing,
  }
}
