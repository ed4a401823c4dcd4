import type { Query } from '@/util/query'
import { entityClient, get, getRows } from '../client'

/** An entry of the register of qualified suppliers and subcontractors. */
export interface SupplierReg {
  id: string
  name: string
  creditCode: string
}

const base = '/pmba/pmbasupplierreg'

export const { fetchList, getObj, addObj, putObj, delObj, delObjs } = entityClient<SupplierReg>(base)
export const contractLists = (query: Query) => getRows<SupplierReg>(`${base}/list`, query)
export const validsupplierreg = (query: Query) => get(`${base}/validsupplierreg`, query)
/** What the company registry knows under a credit code. */
export const getQichacha = (creditCode: string) => get('/qcc/qichacha/getQichachaInfo', { creditCode })
