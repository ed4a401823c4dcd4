/** What the signing of a contract and its change share. */
import { amount, fixed, number } from '@/bill/kinds'
import { coded, withoutApproval } from '@/bill/rules'
import { hasRatio } from '@/views/contracts/codes'
import { sums, termsOf } from './fields'

/**
 * The code for yes is "0", which is truthy as a string, so it has to be compared and not merely
 * tested.
 */
const GIVEN = '0'

interface Guarantees {
  advanceCharge: string
  advanceChargeTypeId: string
}
export const hasAdvance = ({ advanceCharge }: Guarantees): boolean => advanceCharge === GIVEN
/**
 * The ratio depends on the kind of guarantee alone and does not look at `advanceCharge`.
 */
export const incomeRules = {
  advanceChargeTypeId: { required: hasAdvance },
  advanceChargeTypeRatio: { required: ({ advanceChargeTypeId }: Guarantees) => hasRatio(advanceChargeTypeId) },
}
export const spendRules = {
  ...incomeRules,
  appointmentRatio: { required: ({ appointmentTypeId }: { appointmentTypeId: string }) => hasRatio(appointmentTypeId) },
}

export const sections = { 金额与计价: 'money', 付款与担保: 'paymentTypeId' } as const
export const signing = { sections, dated: withoutApproval }
/**
 * Required whatever the record holds; what depends on other fields is in `incomeRules` and
 * `spendRules`.
 */
export const required = [
  'attachment',
  'attachmentActual',
  'billDate',
  'contractName',
  'money',
  'rateTax',
  'startDate',
  'endDate',
  'contractContent',
] as const

/**
 * `money` after `...sums` replaces the label but keeps the place that `sums` gave it, right after
 * `moneyAdjust`.
 */
export const changed = {
  ...termsOf('changeTypeId'),
  changeNumber: number('变更次数', '13-0'),
  ...termsOf('changeResaon'),
  moneyBefore: fixed(amount('变更前合同金额')),
  moneyAdjust: amount('本次变更金额'),
  ...sums,
  money: amount('变更后合同金额'),
}
/**
 * `sections` must follow `...signing`, or the headings of a first signing would win.
 */
export const changing = {
  ...signing,
  returned: true,
  sections: { 合同变更: 'changeTypeId', 付款与担保: 'paymentTypeId' },
} as const
export const requiredOfChange = [...required, 'changeTypeId', 'changeResaon', 'moneyAdjust'] as const

const [pricing, payment] = [
  ['signTypeId', 'billTypeId', 'currencyId'],
  ['paymentTypeId', 'advanceCharge', 'advanceChargeTypeId'],
]
/**
 * Holds the state and creation time besides the codes; `spendCodes` has codes alone, so those two
 * have to be added where it is used.
 */
export const incomeFilters = { billStateId: 30, createTime: 20, ...coded(...pricing, ...payment) }
export const spendCodes = coded(
  ...pricing,
  'labourCostsAdjust',
  'mainMaterialAdjust',
  ...payment,
  'appointmentTypeId',
  'depositTypeId',
)
