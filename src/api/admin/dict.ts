import { address, type Query } from '@/util/query'
import { del, entityClient, get, getPage, getRows, post, put } from '../client'
import type { DictItem, PageQuery } from '../types'

/** The entries of a dictionary of the system. With `operateType` "1": only those that new documents still get. */
export const remote = (code: string, operateType?: string) => remote2(code, { operateType })
export const remote2 = (code: string, query: Query) => entriesOf(address`/admin/dict/type/${code}`, query)
/** The same of the project service. */
export const remotes = (code: string, operateType?: string) =>
  entriesOf(address`/pmcommon/dict/type/${code}`, { operateType })

const entriesOf = async (url: string, query: Query): Promise<DictItem[]> =>
  (await getRows<DictItem>(url, query)).map((item) => ({ ...item, value: String(item.value) }))

/** What a coded field shows; it may hold several codes joined by ",". */
export function labelOf(items: DictItem[] | null, value: unknown): string {
  const codes = new Set(String(value ?? '').split(','))
  return (items ?? [])
    .filter((item) => codes.has(String(item.value)))
    .map((item) => item.label)
    .join(',')
}

/** The personnel record of the signed-in user. */
export const queryByuserId = <T = unknown>() => get<T>('/hr/person/queryByuserId')

// ---- maintenance

const base = '/admin/dict'

export const fetchList = (query: PageQuery) => getPage<unknown>(`${base}/page`, query)
export const getObj = (id: string) => get(base + address`/${id}`)
export const addObj = (dictionary: object) => post(`${base}/`, dictionary)
export const putObj = (dictionary: object) => put(`${base}/`, dictionary)
export const delObj = ({ id }: { id: string }) => del(base + address`/${id}`)
export const getByModle = (name: string) => get(base + address`/module/${name}`)
export const nameRepeat = (path: string, query: Query) => get(path, query)

export const {
  fetchList: fetchItemList,
  getObj: getItemObj,
  addObj: addItemObj,
  putObj: putItemObj,
  delObj: delItemObj,
} = entityClient<DictItem>(`${base}/item`)
