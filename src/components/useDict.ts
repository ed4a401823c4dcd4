import { onScopeDispose, shallowRef, type ShallowRef } from 'vue'
import { remote } from '@/api/admin/dict'
import type { DictItem } from '@/api/types'
import { onPageShow } from '@/platform/usePage'
import { RequestError } from '@/router/axios'

/**
 * The entries of a dictionary, for words that a page can do without: none until they are here. Those that did not arrive
 * are asked for again when the page comes into view, and after a lost answer with the next tap, which may need them.
 */
export function useDict(code: string, operateType?: string): Readonly<ShallowRef<DictItem[]>> {
  const items = shallowRef<DictItem[]>([])
  let missing: 'lost' | 'refused' | undefined

  async function ask(): Promise<void> {
    missing = undefined
    try {
      items.value = await remote(code, operateType)
    } catch (error) {
      // The user reads of each refusal, and need not do so with every tap
      missing = error instanceof RequestError && !error.status ? 'lost' : 'refused'
    }
  }
  void ask()

  onPageShow(() => missing && void ask())
  const tapped = (): void => void (missing === 'lost' && ask())
  addEventListener('click', tapped, true)
  onScopeDispose(() => removeEventListener('click', tapped, true))
  return items
}
