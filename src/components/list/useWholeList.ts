import { usePagedList, type PagedList } from './usePagedList'

/** A list that comes in one piece. */
export const useWholeList = <R>(ask: () => Promise<R[]>): PagedList<R> =>
  usePagedList(async () => {
    const records = await ask()
    return { records, total: records.length }
  })
