/*
 * Fetches the supplier's dashboard in a single GET and types the answer as `DataBoard`, which is
 * put together from single figures, shares by name, rankings and monthly figures.
 */
import { get } from '../client'
import type { Figure, NameValue } from '../mdb/kanban'

export interface Month {
  makeDate: string
  inContractNum: Figure
  settleContractNum: Figure
  newContractNum: Figure
  amountAccount: Figure
  amountPaid: Figure
}
export interface Ranked {
  name: string
  /** of projects */
  number: Figure
  amount: Figure
}

type Figures = Record<'inProjectNum' | 'contractNum' | 'contractAmount' | 'receiptAmount', Figure>
type Shares = Record<'provincialArea' | 'contractTypeAmount' | 'partAProject' | 'qualification', NameValue[] | null>
type Rankings = Record<'top10Client' | 'top10Mart' | 'top10ReceivableClient', Ranked[] | null>
/**
 * `Partial` lets any key be absent, and the lists can also be null, so a reader has to cope with
 * both.
 */
export type DataBoard = Partial<Figures & Shares & Rankings & { incomeStatistics: Month[] | null }>

export const dataBoard = () => get<DataBoard>('/supplier/Wel/dataBoard')
