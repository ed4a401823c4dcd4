import { post } from '../client'
import type { BillRecord } from '../types'
import { portalClient } from './client'

export const SupplierApproval = portalClient<BillRecord & { approvalState: string | number }>('SupplierApproval')
export const SupplierTodoTask = portalClient<BillRecord & { state: string | number }>('SupplierTodoTask')
export const PmRewardPunishment = portalClient('PmRewardPunishment')
export const PmBaSubcontractWarranty = portalClient('PmBaSubcontractWarranty')
export const OutputValue = portalClient('OutputValue')

/** Makes a delivery note of an order line ready to be filled in. It is not stored yet. */
export const getInitDelivery = (line: object) => post<object | null>('/supplier/PmMiMrOrder/initDelivery', line)
