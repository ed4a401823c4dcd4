import type { RecordOf } from '@/bill/define'
import { amount, code, composed, date, fixed, lines, long, number, percent, pmcommon, shown, yesNo } from '@/bill/kinds'
import { unlessNo } from '@/bill/rules'

/** The size of a project together with its unit. Lengths in kilometres have more decimals than money. */
export const scale = (label: string, unit: string) => ({
  projectScale: composed(label, (show) => show('floorage') && show('floorage') + show('floorageUnit')),
  floorage: number(label, '13-6'),
  floorageUnit: code(unit, 'market_metering_segment'),
})
/** For a list's `fields`: there it is cut like money. */
export const listedScale = { floorage: number('项目规模') }

/** The facts of a project, as its record and its start order carry them. */
export const project = {
  projectName: '项目名称',
  projectAbbreviation: '项目简称',
  projectTypeId: code('项目类型', 'programme_type', 'projectType'),
  structureTypeId: code('结构类型', 'structure_type', 'structureType'),
  qualificationId: pmcommon(code('资质使用', 'pm_contract_qualification', 'qualification')),
  ...scale('项目规模', '规模单位'),
  address: '详细地址',
  province: shown('项目地点'),
  area: shown('所属地区'),
  projectCode: shown('项目编号'),
  modelApp: shown('模式线'),
  modelLine: shown('产品线'),

  ognName: shown('所属公司'),
  manage: shown('管理公司'),
  projectDepartment: shown('所属项目部'),
  owner: shown('业主单位'),
  ownerPerson: shown('业主单位负责人'),
  supervise: shown('监理单位'),
  supervisePerson: shown('监理单位负责人'),
  design: shown('设计单位'),
  moreOwners: yesNo('是否多业主'),
  tenderee: fixed(yesNo('是否联合体招标')),
  tendereeCompany: shown('联合招标单位'),
  tenderer: fixed(yesNo('是否联合体投标')),
  tendererCompany: shown('联合投标单位'),

  itemDate: date('立项日期'),
  planEnterDate: date('计划进场日期'),
  enterDate: date('实际进场日期'),
  planStartDate: date('计划开工日期'),
  planEndDate: date('计划竣工日期'),
  startDate: date('开工日期'),
  endDate: date('竣工日期'),

  contractAmount: amount('合同额'),
  selfContractAmount: amount('自施合同额'),
  taxTypeId: code('计税模式', 'pm_contract_tax_type', 'taxType'),
  progressTypeId: code('进度款支付方式', 'pm_payment_paytype', 'progressType'),
  progressMonthRatio: percent('月度进度款支付比例'),
  progressJointRatio: percent('节点进度款支付比例'),
  jointPayDate: '节点付款间隔',
  completedPayRatio: percent('竣工累计付款比例'),
  closedPayRatio: percent('结算后累计付款比例'),
  payTypeLimitId: code('付款期限', 'pay_type_limit', 'payTypeLimit'),
  stageClosed: '阶段性结算',
  completedReplyDate: '完工工程量审核天数',
  stageClosedTypeId: code('阶段性结算方式', 'pm_stage_price_type', 'stageClosedType'),
  limitCompleted: shown('竣工结算审核期限'),
  contractType: shown('合同类型'),
  valuationType: shown('合同计价原则'),

  advanceCharge: yesNo('有无预付款'),
  advanceChargeRatio: percent('预付款比例'),
  advanceChargeTypeId: code('预付款担保形式', 'pm_advance_guarantee_type', 'advanceChargeType'),
  advanceChargeTypeRaio: percent('预付款担保比例'),
  appointmentTypeId: code('履约担保形式', 'pm_advance_guarantee_type', 'appointmentType'),
  appointmentLimit: '履约担保额度',
  depositTypeId: code('保修金预留方式', 'pm_warranty_reservation_type', 'depositType'),
  depositRatio: percent('保修金预留比例'),
  advanceReturnTypeId: code('预付款扣回方式', 'pm_advance_deduction_type', 'advanceReturnType'),

  periodBreach: long('工期违约处罚'),
  periodBreachRatio: code('工期违约金比例', 'pm_periodbreach_ratio'),
  whetherPeriodBreachLimit: yesNo('工期违约金是否有上限'),
  periodBreachLimitRatio: code('工期违约金上限比例', 'pm_periodbreachLimit_ratio'),
  argueTypeId: code('争议解决方式', 'pm_argue_type', 'argueType'),
  argueAddress: '争议解决地点',
  abandon: yesNo('是否放弃或丧失优先受偿权'),

  details: lines('子项目', {
    projectAbbreviation: '项目简称',
    projectCode: '项目编号',
    projectDepartment: '所属项目部',
    contractAmount: amount('合同额'),
    selfContractAmount: amount('自施合同额'),
    projectContent: long('施工内容'),
  }),
}

export const sections = {
  参建单位: 'ognName',
  工期: 'itemDate',
  合同与付款: 'contractAmount',
  预付款与担保: 'advanceCharge',
  违约与争议: 'periodBreach',
} as const

export const followUps = {
  tendereeCompany: unlessNo('tenderee'),
  tendererCompany: unlessNo('tenderer'),
  periodBreachLimitRatio: unlessNo('whetherPeriodBreachLimit'),
}
export const rules = {
  ...followUps,
  advanceChargeRatio: unlessNo('advanceCharge'),
  advanceChargeTypeId: unlessNo('advanceCharge'),
  advanceChargeTypeRaio: unlessNo('advanceCharge'),
  advanceReturnTypeId: unlessNo('advanceCharge'),
}

/** What a sub-project shows in the form. */
export const brief: (keyof RecordOf<typeof project>['details'][number])[] = [
  'projectCode',
  'projectDepartment',
  'contractAmount',
  'selfContractAmount',
  'projectContent',
]
