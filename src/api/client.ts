import request, { RequestError, type RequestRecord } from '@/router/axios'
import { address, type Query } from '@/util/query'
import type { BillRecord, PageQuery, PageResult } from './types'

/** The payload of a business answer. Every client hands out this and nothing around it. */
export const ask = async <T>(record: RequestRecord): Promise<T> => (await request<T>(record)).data.data

export const get = <T>(url: string, params?: Query): Promise<T> => ask({ url, method: 'get', params })
export const post = <T = unknown>(url: string, data?: unknown): Promise<T> => ask({ url, method: 'post', data })
export const put = <T = unknown>(url: string, data?: unknown): Promise<T> => ask({ url, method: 'put', data })
export const del = <T = unknown>(url: string, data?: unknown): Promise<T> => ask({ url, method: 'delete', data })

/** Asks with a body, as for more ids than an address holds. */
const read = <T>(url: string, data?: unknown): Promise<T> => ask({ url, method: 'post', reads: true, data })

/** Where there is nothing to list, a server may answer null instead of a list. */
export const getRows = async <T>(url: string, params?: Query): Promise<T[]> =>
  (await get<T[] | null>(url, params)) ?? []
export const postRows = async <T>(url: string, data?: unknown): Promise<T[]> =>
  (await read<T[] | null>(url, data)) ?? []

type SentPage<T> = Omit<PageResult<T>, 'records'> & { records?: T[] | null }
const pageOf = <T>(sent: SentPage<T> | null): PageResult<T> =>
  sent ? { ...sent, records: sent.records ?? [] } : { records: [], total: 0 }
export const getPage = async <T>(url: string, params?: Query): Promise<PageResult<T>> =>
  pageOf(await get<SentPage<T> | null>(url, params))
export const postPage = async <T>(url: string, data?: unknown): Promise<PageResult<T>> =>
  pageOf(await read<SentPage<T> | null>(url, data))

/** For a page that has come to show a record: one that is gone is said to be gone. */
export async function existing<T>(answer: Promise<T | null>): Promise<T> {
  const record = await answer
  if (!record) throw new RequestError('内容不存在或已被删除', 200)
  return record
}

/** The six calls that every kind of record has; `base` is "/service/Entity". */
export const entityClient = <T = BillRecord>(base: string) => ({
  fetchList: (query: PageQuery = {}) => getPage<T>(`${base}/page`, query),
  getObj: (id: string) => get<T>(base + address`/${id}`),
  addObj: (record: Partial<T>) => post<T>(base, record),
  putObj: (record: Partial<T>) => put<T>(base, record),
  delObj: (id: string) => del(base + address`/${id}`),
  delObjs: (ids: string[]) => del(`${base}/ids`, ids),
})
