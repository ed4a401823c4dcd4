import { computed, onBeforeMount, ref, shallowRef, type Ref } from 'vue'
import { get } from '@/api/client'
import type { BillRecord, PageResult } from '@/api/types'
import { usePagedList, type PagedList } from '@/components/list/usePagedList'
import { toast, whileLoading } from '@/platform/dialog'
import { onStored } from '@/platform/usePage'
import { COMPLETED } from '@/util/states'
import { columnsOf } from '../columns'
import type { AnyBill, AnyList, Query } from '../define'
import { jsonOf } from '../form/draft'
import { fromServer } from '../serverRecord'
import { useAt } from '../useAt'

export type Row = BillRecord & Record<string, unknown>

export interface BillList {
  list: PagedList<Row>
  smartVal: Ref<string>
  tab: Ref<string | undefined>
  /** the texts of the chooser's entries, and the chosen one */
  choices: Readonly<Ref<string[]>>
  choice: Ref<string | undefined>
  search(text: string): void
  choose(tab: string): void
  narrow(choice: string): void
  /** whether a tap on the row opens anything */
  leads(row: Row): boolean
  openRow(row: Row): Promise<void>
  canAdd: Readonly<Ref<boolean>>
  add(): void
}

/**
 * The list of a document: asks page by page, and again whenever a form or an approval has come back.
 * `host` holds the query keys of a page that shows the list inside itself; they are read at every request.
 */
export function useBillList(bill: AnyBill, settings: AnyList = bill.list!, host: Query = {}): BillList {
  const smartVal = ref('')
  const tabs: Record<string, Query> = settings.tabs ?? {}
  const tab = ref(Object.keys(tabs)[0])
  const at = useAt(() => ({ tab: tab.value }))
  const columns = columnsOf({ ...bill.objOpt, ...settings.fields })
  const offered = shallowRef<Record<string, Query>>()
  const choice = ref<string>()

  async function chosen(): Promise<Query | undefined> {
    const { of = {} } = settings.choices ?? {}
    offered.value ??= typeof of === 'function' ? await of() : of
    choice.value ??= Object.keys(offered.value)[0]
    return offered.value[choice.value ?? '']
  }

  const { fetchList = `${bill.api}/page`, filterTypes = { createTime: 20, billStateId: 30 } } = settings
  const list = usePagedList<Row>(
    async (page) => {
      const own: Query | undefined = typeof settings.query === 'function' ? await settings.query(at()) : settings.query
      if (typeof settings.query === 'function' && !own) return undefined
      const query = {
        orderBy: settings.orderBy ?? ['createTime:desc'],
        ...page,
        smartNames: settings.smartNames,
        smartVal: smartVal.value,
        filterTypes: filterTypes ? JSON.stringify(filterTypes) : undefined,
        ...own,
        ...(tab.value && tabs[tab.value]),
        ...(await chosen()),
        ...host,
      }
      const answer = await (typeof fetchList === 'string'
        ? get<PageResult<object> | object[]>(fetchList, query)
        : fetchList(query, at()))
      const { records, total } = Array.isArray(answer) ? { records: answer, total: 0 } : { ...answer }
      const rows = (records ?? []).filter(Boolean).map((row) => fromServer(row, columns) as Row)
      return { records: rows, total: Array.isArray(answer) ? rows.length : total }
    },
    { size: settings.pageSize },
  )

  function addressOf(row: Row): Query | undefined {
    const own = settings.open === undefined ? {} : settings.open && settings.open(row, at())
    return own ? { operateType: row.billStateId === COMPLETED ? 'view' : 'edit', id: row.id, ...own } : undefined
  }
  const adding = computed(() => (typeof settings.add === 'function' ? settings.add(at()) : settings.add && {}))

  const reload = () => void list.reload()
  onBeforeMount(reload)

  /** the rows that were read before something was stored */
  let stale = new Set<Row>()
  let rereading: Promise<void> | undefined
  onStored(() => {
    stale = new Set(list.rows.value)
    rereading = list.refresh()
  })

  /** The row as it is now; nothing when it has left the list, or when that cannot be known. */
  async function reread(row: Row): Promise<Row | undefined> {
    await whileLoading('正在加载...', list.state.value === 'loading' ? rereading! : list.refresh())
    const rows = list.rows.value.filter((one) => !stale.has(one))
    const sameId = rows.filter(({ id }) => id && id === row.id)
    const now = sameId.length === 1 ? sameId[0] : rows.find((one) => jsonOf(one) === jsonOf(row))
    if (!now) toast(list.state.value === 'failed' ? '列表没有更新，请检查网络后再试' : '列表已更新，请重新选择')
    return now
  }

  async function openRow(row: Row): Promise<void> {
    // A page that is drawn from its row would show what no longer holds
    const now = stale.has(row) && addressOf(row)?.row ? await reread(row) : row
    const address = now && addressOf(now)
    if (address) at().open(address)
  }

  return {
    list,
    smartVal,
    tab,
    search(text) {
      smartVal.value = text
      void list.restart()
    },
    choose(next) {
      tab.value = next
      void list.restart()
    },
    choices: computed(() => Object.keys(offered.value ?? {})),
    choice,
    narrow(next) {
      choice.value = next
      void list.restart()
    },
    leads: (row) => Boolean(addressOf(row)),
    openRow,
    canAdd: computed(() => Boolean(adding.value)),
    add: () => at().open({ operateType: 'add', ...adding.value }),
  }
}
