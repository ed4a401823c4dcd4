/** What a settlement takes in: works, the lines of material documents, and whole documents. */
import type { Format } from '@/bill/define'
import { amount, code, date, hidden, lines, number, price } from '@/bill/kinds'

/**
 * Three hidden columns serve the limit in the subcontract form: `workId` says which work to ask
 * about, a line with an empty `contractId` is not limited, and `maxNumber` takes the answer before
 * the record is stored.
 */
export const workLines = lines('施工作业', {
  work: '施工作业名称',
  unit: '单位',
  aspect: '作业特征',
  number: number('工程量', '14-4'),
  finishNumber: number('完成工程量', '11-4'),
  price: price('单价', '11-4'),
  money: amount('金额'),
  remark: '备注',
  workId: hidden,
  contractId: hidden,
  maxNumber: hidden,
})

/**
 * The columns that each kind of reconciliation line begins with; the caller names the code list,
 * as the types differ between material and lease.
 */
const ofDocument = (businessTypes: string) => ({
  billCode: '单号',
  billDate: date('日期'),
  businessType: code('业务类型', businessTypes),
  material: '物资名称',
})

/**
 * Price and amount stand here both without and with tax, unlike in `pricedLines`.
 */
export const materialLines = lines('对账明细', {
  ...ofDocument('ma_settle_type'),
  spec: '规格',
  unit: '计量单位',
  aspect: '材料特征',
  number: number('数量', '14-4'),
  priceNotTax: price('不含税单价', '13-2'),
  amountNotTax: amount('不含税金额'),
  price: price('含税单价', '13-2'),
  amount: amount('含税金额'),
  remark: '备注',
})
/** Without a format the quantity stands as it came. */
export const leaseLines = (quantity?: Format) =>
  lines('对账明细', {
    ...ofDocument('ren_settle_type'),
    spec: '规格型号',
    unit: '计量单位',
    number: quantity ? number('数量', quantity) : '数量',
    remark: '备注',
  })
/**
 * One price and one amount a line, and the quantity has no format of its own.
 */
export const pricedLines = lines('对账明细', {
  ...ofDocument('ma_settle_type'),
  spec: '规格',
  unit: '单位',
  aspect: '材料特征',
  price: price('单价', '13-2'),
  number: number('数量'),
  amount: amount('金额'),
  remark: '备注',
})

/** The documents behind a period's sums. */
export function settledDocuments({ adjusting = '调差', dated = '单据日期' } = {}) {
  // The four lists share their columns and differ in label only; `dated` renames the date column
  // in all of them at once.
  const documents = (label: string) =>
    lines(label, { billCode: '单号', billDate: date(dated), money: amount('金额'), remark: '备注' })
  return {
    visaDetails: documents('零星签证'),
    adjustDetails: documents(adjusting),
    deductDetails: documents('奖罚款'),
    claimDetails: documents('索赔'),
  }
}

type Lists = ReturnType<typeof settledDocuments>
/**
 * `key` is limited to the lists that `settledDocuments` returns, so a list renamed there fails to
 * compile here. An empty list hides its section, one entry shows it.
 */
const whenFilled = (key: keyof Lists) => ({
  visible: (settlement: Record<keyof Lists, object[]>): boolean => settlement[key].length > 0,
})
/** Most periods have none of them. */
export const documentRules = {
  visaDetails: whenFilled('visaDetails'),
  adjustDetails: whenFilled('adjustDetails'),
  deductDetails: whenFilled('deductDetails'),
  claimDetails: whenFilled('claimDetails'),
}
