/*
 * Ties a search text to a paged list and builds the four announcement tabs from such pairs. A
 * search stores its text and restarts the list, whose request reads the text anew for each page.
 * The tabs differ in page size, source and filters, and notificationlist sends the text as param
 * instead of smartVal.
 */
import { ref, type Ref } from 'vue'
import { gethomered, homeNotices, industryNews, news, type SysHomeNotice } from '@/api/home'
import type { PageResult } from '@/api/types'
import { usePagedList, type PageAsked, type PagedList } from '@/components/list/usePagedList'

interface Searched<R> {
  list: PagedList<R>
  smartVal: Ref<string>
  search(text: string): void
}

export function useSearchedList<R>(
  size: number,
  ask: (page: PageAsked, smartVal: string) => Promise<PageResult<R>>,
): Searched<R> {
  const smartVal = ref('')
  // The text is read inside the function; read outside, it would stay the empty one from the
  // start.
  const list = usePagedList((page) => ask(page, smartVal.value), { size })
  return {
    list,
    smartVal,
    search(text) {
      // The same text again asks for nothing, so this cannot serve to refresh a list.
      if (text === smartVal.value) return
      // Has to come before the restart, whose request already reads it.
      smartVal.value = text
      void list.restart()
    },
  }
}

/**
 * Shared by notification and customer; the type admits only fields that a notice has.
 */
const noticeColumns: (keyof SysHomeNotice)[] = ['title', 'releaseDate']

/** Everything that the firm announces, by the name of its tab. */
export const useAnnouncements = () => ({
  news: useSearchedList(10, (page, smartVal) =>
    news.fetchList({
      ...page,
      billStateId: 2,
      smartNames: ['title'],
      smartVal,
      desc: 'bill_date',
      filterTypes: JSON.stringify({ createTime: 20 }),
    }),
  ),
  notificationlist: useSearchedList(20, (page, param) =>
    gethomered({ ...page, param, orderBy: ['no:desc'], smartNames: ['title', 'no', 'billDate'] }),
  ),
  notification: useSearchedList(20, (page, smartVal) =>
    homeNotices.fetchList({ ...page, smartVal, smartNames: noticeColumns, orderBy: ['releaseDate:desc'] }),
  ),
  customer: useSearchedList(20, (page, smartVal) =>
    industryNews.fetchList({
      ...page,
      orderBy: ['finishedTime:desc'],
      smartNames: noticeColumns,
      filterTypes: JSON.stringify({ createTime: 20, tenantType: 30 }),
      smartVal,
      billStateId: 4,
      entityExt: { tenantType: ['0', '1'] },
    }),
  ),
})
