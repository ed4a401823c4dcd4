import { shallowRef, type ShallowRef } from 'vue'
import { remote } from '@/api/admin/dict'
import type { DictItem } from '@/api/types'
import { onPageShow } from '@/platform/usePage'
import { createAsking } from './loaded/createAsking'

/** The entries of a dictionary, for words that a page can do without: none until they are here. */
export function useDict(code: string, operateType?: string): Readonly<ShallowRef<DictItem[]>> {
  const items = shallowRef<DictItem[]>([])
  const ask = createAsking()
  const again = ask(
    () => remote(code, operateType),
    (entries) => (items.value = entries),
  )
  again()
  onPageShow(again)
  return items
}
