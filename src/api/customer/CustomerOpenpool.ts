import { address } from '@/util/query'
import { put } from '../client'

/** Hands customers of the pool over to a user. */
export const removeObj = (ids: string | string[], userId: string, userName: string) =>
  put(address`/customer/CustomerOpenpool/handover?userid=${userId}&ids=${String(ids)}&userName=${userName}`)
