/*
 * Gathers the calculations shared by the finance records: accounting periods, amounts, payments
 * made on entries and the limit on a payment. Amounts are computed as decimals and handed on as
 * text, so callers can chain these functions.
 */
import dayjs from 'dayjs'
import { decimal, money } from '../../core/amounts'
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { Failure, text, type Row } from '../../core/http'
import { idOf } from '../../core/store'
import { payContracts } from '../../services/masterData/index'

/** The accounting period of the month in which a record was written. */
export function periodOf({ createTime }: Row) {
  // The parts stay text, so the month keeps its leading zero.
  const [year, month] = text(createTime).split('-')
  return { year, month, accountingPeriod: `${year}-${month}` }
}

/**
 * Rounds to whole units: 0.4 of 1234.56 is 493.824 and becomes 494. A part of 1 just rounds.
 */
export const share = (sum: unknown, part: number): string => money(decimal(sum).times(part).round(0))
export const less = (sum: unknown, taken: unknown): string => money(decimal(sum).minus(decimal(taken)))
export const plus = (a: unknown, b: unknown): string => money(decimal(a).plus(decimal(b)))
/**
 * A percentage with two decimals: 300 of 450 gives 66.67. `whole` must not be zero.
 */
export const ratio = (part: unknown, whole: unknown): string => decimal(part).times(100).div(decimal(whole)).toFixed(2)

export const completed = (rows: Row[]): Row[] => rows.filter(isCompleted)
export const finished = ({ billStateId, createTime }: Row): Row => ({
  finishedTime: billStateId === '4' ? dayjs(text(createTime)).add(1, 'day').format('YYYY-MM-DD HH:mm:ss') : '',
})

/** What has been paid on these entries: in turn a part of it, nothing, and all in two payments. */
export const paymentsOn = (entries: Row[]): Row[] =>
  entries.flatMap(({ id, amountApply, createTime }, i) => {
    // For 1000 the cycle gives 400, then nothing, then 400 and 600. The second payment is the
    // remainder, so rounding never leaves a gap.
    const first = share(amountApply, 0.4)
    return [[first], [], [first, less(amountApply, first)]][i % 3].map((amountPay, nth) => {
      const paid = dayjs(text(createTime)).add(nth + 1, 'day')
      // Built first because periodOf reads createTime: the period is that of the payment, not of
      // the entry.
      const stamp = { createTime: paid.format('YYYY-MM-DD HH:mm:ss') }
      return {
        id: idOf(`payment ${text(id)} ${nth}`),
        mainId: id,
        amountPay,
        payDate: paid.format('YYYY-MM-DD'),
        ...stamp,
        ...periodOf(stamp),
      }
    })
  })

export function refuseExcess(amount: unknown, due: unknown): void {
  if (decimal(amount).gt(decimal(due))) throw new Failure('付款金额不能大于待支付金额')
}

/** The contracts under which a project owes money. */
export const contractsOf = (table: Context['table'], projectId: unknown): Row[] =>
  payContracts(table).filter((contract) => contract.projectId === projectId && Number(contract.money) > 0)
