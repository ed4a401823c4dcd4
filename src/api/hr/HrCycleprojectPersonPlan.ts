import { address, type Query } from '@/util/query'
import { entityClient, get, getPage } from '../client'
import type { BillRecord } from '../types'

const base = '/hr/HrCycleprojectPersonPlan'

export const { fetchList, addObj, putObj, delObj, delObjs } = entityClient(base)
export const getObj = (id: string, query: { funFlag: string }) => get<BillRecord>(base + address`/${id}`, query)
export const isHave = (query: Query) => get(`${base}/isHave`, query)
export const isChangeHave = (query: Query) => get(`${base}/isChangeHave`, query)

/** The standing book, in the server's spelling: its projects, and the posts of one of them. */
export const stankBookMain = (query: Query) => getPage<object>(`${base}Final/stankBookMain`, query)
export const stankBookDetail = (mainId: string) => getPage<object>(`${base}Final/stankBookDetail`, { mainId })
