import type { Query } from '@/util/query'
import { ask, del, entityClient, get, post, postRows, put } from '../client'
import type { BaseData } from '../types'

const base = '/admin/basedatainfodetail'

export const { fetchList, getObj, addObj, putObj, delObj } = entityClient<BaseData>(base)
export const delObjs = (ids: string[]) => del(`${base}/ids/BA_RATE_TAX`, ids)
export const updateStateObjs = (ids: string[], state: string) =>
  ask({ url: `${base}/state`, method: 'put', params: { state, ids: ids.join(',') } })

/** A list with levels below its entries, such as regions. */
export const fetchTree = (criteria: { [K in keyof BaseData]?: unknown }) =>
  postRows<BaseData>(`${base}/match`, criteria)
export const delTreeObj = (id: string) => ask({ url: `${base}/tree/delete`, method: 'delete', params: { id } })
export const updateTreeState = (id: string, state: string) =>
  ask({ url: `${base}/tree/state`, method: 'put', params: { state, id } })
export const nameRepeat = (query: Query) => get(`${base}/nameRepeat`, query)
export const certificatetyperelation = (record: object) => post('/admin/certificatetyperelation', record)
export const updataCertificatetyperelation = (record: object) => put('/admin/certificatetyperelation', record)

/** The rates that a form offers, in percent; while a document is only viewed also those no longer in use. */
export const getTaxRates = async (editing: boolean): Promise<BaseData[]> =>
  (await fetchList({ asc: 'sort', businessType: 'BA_RATE_TAX', size: 99999, state: editing ? '1' : undefined })).records
