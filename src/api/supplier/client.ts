import { entityClient } from '../client'
import type { BillRecord } from '../types'

/** What the portal offers of the firm's records: a supplier reads those that are his. */
export function portalClient<T = BillRecord>(entity: string) {
  const { fetchList, getObj } = entityClient<T>(`/supplier/${entity}`)
  return { fetchListOnSupplier: fetchList, getByIdOnSupplier: getObj }
}
