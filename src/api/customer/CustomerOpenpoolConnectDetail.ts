import { address } from '@/util/query'
import { get, post, put } from '../client'

const base = '/customer/CustomerOpenpoolConnectDetail'

/** A customer of the pool with his contacts, tenant data and test account. */
export const getObjSeas = (poolId: string) => get<Record<string, unknown> | null>(base + address`/follow/${poolId}`)
export const putObj = (record: object) => put(`${base}/follow`, record)
export const addObj = (record: object) => post(base, record)
