/** The contract with a project's owner: its terms, and what all documents about it share. */
import { get } from '@/api/client'
import type { At, Fields } from '@/bill/define'
import {
  amount,
  code,
  date,
  files,
  fillable,
  fixed,
  hidden,
  long,
  nameWithId,
  org,
  percent,
  pmcommon,
  shown,
  yesNo,
  YES,
} from '@/bill/kinds'
import { emptiedByNo, filteredBy, unlessNo } from '@/bill/rules'
import { followUps, scale } from '@/views/project/basic/project'

/**
 * The blank lines matter: `sections` names the first key of each of five groups here, so moving or
 * renaming `startDate`, `owner`, `paymentTypeId`, `advanceChargeTypeId` or
 * `whetherPeriodBreachLimit` has to be followed there. The keys also feed `required`, whose type
 * is built from them, and `filtersOf`, which looks up coded fields by name. A plain string is a
 * field with nothing but a label.
 */
export const terms = {
  projectName: shown('项目名称'),
  signCompany: fillable(org('我方签约主体', { signCompanyId: 'orgId' })),
  contractName: '合同名称',
  contractCode: '合同编号',
  billDate: date('签约日期'),
  contractTypeId: code('合同类型', 'job_contract_method', 'contractType'),
  jobTypeId: code('项目承包方式', 'job_contract_type'),
  taxTypeId: code('计税模式', 'pm_contract_tax_type'),
  money: amount('合同总金额'),
  amountOwnerSub: amount('业主指定分包金额'),
  amountTax: amount('税额'),
  substance: long('承包范围'),
  qualityStandId: code('工程质量标准', 'quality_stand', 'qualityStand'),

  startDate: date('合同开工时间'),
  endDate: date('合同竣工时间'),
  totalPeriod: '合同总工期',

  owner: shown('业主单位'),
  unitNature: fixed(code('单位性质', 'pm_ba_ent_type')),
  insdustryType: fixed(code('所属行业', 'owner_kind')),
  itemDate: fixed(date('立项日期')),
  modelApp: shown('模式线'),
  modelLine: shown('产品线'),
  qualificationId: fixed(pmcommon(code('资质使用', 'pm_contract_qualification'))),
  area: shown('所属地区'),
  address: shown('详细地址'),
  manage: shown('管理公司'),
  tenderee: fillable(yesNo('是否联合体招标')),
  tendereeCompany: nameWithId('联合招标单位', 'tendereeCompanyId'),
  tenderer: fillable(yesNo('是否联合体投标')),
  tendererCompany: fillable(shown('联合投标单位')),

  paymentTypeId: code('合同付款方式', 'payment_type', 'paymentType'),
  nocashpayPart: yesNo('进度款中是否存在非现金支付部分'),
  nocashpayType: code('工程款非现金支付方式', 'nocashpay_type'),
  nocashpayRatio: percent('非现金支付比例'),
  labourCostsAdjust: yesNo('人工费是否可调'),
  mainMaterialAdjust: yesNo('主材价款是否可调'),
  limitCompleted: '竣工结算审核期限',
  limitAudit: yesNo('是否第三方审计'),
  abandon: yesNo('是否放弃或丧失优先受偿权'),

  advanceChargeTypeId: code('预付款担保形式', 'pm_advance_guarantee_type', 'advanceChargeType'),
  advanceChargeTypeRatio: percent('预付款担保比例'),
  appointmentTypeId: code('履约担保形式', 'pm_advance_guarantee_type', 'appointmentType'),
  appointmentRatio: percent('履约担保比例'),
  depositTypeId: code('保修金预留方式', 'pm_warranty_reservation_type', 'depositType'),
  depositRatio: percent('保修金预留比例'),
  depositReturn: '保修金全部返回时间',

  whetherPeriodBreachLimit: yesNo('工期违约金是否有上限'),
  periodBreachLimitRatio: percent('工期违约金上限比例'),
  qualityBreachLimitRatio: percent('质量违约金比例'),
  periodBreach: long('工期违约处罚'),
  otherBreach: long('其他违约处罚'),
  argueType: '争议解决方式',

  attachment: files('合同附件'),
  attachmentActual: files('实际签订合同'),
  currencyId: hidden,
  multiCurrencyId: hidden,
}

/**
 * Each heading is tied to the key that stands first in its group of `terms`. The basic terms
 * before `startDate` have no heading of their own. `as const` keeps the keys as literal types
 * instead of widening them to string.
 */
export const sections = {
  合同工期: 'startDate',
  业主与项目: 'owner',
  付款与结算: 'paymentTypeId',
  担保与保修: 'advanceChargeTypeId',
  违约与争议: 'whetherPeriodBreachLimit',
} as const

/** Of a joint tender or bid that lacks its partner, the author can say with whom. */
const partner = <K extends string>(question: K) => ({
  ...unlessNo(question),
  // The partner's key has to be the question's key plus "Company": `partner('tenderee')` looks for
  // `tendereeCompany` among the gaps. Three things must hold together: the document is editable,
  // the partner is a gap, and the answer is YES. Standing after the spread, this `editable` wins
  // over one that `unlessNo` might bring.
  editable: (contract: Record<K, string>, { editable, gaps }: At) =>
    editable && gaps.has(`${question}Company`) && contract[question] === YES,
})
/**
 * Each question lists the fields that hang on its answer. `tendereeCompany` is listed with
 * `tendereeCompanyId` so that name and id go together; `tendererCompany` has no id field in
 * `terms`. A new field that depends on one of these questions belongs in its list too.
 */
