/** The one record of expenditure contracts, their changes and their ledger entries. */
import type { Amount, Field, RecordOf } from '@/bill/define'
import {
  amount,
  code,
  date,
  files,
  fillable,
  fixed,
  hidden,
  long,
  number,
  percent,
  pmcommon,
  rate,
  shown,
  signed,
  yesNo,
} from '@/bill/kinds'

export const leasing = {
  priceAdjust: yesNo('租赁单价是否可调'),
  priceForm: '价格组成',
  limitRent: '租赁期限',
  limitStart: '起租期限',
  limitFree: '免租期',
  valuationCompleted: '结算计价方式',
  turnType: '租赁物交付方式',
  returnType: '租赁物退还方式',
  freightType: '运费计算方式',
}

/** How the lines are priced, which each type of contract says in a field of its own: in the order of the types. */
export const switches = {
  isMaDetailed: hidden,
  isLsDetailed: hidden,
  isMpDetailed: hidden,
  isElDetailed: hidden,
  isElcDetailed: hidden,
  isMpcDetailed: hidden,
}

/** All that any kind has. What the lines depend on is fixed: nothing works them out anew on the phone. */
export const terms = {
  projectName: shown('项目名称'),
  itemDate: fixed(date('立项日期')),
  contractName: '合同名称',
  contractCode: '合同编号',
  billDate: date('签约日期'),
  contractTypeId: fillable(code('合同类型', 'pm_ba_supplier', 'contractType')),
  contractNatureId: code('支出合同属性', 'contract_nature', 'contractNature'),
  signTypeId: code('合同签约方式', 'sign_type', 'signType'),
  signCompany: shown('我方签约主体'),
  supplier: shown('供方单位'),
  qualificationId: pmcommon(code('签约单位', 'pm_contract_qualification')),
  supplierManager: '供方项目负责人',
  supplierManagerPhone: '供方负责人电话',
  manage: shown('管理公司'),
  substance: long('合同范围'),
  startDate: date('合同开工时间'),
  endDate: date('合同竣工时间'),
  totalPeriod: number('合同总工期', '13-0', '天'),
  changeTypeId: code('变更类型', 'change_type', 'changeType'),
  changeNumber: shown('变更次数'),
  versionNumber: shown('版本号'),
  changeResaon: long('变更原因'),
  moneyBefore: fixed(amount('变更前合同总金额')),
  moneyAdjust: fixed(amount('本次变更总金额')),
  money: fillable(amount('合同金额')),
  rateTax: fillable(rate('税率')),
  amountTax: fillable(amount('税额')),
  taxTypeId: code('计税模式', 'pm_contract_tax_type'),
  valuationTypeId: fillable(code('合同计价原则', 'valuation_type', 'valuationType')),
  billTypeId: code('发票类型', 'bill_type', 'billType'),
  currencyId: code('计价币种', 'currency_type', 'currency'),
  labourCostsAdjust: yesNo('人工费是否可调'),
  mainMaterialAdjust: yesNo('主材价款是否可调'),
  ...leasing,
  paymentTypeId: code('合同付款方式', 'payment_type', 'paymentType'),
  advanceCharge: code('有无预付款', 'have_or_nohave'),
  advanceChargeTypeId: code('预付款担保形式', 'pm_advance_guarantee_type', 'advanceChargeType'),
  advanceChargeTypeRatio: percent('预付款担保比例'),
  appointmentTypeId: code('履约担保形式', 'pm_advance_guarantee_type', 'appointmentType'),
  appointmentRatio: percent('履约担保比例'),
  discount: '贴息及手续费',
  depositTypeId: code('保修金预留方式', 'pm_warranty_reservation_type', 'depositType'),
  depositRatio: percent('保修金预留比例'),
  depositReturn: number('保修金全部返回时间', '13-2', '年'),
  periodBreach: long('工期违约处罚'),
  otherBreach: long('其他违约处罚'),
  argueType: long('争议解决方式'),
  attachment: files('合同文本'),
  attachmentActual: files('生效合同文本'),
  signedFiles: signed('生效合同文本'),
  contractTempId: hidden,
  contractId: hidden,
  ...switches,
}

/** What is read of a line, be it labour, a material or something leased. */
export interface Line {
  id: string
  aspect: string
  number: Amount
  price: Amount
  priceNotTax?: Amount
  workId?: string
  materialId?: string
  material?: string
  maxNumber?: Amount | null
  minNumber?: Amount | null
  minAmount?: Amount | null
}

export type Terms = typeof terms & { details: Field<Line[]> }
export type PmBaPayContract = RecordOf<Terms>

/** Labels that name their unit, as some tables have them. */
export const withUnits = {
  advanceChargeTypeRatio: '预付款担保比例(%)',
  appointmentRatio: '履约担保比例(%)',
  depositReturn: '保修金全部返回时间(年)',
}
export const inDays = { totalPeriod: '合同总工期 （天数）' }
