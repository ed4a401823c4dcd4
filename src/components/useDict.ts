import { shallowRef, type ShallowRef } from 'vue'
import { remote } from '@/api/admin/dict'
import type { DictItem } from '@/api/types'

/** The entries of a dictionary, for words that a page can do without: none until they are here. */
export function useDict(code: string, operateType?: string): Readonly<ShallowRef<DictItem[]>> {
  const items = shallowRef<DictItem[]>([])
  remote(code, operateType).then(
    (entries) => (items.value = entries),
    () => {},
  )
  return items
}