export const prepare = emptiedByNo({
  tenderee: ['tendereeCompany', 'tendereeCompanyId'],
  tenderer: ['tendererCompany'],
  nocashpayPart: ['nocashpayType', 'nocashpayRatio'],
  whetherPeriodBreachLimit: ['periodBreachLimitRatio'],
})

/**
 * `followUps` comes first, so an entry below replaces one of the same key. Both non-cash fields
 * hang on the single question `nocashpayPart`, the same pair that `prepare` lists under it.
 */
export const rules = {
  ...followUps,
  tendereeCompany: partner('tenderee'),
  tendererCompany: partner('tenderer'),
  nocashpayType: unlessNo('nocashpayPart'),
  nocashpayRatio: unlessNo('nocashpayPart'),
}

/**
 * The type admits nothing but keys of `terms`, so renaming a field there breaks the build here
 * instead of silently dropping the requirement. Questions such as `tenderee` and `nocashpayPart`
 * are listed, while the details that hang on them, such as `tendereeCompany` and `nocashpayRatio`,
 * are not: they have no meaning after a no.
 */
export const required: (keyof typeof terms)[] = [
  'attachment',
  'attachmentActual',
  'projectName',
  'tenderee',
  'tenderer',
  'contractTypeId',
  'contractName',
  'signCompany',
  'qualityStandId',
  'money',
  'amountOwnerSub',
  'amountTax',
  'substance',
  'startDate',
  'endDate',
  'labourCostsAdjust',
  'mainMaterialAdjust',
  'paymentTypeId',
  'nocashpayPart',
  'advanceChargeTypeId',
  'appointmentTypeId',
  'limitCompleted',
  'limitAudit',
  'abandon',
  'depositTypeId',
  'depositRatio',
  'depositReturn',
  'whetherPeriodBreachLimit',
  'qualityBreachLimitRatio',
  'periodBreach',
  'otherBreach',
  'argueType',
  'jobTypeId',
]

/**
 * A union for several documents, not a copy of `terms`: `valuationTypeId` and `changeTypeId` do
 * not occur there, so `filtersOf(terms)` drops these two and keeps the rest in this order. The
 * test is for the presence of the key, so a hidden field such as `currencyId` counts as well.
 * `billStateId` is passed separately and needs no field.
 */
const coded = [
  'unitNature',
  'qualificationId',
  'tenderee',
  'tenderer',
  'contractTypeId',
  'qualityStandId',
  'valuationTypeId',
  'labourCostsAdjust',
  'mainMaterialAdjust',
  'currencyId',
  'multiCurrencyId',
  'taxTypeId',
  'paymentTypeId',
  'nocashpayPart',
  'nocashpayType',
  'advanceChargeTypeId',
  'appointmentTypeId',
  'limitAudit',
  'abandon',
  'depositTypeId',
  'whetherPeriodBreachLimit',
  'changeTypeId',
  'jobTypeId',
]
/** The contract, its changes and its ledger are filtered alike, by the coded fields that they have. */
export const filtersOf = (fields: Fields): Record<string, number> =>
  filteredBy('billStateId', ...coded.filter((key) => key in fields))

/** What a document about the contract repeats of it. */
export const contractFacts = {
  contractId: hidden,
  contractName: shown('合同名称'),
  contractCode: shown('合同编号'),
  taxTypeId: fixed(code('计税模式', 'pm_contract_tax_type')),
  startDate: fixed(date('合同开工日期')),
  endDate: fixed(date('合同竣工日期')),
}
/** The floor area together with its unit; by themselves neither is drawn. */
export const floorArea = scale('建筑面积', '面积单位')
export const floorAreaRules = { floorage: { visible: false }, floorageUnit: { visible: false } }
export const contacts = {
  owner: shown('建设单位'),
  ownerPerson: '建设单位联系人',
  ownerPersonPhone: '建设单位联系人电话',
  ourPerson: '我方联系人',
  ourPersonPhone: '我方联系人电话',
}
/**
 * The contacts without `owner`, the one entry there that is made with `shown` and not given as a
 * bare label. A contact added to `contacts` has to be added here by hand.
 */
export const contactKeys = ['ownerPerson', 'ownerPersonPhone', 'ourPerson', 'ourPersonPhone'] as const

/** What has been settled with the owner so far under a contract, by its reports. */
export async function totalSettleAmount(contractId: string): Promise<number> {
  const answer = await get<{ totalSettleAmount: number | null } | null>(
    '/pmba/PmBaJobcontractSettle/totalSettleAmount',
    { contractId },
  )
  // Both a null answer and a null amount count as nothing settled, and a real 0 stays 0. A request
  // that fails is not caught, so the caller gets the rejection and not a misleading 0.
  return answer?.totalSettleAmount ?? 0
}
