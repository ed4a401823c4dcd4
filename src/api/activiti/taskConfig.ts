import { address } from '@/util/query'
import { del, get, getRows, post, put } from '../client'
import type { PageQuery } from '../types'
import type { TaskConfig } from './approval'

const base = '/pmcommon/basetaskinfoconfig'

/** All tasks to choose from. */
export const getLoad = (query: PageQuery = {}) => getRows<TaskConfig>(`${base}/page`, query)

export const getRangeObj = (id: string) => get<TaskConfig>(base + address`/${id}`)
export const viewList = getRangeObj
export const addList = (record: object) => post(`${base}/`, record)
export const editList = (record: object) => put(`${base}/`, record)
export const editRangeState = (id: string, record: object) => put(base + address`/${id}`, record)
export const delList = (id: string) => del(base + address`/${id}`)
export const matchList = (record: object) => post(`${base}/match/`, record)
export const putRangeObj = (record: object) => post(`${base}/range/`, record)

/** The functions that set a task off. */
const triggers = '/pmcommon/basetriggerfunction'

export const getList = (query: PageQuery) => get(`${triggers}/page`, query)
export const addFuncList = (record: object) => post(`${triggers}/`, record)
export const editState = (id: string, record: object) => put(triggers + address`/${id}`, record)
