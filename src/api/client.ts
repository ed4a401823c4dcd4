import request, { type RequestRecord } from '@/router/axios'
import { address, type Query } from '@/util/query'
import type { BillRecord, PageQuery, PageResult } from './types'

/** The payload of a business answer. Every client hands out this and nothing around it. */
export const ask = async <T>(record: RequestRecord): Promise<T> => (await request<T>(record)).data.data

export const get = <T>(url: string, params?: Query): Promise<T> => ask({ url, method: 'get', params })
export const post = <T = unknown>(url: string, data?: unknown): Promise<T> => ask({ url, method: 'post', data })
export const put = <T = unknown>(url: string, data?: unknown): Promise<T> => ask({ url, method: 'put', data })
export const del = <T = unknown>(url: string, data?: unknown): Promise<T> => ask({ url, method: 'delete', data })

/** The six calls that every kind of record has; `base` is "/service/Entity". */
export const entityClient = <T = BillRecord>(base: string) => ({
  fetchList: (query: PageQuery = {}) => get<PageResult<T>>(`${base}/page`, query),
  getObj: (id: string) => get<T>(base + address`/${id}`),
  addObj: (record: Partial<T>) => post<T>(base, record),
  putObj: (record: Partial<T>) => put<T>(base, record),
  delObj: (id: string) => del(base + address`/${id}`),
  delObjs: (ids: string[]) => del(`${base}/ids`, ids),
})
