/** A red-letter reversal takes back what receipts booked in. */
import { get } from '@/api/client'
import type { List, RecordOf } from '@/bill/define'
import { amount, date, fixed, lines, price, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { capped, lineByLine, taking, withCaps } from '../caps'
import { article, byContract, count, remark, sentOn } from '../common'

export const heading = {
  billDate: date('红冲日期'),
  projectName: shown('项目名称'),
  supplier: shown('供应商'),
  contractCode: shown('合同编号'),
  contractName: shown('合同名称'),
}
export const sums = { hcAmount: fixed(amount('红冲金额')), amountTax: fixed(amount('税额')) }

const { material, ...described } = article
export const details = lines('红冲明细', {
  material,
  inStockCode: '入库单号',
  inStockDate: date('入库日期'),
  ...described,
  inStockNumber: count('入库数量'),
  priceNotTax: price('不含税单价', '11-4'),
  priceTax: price('含税单价', '11-4'),
  currHcNumber: count('本次红冲数量'),
  totalHcNumber: count('截止本次累计红冲数量'),
  remark,
})

export const list = {
  ...byContract,
  smartNames: ['billDate', 'projectName', 'contractName', 'hcAmount', 'createUser'],
  filterTypes: filteredBy('billStateId', 'billTypeId'),
  tags: ['billDate', 'hcAmount'],
} satisfies List<RecordOf<typeof heading & typeof sums>>

export const reversing = (api: string, caps: Record<string, string>) => ({
  ...sentOn,
  adds: withCaps(
    lineByLine(({ inStockDetailId }, { contractId, id, projectId }) =>
      get(`${api}/getMaxInStockHcNum`, { inStockDetailId, contractId, id, projectId }),
    ),
    taking(...Object.keys(caps)),
  ),
  lines: { details: capped('currHcNumber', caps) },
})
