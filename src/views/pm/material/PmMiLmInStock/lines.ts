/** Leased goods have one price and a day of arrival. Their `deliveryNumber` is their cap, wherever they came from. */
import { postRows } from '@/api/client'
import type { Amount, At, Query, RecordOf } from '@/bill/define'
import { amount, date, hidden, long, quantity, shown } from '@/bill/kinds'
import { WITHOUT_TAX } from '@/views/contracts/codes'
import { capped, joinedBy, withCaps } from '../caps'
import { goods, type Receipt } from '../receipt/goods'
import { purchaseOrders, type Subject } from '../receipt/sources'
import { drawnFrom, tooMuch } from '../receipt/taking'

export const api = '/material/PmMiLmInStock'

const { aspect, ...named } = goods
export const columns = {
  ...named,
  deviceCode: shown('设备编号'),
  aspect,
  rentDate: date('入库日期'),
  rentNumber: quantity('数量'),
  price: amount('单价', '11-amountRule'),
  remark: long('备注'),
  materialId: hidden,
  orderDetailId: hidden,
  deliveryDetailId: hidden,
  deliveryNumber: hidden,
  contractId: hidden,
}
type Line = RecordOf<typeof columns, { id: string }>
type Leased = Subject & Pick<Receipt<Line>, 'valuationTypeId' | 'details'>

const getMaxInStockNum = (details: object[], { id: mainId, projectId, contractId }: Query | Subject) =>
  postRows<{ orderDetailId: string; allowMaxNum: Amount }>(`${api}/getMaxInStockNum`, {
    details,
    mainId,
    projectId,
    contractId,
  })

/** A line of which the server says nothing keeps the cap that it has. */
export const adds = withCaps(joinedBy('orderDetailId', getMaxInStockNum), (answer) =>
  'allowMaxNum' in answer ? { deliveryNumber: answer.allowMaxNum } : {},
)

const blank = { deviceCode: '', rentDate: '', orderDetailId: undefined, deliveryDetailId: undefined }

export const details = {
  ...drawnFrom<Line, Leased>({
    orders: purchaseOrders,
    byIdAlone: true,
    async ordered(picked, receipt) {
      const lines = picked.map((line) => ({
        ...blank,
        ...line,
        orderDetailId: line.id,
        remark: '',
        rentNumber: line.number,
      }))
      const caps = await getMaxInStockNum(lines, receipt)
      return lines.map((line) => ({
        ...line,
        deliveryNumber: caps.find(({ orderDetailId }) => String(orderDetailId) === line.id)?.allowMaxNum,
      }))
    },
    delivered: (line, { valuationTypeId }) => ({
      ...blank,
      ...line,
      deliveryDetailId: line.id,
      remark: '',
      rentNumber: line.deliveryNumber,
      price: valuationTypeId === WITHOUT_TAX ? line.priceNotTax : line.price,
    }),
  }),
  ...capped('rentNumber', { deliveryNumber: tooMuch }),
  editable: ['rentDate' as const, 'rentNumber' as const, 'remark' as const],
  required: ['rentDate' as const, 'rentNumber' as const, 'price' as const],
  rules: {
    // A price that no contract sets stays open to the approvers
    price: { editable: ({ contractId }: Line, _: Leased, { editable }: At) => editable || !contractId },
  },
}
