/** What the fund plans of a project and of the whole firm share. */
import { amount, date, fillable, fixed } from '@/bill/kinds'

/** The sums follow from lines that cannot be changed on the phone. */
export const planned = (income: string, ownerSub: string) => ({
  amountApply: fillable(amount('本期申请金额')),
  amountDirectCost: fillable(amount('直接成本')),
  amountIndirectCost: fillable(amount('间接成本')),
  amount: fixed(amount('本期批复金额')),
  billDate: date('单据日期'),
  amountIncome: amount(income),
  amountOwnerSub: amount(ownerSub),
})

export const required = ['amountIncome', 'amountApply', 'amountDirectCost', 'amountIndirectCost'] as const
