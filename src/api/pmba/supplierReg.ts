import { entityClient } from '../client'

/** An entry of the register of qualified suppliers and subcontractors. */
export interface SupplierReg {
  id: string
  name: string
  creditCode: string
}

export const { fetchList } = entityClient<SupplierReg>('/pmba/pmbasupplierreg')
