/** What the fund plans of a project and of the whole firm share. */
import { amount, date } from '@/bill/kinds'

export const planned = (income: string, ownerSub: string) => ({
  billDate: date('单据日期'),
  amountIncome: amount(income),
  amountApply: amount('本期申请金额'),
  amountDirectCost: amount('直接成本'),
  amountIndirectCost: amount('间接成本'),
  amountOwnerSub: amount(ownerSub),
  amount: amount('本期批复金额'),
})

export const required = ['amountIncome', 'amountApply', 'amountDirectCost', 'amountIndirectCost'] as const
