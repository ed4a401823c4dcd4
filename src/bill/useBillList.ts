/*
 * Holds the state behind a document's list and turns it into page requests. The search text and
 * the chosen tab live in refs that the request reads when it runs, so changing one has to be
 * followed by a reload. Rows and the add button open the form beside the list, and bus events
 * bring the list up to date while it is mounted.
 */
import { onBeforeMount, onBeforeUnmount, ref, type Ref } from 'vue'
import { get } from '@/api/client'
import type { BillRecord, PageResult } from '@/api/types'
import { usePagedList, type PagedList } from '@/components/list/usePagedList'
import { bus } from '@/platform/bus'
import { usePage } from '@/platform/usePage'
import type { AnyBill, AnyList, Query } from './define'
import { openBeside } from './openBeside'
import { COMPLETED } from './states'
import { useAt } from './useAt'

export type Row = BillRecord & Record<string, unknown>

export interface BillList {
  list: PagedList<Row>
  smartVal: Ref<string>
  tab: Ref<string | undefined>
  search(text: string): void
  choose(tab: string): void
  openRow(row: Row): void
  add(): void
}

/** The list of a document: asks page by page, and again whenever a form or an approval has come back. */
export function useBillList(bill: AnyBill, settings: AnyList = bill.list ?? {}, host: Query = {}): BillList {
  const { path } = usePage()
  const at = useAt()
  const smartVal = ref('')
  const tabs: Record<string, Query> = settings.tabs ?? {}
  const tab = ref(Object.keys(tabs)[0])

  const list = usePagedList<Row>(
    async (page) => {
      const query: Query | undefined =
        typeof settings.query === 'function' ? await settings.query(at()) : settings.query
      // Only a function can call the request off by answering nothing; settings without a query
      // still ask.
      if (typeof settings.query === 'function' && !query) return undefined
      // Later entries win: `host` over the tab, the tab over the query, and these over the
      // defaults above them.
      return get<PageResult<Row>>(settings.fetchList ?? `${bill.api}/page`, {
        orderBy: settings.orderBy ?? ['createTime:desc'],
        ...page,
        smartNames: settings.smartNames ?? ['projectName', 'createUser'].filter((key) => key in bill.objOpt),
        smartVal: smartVal.value,
        filterTypes: JSON.stringify(settings.filterTypes ?? { createTime: 20, billStateId: 30 }),
        ...query,
        ...(tab.value && tabs[tab.value]),
        ...host,
      })
    },
    { size: settings.pageSize ?? 20 },
  )

  const reload = () => void list.reload()
  // Kept as a constant because `bus.off` needs the same function that `bus.on` was given.
  const follow = () => void list.refresh()
  onBeforeMount(() => {
    bus.on('formBack', follow)
    bus.on('processBack', follow)
    reload()
  })
  onBeforeUnmount(() => {
    bus.off('formBack', follow)
    bus.off('processBack', follow)
  })

  return {
    list,
    smartVal,
    tab,
    search(text) {
      smartVal.value = text
      reload()
    },
    choose(next) {
      tab.value = next
      reload()
    },
    openRow(row) {
      if (settings.open === false) return
      const completed = row.billStateId === COMPLETED
      // A row in state '4' opens for viewing, others for editing. What `settings.open` returns
      // comes last and can replace both mode and id.
      openBeside(path, { operateType: completed ? 'view' : 'edit', id: row.id, ...settings.open?.(row, at()) })
    },
    add: () => openBeside(path, { operateType: 'add' }),
  }
}
