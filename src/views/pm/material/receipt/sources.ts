/** Orders and delivery notes, from which receipts take their goods. */
import { get, postRows } from '@/api/client'
import type { Amount } from '@/bill/define'
import { fromServer } from '@/bill/serverRecord'
import { unlessLost } from '@/router/axios'
import { showFigure } from '@/util/money'
import type { Offered, Receipt } from './goods'

export interface Goods {
  id: string
  material: string
  spec: string
  unit: string
  aspect: string
  deliveryNumber?: Amount
}
export interface Source<L> {
  id: string
  code: string
  notes: string[]
  lines: L[]
}

export type Subject = Pick<Receipt<unknown>, 'id' | 'projectId' | 'contractId' | 'contractTypeId'>

interface Order {
  id: string
  orderCode: string
  billDate: string
  supplierManager: string
}
export interface OrderedLine extends Offered {
  addDeliveryNumber: Amount
  isStop: string
  number: Amount
  completeNumber: Amount
  orderNumber: Amount
  price: Amount
}

export interface Orders {
  api: string
  /** whether something of the line can still be received */
  isOpen: (line: OrderedLine) => boolean
}

/** A receipt knows its lines by ids that are texts, whatever the server sends. */
const withTextIds = <R extends object>(rows?: R[] | null): R[] => (rows ?? []).map((row) => fromServer(row, []) as R)

const RUNNING = '1'
export const purchaseOrders: Orders = {
  api: '/material/PmMaterialProcurement',
  isOpen: ({ isStop, number, completeNumber }) => String(isStop) === RUNNING && Number(number) > Number(completeNumber),
}
export const concretePlans: Orders = {
  api: '/material/PmMiConcretePlan',
  isOpen: ({ orderNumber, completeNumber }) => Number(orderNumber) > Number(completeNumber),
}

/** The completed orders of a contract with what is still open of them. */
export async function openOrders(
  { api, isOpen }: Orders,
  { projectId, contractId, contractTypeId }: Subject,
  smartVal: string,
): Promise<Source<OrderedLine>[]> {
  const orders = await get<Order[]>(`${api}/inStockList`, {
    orderBy: ['createTime:desc'],
    projectId,
    billStateId: '4',
    contractId,
    isStop: RUNNING,
    contractTypeId,
  })
  return Promise.all(
    withTextIds(orders).map(async ({ id, orderCode, billDate, supplierManager }) => {
      const query = { mainId: id, smartVal, contractTypeId }
      const lines = await get<OrderedLine[]>(`${api}/detail/list`, query).catch(unlessLost)
      const open = withTextIds(lines)
        .filter(isOpen)
        .map((line) => ({ ...line, orderCode, orderId: line.id }))
      return { id, code: orderCode, notes: [billDate, supplierManager], lines: open }
    }),
  )
}

const notes = '/supplier/SupplierDelivery'
const orderType = '0'

interface Note {
  id: string
  orderCode: string
  deliveryDate: string
  amount: Amount
}
export interface DeliveredLine extends Offered {
  deliveryNumber: Amount
  price: Amount
}

/** The ids of the notes that hold these delivery lines. */
export const notesOf = async (lineIds: string[]): Promise<string[]> =>
  lineIds.length
    ? withTextIds(await postRows<{ id: string }>(`${notes}/getMainDeliveryByDetailIds`, lineIds)).map(({ id }) => id)
    : []

export async function deliveryNotes(
  { id: businessId, contractId, contractTypeId }: Subject,
  smartVal: string,
): Promise<Source<DeliveredLine>[]> {
  const found = await get<Note[]>(`${notes}/getMainDeliveryList`, { contractId, businessId, orderType })
  return Promise.all(
    withTextIds(found).map(async ({ id, orderCode, deliveryDate, amount }) => {
      const query = { mainId: id, orderType, smartVal, contractTypeId }
      const lines = await get<DeliveredLine[]>(`${notes}/getDetailDeliveryList`, query).catch(unlessLost)
      return {
        id,
        code: orderCode,
        notes: [deliveryDate, amount ? `${showFigure(amount)} 元` : ''],
        lines: withTextIds(lines),
      }
    }),
  )
}

export const deliveredLines = async (noteIds: string[]): Promise<DeliveredLine[]> =>
  noteIds.length ? withTextIds(await postRows<DeliveredLine>(`${notes}/getDetailDeliveryByMainIds`, noteIds)) : []

export const deliveredNumber = async (id: string): Promise<Amount | undefined> =>
  (await get<DeliveredLine | null>(`${notes}/getDetailByDeliveryDetailId`, { id }))?.deliveryNumber
