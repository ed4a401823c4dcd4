import { entityClient, get, post, put } from '../client'

type Log = Record<string, unknown>

const base = '/admin/log'

export const sendLogs = (logs: unknown[]) => post(`${base}/logs`, logs)

export const { fetchList, getObj, delObj } = entityClient<Log>(base)
// Unlike other records, these two end in a slash
export const addObj = (record: Log) => post<Log>(`${base}/`, record)
export const putObj = (record: Log) => put<Log>(`${base}/`, record)

export const getMsgTaskInfo = (taskId: string) => get<unknown>('/admin/WxMsg/getMsgTaskInfo', { taskId })
