import { computed, ref, shallowRef, type ComputedRef, type Ref, type ShallowRef } from 'vue'
import { whenSeenAgain } from '@/components/loaded/whenSeenAgain'
import { toast } from '@/platform/dialog'
import { NO_ANSWER, reasonOf } from '@/router/tellUnanswered'

export interface PageAsked {
  current: number
  size: number
}
export interface PageReceived<R> {
  records: R[]
  total?: number
}

export interface PagedList<R> {
  rows: ShallowRef<R[]>
  total: Ref<number>
  /** 'failed': rows already shown stay */
  state: Ref<'loading' | 'more' | 'end' | 'failed'>
  /** why it has failed */
  failure: Ref<string>
  empty: ComputedRef<boolean>
  /** from the first page; answers still under way are dropped */
  reload(): Promise<void>
  /** the same for another search, tab, choice or filter: the former rows go at once */
  restart(): Promise<void>
  /** asks again for what is shown, so that whoever reads keeps his place */
  refresh(): Promise<void>
  /** the next page, unless one is under way or the list has ended */
  more(): Promise<void>
}

/** The rows that one request asks for again; what lay beyond them comes back page by page. */
const MOST_AT_ONCE = 100

const idOf = (row: unknown): unknown => (row as { id?: unknown }).id
const isSame = (a: unknown, b: unknown): boolean =>
  Boolean(idOf(a)) && idOf(a) === idOf(b) && JSON.stringify(a) === JSON.stringify(b)

/**
 * A list that grows page by page. The page number rises when its page has arrived, so a failed page is asked for again.
 * `ask` answers nothing when there is nothing to ask for: the list is then empty.
 */
export function usePagedList<R>(
  ask: (page: PageAsked) => Promise<PageReceived<R> | undefined>,
  { size = 10 }: { size?: number } = {},
): PagedList<R> {
  const rows = shallowRef<R[]>([])
  const total = ref(0)
  const state = ref<'loading' | 'more' | 'end' | 'failed'>('more')
  const failure = ref('')
  let arrived = 0
  let run = 0

  async function load(first: boolean, pages = 1): Promise<void> {
    const mine = ++run
    // Until its first page is here, a new query has nothing to go on from
    if (first) arrived = 0
    state.value = 'loading'
    const current = first ? 1 : arrived + 1
    try {
      const page = await ask({ current, size: size * pages })
      if (mine !== run) return
      const records = page?.records ?? []
      // Some services do not count: there a list ends with the page that brings nothing new
      const count = Number(page?.total) || 0
      const isRepeated = !count && JSON.stringify(records) === JSON.stringify(rows.value.slice(-records.length))
      // What others have written meanwhile pushes rows that are here already onto the next page
      const fresh = records.filter((row) => first || !(isRepeated || rows.value.some((one) => isSame(one, row))))
      rows.value = first ? fresh : [...rows.value, ...fresh]
      total.value = count || rows.value.length
      arrived = pages > 1 ? Math.ceil(records.length / size) : current
      const complete = count ? rows.value.length >= count || !records.length : !fresh.length
      state.value = complete ? 'end' : 'more'
    } catch (error) {
      if (mine !== run) return
      state.value = 'failed'
      failure.value = reasonOf(error) || NO_ANSWER
      // The line that says so stands at the end of rows that look like the answer
      if (first && rows.value.length && inSight()) toast(failure.value)
    }
  }
  const refresh = (): Promise<void> =>
    load(true, Math.max(1, Math.ceil(Math.min(rows.value.length, MOST_AT_ONCE) / size)))
  const more = async (): Promise<void> => {
    if (state.value === 'more' || state.value === 'failed') await (arrived ? load(false) : refresh())
  }
  const inSight = whenSeenAgain(() => void (state.value === 'failed' && more()))

  return {
    rows,
    total,
    state,
    failure,
    empty: computed(() => state.value === 'end' && rows.value.length === 0),
    reload: () => load(true),
    restart() {
      rows.value = []
      return load(true)
    },
    refresh,
    more,
  }
}
