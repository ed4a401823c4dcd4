import { at } from '@/util/query'
import { put } from '../client'

/** Hands customers of the pool over to a user. */
export const removeObj = (ids: string | string[], userId: string, userName: string) =>
  put(at`/customer/CustomerOpenpool/handover?userid=${userId}&ids=${String(ids)}&userName=${userName}`)
