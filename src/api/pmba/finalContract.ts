import { entityClient } from '../client'

/** A contract as it stands after its changes. */
export interface FinalContract {
  id: string
  contractCode: string
  contractName: string
  contractNatureId: string
  contractTypeId: string
  signCompany: string
  money: string | number
  /** expenditure contracts */
  supplier?: string
  supplierId?: string
  supplierManager?: string
  supplierManagerPhone?: string
  valuationTypeId?: string
  billTypeId?: string
  isElcDetailed?: string
  rateTax?: string
  details?: Record<string, unknown>[]
  /** owner contracts */
  owner?: string
}

const finalList = (entity: string) => entityClient<FinalContract>(`/pmba/${entity}`).fetchList

export const finalLists = {
  subcontract: finalList('PmBaSubcontractFinal'),
  purchase: finalList('PmBaMacontractFinal'),
  lease: finalList('PmBaRentcontractFinal'),
  other: finalList('PmBaOthercontractFinal'),
  owner: finalList('PmBaJobcontractFinal'),
}
