import { address } from '@/util/query'
import { entityClient, getRows, put } from '../client'

/** One of the descriptions among which a prequalification chooses for the evaluation project `mainId`. */
export interface Description {
  id: string
  name: string
  mainId: string
  /** "1": enabled */
  state: string
}

const base = '/pmba/badictdsupplierapprove'

export const { getObj, addObj, putObj, delObj: childDelObjs, delObjs } = entityClient<Description>(base)
/** A plain list, in spite of its address. */
export const childFetchList = (query: { mainId: string; state?: '1' }) => getRows<Description>(`${base}/page`, query)
export const childUpdateStateObjs = (body: unknown, segment: string) => put(base + address`/${segment}`, body)
