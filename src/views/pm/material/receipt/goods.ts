import type { Amount, RecordOf } from '@/bill/define'
import { amount, contract, fixed, hidden, long, shown } from '@/bill/kinds'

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
export const prices = {
  priceNotTax: amount('不含税单价'),
  priceTax: amount('含税单价'),
  amountNotTax: fixed(amount('不含税金额')),
  amountTax: fixed(amount('含税金额')),
  remark: long('备注'),
  materialId: hidden,
  orderDetailId: hidden,
  deliveryDetailId: hidden,
  contractId: hidden,
  readjust: hidden,
}
type Received = RecordOf<typeof goods & typeof prices, { id: string }>
export type Line<Q extends Counted> = Received & Record<Q, Amount>
/** What an order or a delivery note says about a line. */
export type Offered = Omit<Received, 'orderDetailId' | 'deliveryDetailId' | 'priceTax' | 'amountNotTax' | 'amountTax'>

export interface Receipt<L> {
  id: string
  projectId: string
  contractId: string
  contractTypeId: string
  valuationTypeId: string
  rateTax: string
  isRevisePrice: string
  billStateId: string
  inStockMoney: Amount
  amountTax: Amount
  details: L[]
}

/** A purchase contract, with what a receipt takes from it. */
export const purchase = contract('合同名称', {
  contractId: 'id',
  contractCode: 'contractCode',
  contractTypeId: 'contractTypeId',
  contractNatureId: 'contractNatureId',
  contractMoney: 'inStockMoney',
  valuationTypeId: 'valuationTypeId',
  signCompany: 'signCompany',
  supplier: 'supplier',
  supplierId: 'supplierId',
  supplierCode: 'creditCode',
  supplierManager: 'supplierManager',
  supplierManagerPhone: 'supplierManagerPhone',
  billTypeId: 'billTypeId',
  rateTax: 'rateTax',
})
