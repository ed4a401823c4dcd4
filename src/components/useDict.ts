import { onScopeDispose, shallowRef, type ShallowRef } from 'vue'
import { remote } from '@/api/admin/dict'
import type { DictItem } from '@/api/types'
import { onPageShow } from '@/platform/usePage'
import { RequestError } from '@/router/axios'

/** The first pause after a lost answer, in milliseconds; each further one is twice as long. */
const PAUSE = 2000

/**
 * The entries of a dictionary, for words that a page can do without: none until they are here. Lost, they are asked for
 * again by themselves; what was refused, when the page comes into view.
 */
export function useDict(code: string, operateType?: string): Readonly<ShallowRef<DictItem[]>> {
  const items = shallowRef<DictItem[]>([])
  let failed = false
  let ended = false
  let pause = PAUSE
  let timer: ReturnType<typeof setTimeout> | undefined

  async function ask(): Promise<void> {
    clearTimeout(timer)
    failed = false
    try {
      items.value = await remote(code, operateType)
    } catch (error) {
      failed = true
      if (ended || !(error instanceof RequestError) || error.status) return
      timer = setTimeout(() => void ask(), pause)
      pause *= 2
    }
  }
  void ask()

  onPageShow(() => failed && void ask())
  onScopeDispose(() => {
    ended = true
    clearTimeout(timer)
  })
  return items
}
