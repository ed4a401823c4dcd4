/*
 * Describes a goods receipt for both bills that use it: the columns of a line, the heading filled
 * from the contract, the sums and the settings of the list. The line types are derived from the
 * column objects, so a column added there reaches them by itself. Prices and amounts are worked
 * out by `reprice`, and `received` supplies the lines with their sources and caps.
 */
import type { Amount, List, RecordOf } from '@/bill/define'
import { amount, code, contract, date, fixed, hidden, long, project, rate, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

/** What a receipt counts its goods in: material in `number`, concrete in `inStockNumber`. */
export type Counted = 'number' | 'inStockNumber'

/** The columns of received goods, around their quantity. */
export const goods = {
  material: shown('物资名称'),
  orderCode: shown('订单编号'),
  spec: shown('规格型号'),
  aspect: shown('材料特征'),
  unit: shown('计量单位'),
}
/**
 * The amounts are fixed because `reprice` overwrites them after each change. Of the hidden ids,
 * `orderDetailId` makes it derive the second price too.
 */
export const prices = {
  priceNotTax: amount('不含税单价', '11-amountRule'),
  priceTax: amount('含税单价', '11-amountRule'),
  amountNotTax: fixed(amount('不含税金额', '11-4')),
  amountTax: fixed(amount('含税金额', '11-4')),
  remark: long('备注'),
  materialId: hidden,
  orderDetailId: hidden,
  deliveryDetailId: hidden,
  contractId: hidden,
  readjust: hidden,
  allowInStockMaxNum: hidden,
}
type Received = RecordOf<typeof goods & typeof prices, { id: string }>
/**
 * Adds just the one quantity column that the receipt counts in. With `never` nothing is added,
 * which suits code that reads prices alone.
 */
export type Line<Q extends Counted> = Received & Record<Q, Amount>
/** What an order or a delivery note says about a line. */
export type Offered = Omit<Received, 'orderDetailId' | 'deliveryDetailId' | 'priceTax' | 'amountNotTax' | 'amountTax'>

/**
 * `amountTax` here is the tax itself, but on a line it is the amount including tax: 3 pieces at
 * 100 plus 13% give 339.00 on the line and 39.00 here.
 */
export interface Receipt<L> {
  id: string
  projectId: string
  contractId: string
  contractTypeId: string
  valuationTypeId: string
  rateTax: string
  isRevisePrice: string
  inStockMoney: Amount
  amountTax: Amount
  details: L[]
}

/** What every receipt takes from its contract. */
export const terms = {
  contractId: 'id',
  contractCode: 'contractCode',
  contractTypeId: 'contractTypeId',
  contractNatureId: 'contractNatureId',
  valuationTypeId: 'valuationTypeId',
  signCompany: 'signCompany',
  supplier: 'supplier',
  supplierId: 'supplierId',
  supplierManager: 'supplierManager',
  supplierManagerPhone: 'supplierManagerPhone',
  billTypeId: 'billTypeId',
  rateTax: 'rateTax',
} as const
const purchase = contract('合同名称', { ...terms, contractMoney: 'inStockMoney', supplierCode: 'creditCode' })

/** What receipts under a purchase contract have in common, before and after who delivered. */
export const heading = {
  inStockCode: shown('单据编号'),
  inStockDate: date('入库日期'),
  projectName: project('项目名称', { projectCode: 'projectCode', itemDate: 'itemDate' }),
  contractName: purchase,
  contractCode: shown('合同编号'),
}
export const sums = {
  billTypeId: code('发票类型', 'bill_type'),
  rateTax: rate('抵扣税率'),
  inStockMoney: fixed(amount('入库金额')),
  amountTax: fixed(amount('税额')),
  remark: long('备注'),
  isRevisePrice: hidden,
}
export const list = {
  pageSize: 20,
  smartNames: ['inStockDate', 'projectName', 'contractName', 'inStockMoney', 'createUser'],
  filterTypes: filteredBy('billStateId', 'contractTypeId'),
  card: ['projectName', ['contractName', 'createUser']],
  tags: ['inStockDate', 'inStockMoney'],
  add: true,
} satisfies List<RecordOf<typeof heading & typeof sums>>
