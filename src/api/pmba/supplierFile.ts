/** What the services know of one supplier: some by his id in the register, some by his credit code. */
import { address, type Query } from '@/util/query'
import { getPage, getRows } from '../client'

type Row = Record<string, unknown>

/** The tenders that a supplier wants to hear of. */
export interface ConcernSetting {
  /** codes of "pm_ba_supplier", joined by "," */
  biddingType?: string | null
  /** ids of product lines, joined by "," */
  projectType?: string | null
  /** in ten thousand yuan */
  estimatedAmountStart?: string | number | null
  estimatedAmountEnd?: string | number | null
  pmBaBiddingConcernSettingDetailTwoList?: { typeName: string; valueData: string }[] | null
}

export const quailfiedPage = (query: { creditCode: string }) =>
  getPage<Record<string, string | number | null>>('/pmba/pmbasupplierreg/quailfiedPage', query)
export const getContracts = (query: Query) => getPage<Row>('/mdb/ContractAccount/page', query)
export const getByCreditCode = (creditCode: string) =>
  getRows<ConcernSetting>(address`/pmba/PmBaBiddingConcernSetting/getByCreditCode/${creditCode}`)
export const getBySupplierId = (id: string) => getRows<Row>(address`/pmba/pmbaprequalification/getBySupplierId/${id}`)
export const getSupplierEvaluation = (id: string) =>
  getRows<Row>(address`/pmba/PmbaSupplierEvaluation/getBySupplierId/${id}`)
export const getSupplierbottom = (id: string) => getRows<Row>(address`/pmba/pmbasupplierbottom/getBySupplierId/${id}`)
export const getContractFinsettle = (creditCode: string) =>
  getRows<Row>(address`/pmba/PmBaContractFinsettle/getByCreditCode/${creditCode}`)
