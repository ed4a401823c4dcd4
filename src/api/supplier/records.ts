import { entityClient } from '../client'
import type { BillRecord } from '../types'
import { portalClient } from './client'

export const SupplierApproval = portalClient<BillRecord & { approvalState: string | number }>('SupplierApproval')
export const SupplierTodoTask = portalClient<BillRecord & { state: string | number }>('SupplierTodoTask')
export const PmRewardPunishment = portalClient('PmRewardPunishment')
export const PmBaSubcontractWarranty = portalClient('PmBaSubcontractWarranty')
export const OutputValue = portalClient('OutputValue')
export const SupplierInitFundsAccount = entityClient('/supplier/SupplierInitFundsAccount')
