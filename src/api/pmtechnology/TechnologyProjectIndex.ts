import { get } from '../client'
import type { PageQuery, PageResult } from '../types'

/** A line of the index: what its figure is called, and the field of a row that holds it. */
export interface IndexLine {
  lineName: string
  fieldName: string
}

const base = '/pmtechnology/TechnologyProjectIndex'

export const fetchList = (query: PageQuery) => get<PageResult<object> | null>(`${base}/page`, query)
export const getColum = () => get<IndexLine[] | null>(`${base}/linemap`)
