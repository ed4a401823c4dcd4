/** What falls due under a contract month by month, and its final settlement. */
import { amount, code, date, fixed, hidden, long, month, orStored } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { periodText } from '../../payments/accountingPeriod'
import { contractSum, invoice, named, ourSide, supplier, termsOf } from './fields'

export const withSupplier = { ...named, ...termsOf('contractTypeId'), ...ourSide, ...supplier }
/**
 * A function because only the label differs from one running total to the next; the amount stays
 * `fixed` in each.
 */
export const soFar = (label: string) => fixed(amount(label))
export const contained = { amountTax: fixed(amount('税额')) }

/**
 * Here the period is a field of its own, whereas `monthly` puts it together from year and month.
 */
export const closed = { contractMoney: contractSum, ...invoice, ...contained, accountingPeriod: month('所属账期') }
export const settlement = {
  settleDate: date('结算日期'),
  amountFinsettle: amount('合同结算金额'),
  amountFintax: amount('结算税额'),
  amountFindiscount: amount('让利金额'),
}
export const outcome = { money: amount('结算金额'), settleExplain: long('结算说明') }
export const settlementFilters = filteredBy('contractTypeId', 'billStateId', 'billTypeId')

/**
 * `periodText` reads `year` and `month` from the record, so both stay as hidden fields: "2024" and
 * "03" show as "2024-03", and nothing shows while one is empty.
 */
export const monthly = { yearMonth: periodText, year: hidden, month: hidden }
/**
 * Sum, tax type and currency are `fixed`, while the `invoice` fields are spread in as they are.
 */
export const priced = {
  money: contractSum,
  taxTypeId: fixed(orStored(code('计税模式', 'pm_contract_tax_type'))),
  currencyId: fixed(orStored(code('计价币种', 'currency_type'))),
  ...invoice,
}
export const dueFilters = filteredBy('contractTypeId', 'taxTypeId', 'billTypeId', 'currencyId', 'billStateId')
