import { get, post } from '../client'
import type { BaseData, PageQuery, PageResult } from '../types'

const base = '/admin/basedatainfodetail'

export const fetchList = (query: PageQuery) => get<PageResult<BaseData>>(`${base}/page`, query)
/** A list with levels below its entries, such as regions. */
export const fetchTree = (criteria: Partial<BaseData>) => post<BaseData[]>(`${base}/match`, criteria)

/** The rates that a form offers, in percent; while a document is only viewed also those no longer in use. */
export const getTaxRates = async (editing: boolean): Promise<BaseData[]> =>
  (await fetchList({ asc: 'sort', businessType: 'BA_RATE_TAX', size: 99999, state: editing ? '1' : undefined })).records
