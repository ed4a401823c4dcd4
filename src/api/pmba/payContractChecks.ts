/** What is asked about expenditure contracts of every kind. A figure that is missing sets no limit. */
import type { Query } from '@/util/query'
import { get } from '../client'

type Figure = string | number | null
type Ids<K extends string> = Record<K, string | undefined>

const check =
  <Q extends Query = Query, A = unknown>(name: string) =>
  async (query: Q): Promise<Partial<A>> =>
    (await get<A | null>(`/pmba/PmBaPayContract/${name}`, query)) ?? {}

export type Allowance = Partial<{
  /** "2": `contractAmount` is a limit; "3": the project has no completed plan cost */
  state: string
  /** "1": the limit may be exceeded after a question; "2": it may not */
  planCostPrinciple: string
  /** what the contract's cost subject has left to give out */
  contractAmount: Figure
  /** what has been settled under the contract so far */
  grandSettleAmount: Figure
}>
type OfSettlement = Ids<'id' | 'contractId' | 'contractType'>

export const getSubContractAmount = check<Ids<'id' | 'projectId' | 'contractLibId' | 'contractType'>, Allowance>(
  'getSubContractAmount',
)
/** The most that the periodic settlements of a contract may add up to. */
export const settleValid = check<OfSettlement, { money: Figure }>('settleValid')
/** What they have added up to, as the measure of the final settlement. */
export const finSettleValid = check<OfSettlement, { money: Figure }>('finSettleValid')
/** The most of a work that can still be settled. */
export const grandSubSettleDetail = check<Ids<'contractId' | 'workId'>, { maxNumber: Figure }>('grandSubSettleDetail')
/** What has been settled of the material `billId`. */
export const grandSettleDetail = check<
  Ids<'contractId' | 'contractType' | 'billId'>,
  { minNumber: Figure; minAmount: Figure }
>('grandSettleDetail')
/** The most of a material that the project's plan leaves to the contract. */
export const connectMaContractMiPlan = check<Ids<'projectId' | 'materialId' | 'id'>, { number: Figure }>(
  'connectMaContractMiPlan',
)
export const adjustValid = check('adjustValid')
export const grandSettle = check('grandSettle')
export const grandSettleDetailList = check('grandSettleDetailList')
export const incomeContractStopValid = check('incomeContractStopValid')
export const payContractStopValid = check('payContractStopValid')
