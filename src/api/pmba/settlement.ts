/** What is settled under expenditure contracts: period by period, by claim, by discount, for machinery. */
import { address, type Query } from '@/util/query'
import { entityClient, get, getPage, post } from '../client'
import type { BillRecord, PageQuery } from '../types'

const client = (entity: string) => entityClient(`/pmba/${entity}`)
const asking = (path: string) => (query: Query) => get(`/pmba/${path}`, query)
const posting = (path: string) => (body: unknown) => post(`/pmba/${path}`, body)
const periodic = (entity: string) => ({
  ...client(entity),
  computeMoney: posting(`${entity}/computeMoney`),
  vaildOnly: asking(`${entity}/vaildOnly`),
  pageOnSupplier: (query: PageQuery) => getPage<BillRecord>(`/supplier/${entity}/pageOnSupplier`, query),
})

export const PmBaSubcontractSettle = {
  ...periodic('PmBaSubcontractSettle'),
  byTableType: asking('PmBaSubcontractSettle/getNoDetails/byTableType'),
  computeMoney: (contractId: string) => post('/pmba/PmBaSubcontractSettle/computeMoney', { contractId }),
  processComplete: (id: string) => get(address`/pmba/PmBaSubcontractSettle/processComplete/${id}`),
  vaildOnly: posting('PmBaSubcontractSettle/validProcess'),
}
export const PmBaMacontractSettle = {
  ...periodic('PmBaMacontractSettle'),
  loadMaterial: asking('PmBaMacontractSettle/loadMaterial'),
}
export const PmBaRencontractSettle = {
  ...periodic('PmBaRencontractSettle'),
  loadMaterial: asking('PmBaRencontractSettle/loadMaterial'),
}
const other = periodic('PmBaOthercontractSettle')
export const PmBaOthercontractSettle = { ...other, supplierFetchList: other.pageOnSupplier }

export const PmBaContractClaim = {
  ...client('PmBaContractClaim'),
  getPmBaContractClaimList: asking('PmBaContractClaim/getPmBaContractClaimList'),
  vaildOnly: asking('PmBaContractClaim/vaildOnly/add'),
}
export const PmBaContractDiscount = {
  ...client('PmBaContractDiscount'),
  vaildOnly: asking('PmBaContractDiscount/vaildOnly'),
}
export const PmBaMechanicalSettlement = {
  ...client('PmBaMechanicalSettlement'),
  getCheck: asking('PmBaMechanicalSettlement/checkproject'),
  load: posting('PmBaMechanicalSettlement/load'),
}
