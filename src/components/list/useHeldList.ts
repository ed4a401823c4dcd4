import { computed, ref } from 'vue'
import type { PagedList } from './usePagedList'

/** A list whose rows are all here already, and follow what they are made from. */
export function useHeldList<R>(held: () => readonly R[]): PagedList<R> {
  const rows = computed(() => [...held()])
  const nothing = () => Promise.resolve()
  return {
    rows,
    total: computed(() => rows.value.length),
    state: ref('end'),
    failure: ref(''),
    empty: computed(() => !rows.value.length),
    reload: nothing,
    restart: nothing,
    refresh: nothing,
    more: nothing,
  }
}
