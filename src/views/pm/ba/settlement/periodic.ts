/** The reconciliation of one period under a purchase, lease or other contract. */
import type { At } from '@/bill/define'
import { amount, anyRate, date, fillable, hidden, options, orStored } from '@/bill/kinds'
import { withoutApproval } from '@/bill/rules'
import { periodChanges, periodMonths } from '@/views/payments/accountingPeriod'
import type { settlementLimit } from './limit'
import { documentRules } from './lines'
import { contractFacts, named, parties, subject, sum, unlessSealed, yearMonth } from './underContract'

export const period = {
  ...subject,
  billDate: date('签约日期'),
  accountingPeriod: hidden,
  yearMonth,
  year: hidden,
  month: fillable(orStored(options('对账月份', async () => periodMonths))),
  settleDate: date('对账截止日期'),
  ...parties,
  ...contractFacts,
  rateTax: fillable(anyRate('税率')),
}
export const thisPeriod = {
  amount: sum('本期对账总计'),
  amountContract: sum('本期合同对账'),
  amountTax: sum('本期税额'),
  amountDeduct: fillable(amount('本期奖罚款')),
  amountClaim: sum('本期索赔'),
}
/** The same sums since the contract began; `soFar` is what their labels begin with. */
export const cumulative = (soFar = '截止本期累计') => ({
  amountPrev: sum(`${soFar}对账总计`),
  amountPrevContract: sum(`${soFar}合同对账`),
  amountPrevTax: sum(`${soFar}税额`),
  amountPrevDeduct: sum(`${soFar}奖罚款`),
  amountPrevClaim: sum(`${soFar}索赔`),
})

export const required = [...named, 'month', 'settleDate'] as const
export const filtered = ['billStateId', 'contractTypeId', 'contractNatureId', 'valuationTypeId', 'billTypeId']

/** What the form does on either side. */
export const limitedBy = ({ beside, rule, question }: ReturnType<typeof settlementLimit>) => ({
  beside,
  sections: { 合同信息: 'signCompany', 本期对账: 'amount', 累计对账: 'amountPrev', 供方说明: 'remark' } as const,
  rules: {
    amountPrev: rule,
    ...documentRules,
    remark: { visible: ({ remark }: { remark: string }, { editable }: At) => editable || Boolean(remark) },
  },
  everySave: [question],
})
/** The month stands in the period, and by itself only where it is missing. */
export const reconciled = (limit: ReturnType<typeof settlementLimit>) => {
  const form = limitedBy(limit)
  return {
    ...form,
    rules: { ...form.rules, month: { visible: (_: object, { gaps }: At) => gaps.has('month') } },
    changes: { month: periodChanges.month },
  }
}
export const onFirmSide = { ids: ['mainId', 'id', 'dataId'], project: unlessSealed, dated: withoutApproval }
