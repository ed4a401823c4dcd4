import { computed, ref } from 'vue'
import type { Listing } from '@/api/hr/recruitment'
import { usePagedList } from '@/components/list/usePagedList'
import { noArea, noFilter, rangesOf, type TalentFilter } from './filter'
import type { Market } from './markets'

const [ALL, COLLECTED, APPROACHED] = [0, 1, 2]
export const DESCENDING = 1
const ASCENDING = 0

/** The list of postings or talents with its views, its order and its filter. */
export function useMarket<R extends Listing>(market: Market<R>) {
  const view = ref(ALL)
  const orderByParam = ref(0)
  const sortParam = ref(DESCENDING)
  /** what narrows the running query */
  const filter = ref(noFilter())

  const list = usePagedList(
    (page) => {
      const { sign, salaryExpectation, nativePlaceSecondIndex, issueDateStart, issueDateEnd, desiredPosition } =
        filter.value
      return market.fetchList({
        ...page,
        sign: view.value === ALL ? sign : '',
        salaryExpectationList: rangesOf(salaryExpectation),
        destinationAreaIdLike: nativePlaceSecondIndex,
        issueDateStart,
        issueDateEnd,
        desiredPosition,
        orderByParam: orderByParam.value,
        sortParam: sortParam.value,
        dataType: view.value === COLLECTED ? 0 : '',
        ...market.query(filter.value, view.value === APPROACHED ? 1 : ''),
      })
    },
    { size: 20 },
  )

  /** An area counts only for the query that was confirmed with it. */
  function getDataList(): Promise<void> {
    filter.value = { ...filter.value, ...noArea }
    return list.reload()
  }

  /** Another view, order or filter. */
  function narrow(confirmed: TalentFilter = { ...filter.value, ...noArea }): Promise<void> {
    filter.value = confirmed
    return list.restart()
  }

  /** The view that is shown already gives way to all. */
  function showView(wanted: number): Promise<void> {
    view.value = wanted === view.value ? ALL : wanted
    filter.value = { ...filter.value, sign: 0, ...(market.viewsStartAfresh && { desiredPosition: '' }) }
    if (market.viewsStartAfresh) orderByParam.value = 0
    return narrow()
  }

  /** The order that holds already turns round. */
  function sortGetData(key: number): Promise<void> {
    sortParam.value = key === orderByParam.value && sortParam.value === DESCENDING ? ASCENDING : DESCENDING
    orderByParam.value = key
    return narrow()
  }

  const isFiltered = computed(() => JSON.stringify(filter.value) !== JSON.stringify(noFilter()))
  return { list, view, orderByParam, sortParam, filter, isFiltered, getDataList, narrow, showView, sortGetData }
}
