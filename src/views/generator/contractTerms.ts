/** The terms that a bid offers, and that its disclosure hands on to those who sign the contract. */
import type { Form, RecordOf } from '@/bill/define'
import { code, long, percent, whether, YES } from '@/bill/kinds'
import { validatenull } from '@/util/validate'
import { hasRatio } from '@/views/contracts/codes'

export const contractTerms = {
  materialAdjustment: long('人工材料措施费等调整'),
  changeConfirm: long('变更签证索赔确认'),
  appointSubpackage: '甲方指定分包',
  completedReplyDate: '施工完成量业主监理审核周期（天）',
  limitCompleted: '竣工结算审核期限',
  limitAudit: whether('竣工结算是否第三方审计'),
  advanceChargeRatio: percent('预付款支付比例'),
  completedPayRatio: percent('竣工时累计支付'),
  closedPayRatio: percent('结算后累计支付'),
  progressType: code('进度款支付方式', 'pm_payment_paytype'),
  progressMonthRatio: percent('按月支付比例'),
  progressJointRatio: percent('按节点支付比例'),
  jointPayDate: '节点支付时间间隔',
  nocashpayPart: whether('进度款中是否存在非现金支付部分'),
  nocashpayType: code('工程款非现金支付方式', 'nocashpay_type'),
  nocashpayRatio: percent('非现金支付比例'),
  abandon: whether('是否放弃或丧失优先受偿权'),
  abandonReason: long('放弃原因'),
  depositType: code('保修金预留方式', 'pm_warranty_reservation_type'),
  depositRatio: percent('保修金预留比例'),
  depositReturn: '保修金全部返还时间（年）',
  periodBreachRatio: code('工期拖期违约金比例', 'pm_periodbreach_ratio'),
  whetherPeriodBreachLimit: whether('违约金是否有上限'),
  periodBreachLimitRatio: code('违约金上限比例', 'pm_periodbreachLimit_ratio'),
  qualityPenalty: long('质量处罚约定'),
  safePenalty: long('安全文明处罚约定'),
  notinplacePenalty: long('管理人员不到位处罚约定'),
  otherPenalty: long('其他处罚约定'),
  argueType: code('争议解决方式约定', 'pm_argue_type'),
  argueAddress: '争议解决地址',
  advanceChargeType: code('预付款担保形式', 'pm_advance_guarantee_type'),
  advanceChargeTypeRaio: percent('预付款担保比例'),
  appointmentType: code('履约担保形式', 'pm_advance_guarantee_type'),
  appointmentTypeRaio: percent('履约担保比例'),
  nostopWork: whether('是否存在承包人禁止停工条款'),
  contractTerms: long('合同条款要求'),
}
export type Terms = RecordOf<typeof contractTerms, object>

export const termSections = {
  计价与结算: 'materialAdjustment',
  工程款支付: 'advanceChargeRatio',
  保修金: 'depositType',
  违约与处罚: 'periodBreachRatio',
  争议解决: 'argueType',
  担保: 'advanceChargeType',
  停工条款: 'nostopWork',
} satisfies Form<Terms>['sections']

/** What each document decides for itself: which answers ask for the terms that spell them out. */
interface Demands {
  /** whether progress payments of this type need their ratios */
  progress(type: string): boolean
  nocashpayType(nocashpayPart: string): boolean
  /** whether a guarantee whose form is not chosen yet needs its ratio */
  openGuarantee: boolean
}

/** The type of progress payments for which one of the two ratios is enough. */
const EITHER_RATIO = '0'

export function termRules({ progress, nocashpayType, openGuarantee }: Demands) {
  const when = (required: (terms: Terms) => boolean) => ({ required })
  const ratioBeside = (other: keyof Terms) =>
    when((terms) => progress(terms.progressType) && (terms.progressType !== EITHER_RATIO || validatenull(terms[other])))
  const ratioOf = (guarantee: 'advanceChargeType' | 'appointmentType') =>
    when((terms) => (terms[guarantee] ? hasRatio(terms[guarantee]) : openGuarantee))
  const after = (question: keyof Terms) => when((terms) => terms[question] === YES)
  return {
    progressMonthRatio: ratioBeside('progressJointRatio'),
    progressJointRatio: ratioBeside('progressMonthRatio'),
    jointPayDate: when((terms) => !validatenull(terms.progressJointRatio)),
    nocashpayType: when((terms) => nocashpayType(terms.nocashpayPart)),
    nocashpayRatio: after('nocashpayPart'),
    abandonReason: after('abandon'),
    periodBreachLimitRatio: after('whetherPeriodBreachLimit'),
    advanceChargeTypeRaio: ratioOf('advanceChargeType'),
    appointmentTypeRaio: ratioOf('appointmentType'),
    contractTerms: after('nostopWork'),
  }
}
