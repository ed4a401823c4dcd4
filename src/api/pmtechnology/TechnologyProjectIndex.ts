import { getPage, getRows } from '../client'
import type { PageQuery } from '../types'

/** A line of the index: what its figure is called, and the field of a row that holds it. */
export interface IndexLine {
  lineName: string
  fieldName: string
}

const base = '/pmtechnology/TechnologyProjectIndex'

export const fetchList = (query: PageQuery) => getPage<object>(`${base}/page`, query)
export const getColum = () => getRows<IndexLine>(`${base}/linemap`)
