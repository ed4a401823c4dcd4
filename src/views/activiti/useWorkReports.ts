/*
 * Lists work reports by a tab index and a filter. Both are read inside the request when it is
 * made, so a change is set first and the list restarted after it. useWork supplies the paging and
 * refreshes a list that was already opened when formBack is sent.
 */
import { ref } from 'vue'
import { getWorkReports, SUBMITTED } from '@/api/activiti/work'
import { getMainPosPsmInfo } from '@/store/who'
import { useWork } from './useWork'

export interface ReportFilter {
  startTime: string
  endTime: string
  reportingTypeArr: string[]
}

/** Whose reports: the index of a tab is what the server calls `sign`. */
export const tabValue = ['全部', '我提交的', '我收到的']

/** The work reports that the user wrote or received. */
export function useWorkReports() {
  // Starts at 0, the first entry of tabValue, which stands for all reports.
  const sign = ref(0)
  const searchForm = ref<ReportFilter>({ startTime: '', endTime: '', reportingTypeArr: [] })

  // Only the list is taken from useWork, so its search text stays empty here.
  const { list } = useWork(
    (page) => {
      const { startTime, endTime, reportingTypeArr } = searchForm.value
      // The department is left empty for SUBMITTED; otherwise it is that of the main post, or
      // undefined without one.
      return getWorkReports({
        ...page,
        sign: sign.value,
        createDptId: sign.value === SUBMITTED ? '' : getMainPosPsmInfo()?.dptId,
        filterTypes: JSON.stringify({ reportingType: 30 }),
        entityExt: { reportingType: reportingTypeArr },
        smartNames: ['createUser', 'recipientUser'],
        conditionFormat: '1a(1)',
        customFilters: JSON.stringify([
          { name: 'startTime', filterType: '13', filterValue: startTime },
          { name: 'endTime', filterType: '15', filterValue: endTime },
        ]),
      })
    },
    { size: 20, event: 'formBack' },
  )

  return {
    list,
    sign,
    searchForm,
    getCurrentList(index: number) {
      sign.value = index
      void list.restart()
    },
    getFilterList(filter: ReportFilter) {
      searchForm.value = filter
      void list.restart()
    },
  }
}
export type WorkReports = ReturnType<typeof useWorkReports>
