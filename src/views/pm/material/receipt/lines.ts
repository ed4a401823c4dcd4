import { get } from '@/api/client'
import type { Amount } from '@/bill/define'
import { pick } from '@/components/picker/pick'
import { whileLoading } from '@/platform/dialog'
import { showToast } from '@/util/prompt'
import type { Counted, Line, Receipt } from './goods'
import { priceRules, pricesOf } from './prices'
import {
  deliveredLines,
  deliveredNumber,
  deliveryNotes,
  openOrders,
  type DeliveredLine,
  type OrderedLine,
  type Orders,
} from './sources'

interface Kit<Q extends Counted> {
  /** the receipt's own entity */
  api: string
  counted: Q
  count: (quantity: Amount) => Record<Q, Amount>
  orders: Orders
  /** the quantity with which an order line starts: all that was ordered, or all that may still come */
  starts: 'ordered' | 'open'
  /** what the receipt notes of an order line that it takes */
  marks?: (line: OrderedLine) => object
}

/** How much of an order line may still be received, this receipt's own quantity aside. */
const askOpen = async (
  { api }: Pick<Kit<Counted>, 'api'>,
  orderDetailId: string,
  { contractId, id }: Receipt<unknown>,
) =>
  (await get<{ allowInStockMaxNum: Amount }>(`${api}/getMaxInStockNum`, { orderDetailId, contractId, id }))
    .allowInStockMaxNum

/** The most that a line may hold; nothing for goods that came from nowhere. */
const limitOf =
  <Q extends Counted>(kit: Kit<Q>) =>
  async (line: Line<Q>, receipt: Receipt<Line<Q>>): Promise<Amount | undefined> => {
    if (line.orderDetailId) return askOpen(kit, line.orderDetailId, receipt)
    return line.deliveryDetailId ? deliveredNumber(line.deliveryDetailId) : undefined
  }

/** A line has the id of its own source only: the other one is not sent. */
const blank = { priceTax: '', amountNotTax: 0, amountTax: 0, orderDetailId: undefined, deliveryDetailId: undefined }

const isDelivered = ({ deliveryDetailId }: { deliveryDetailId?: string }): boolean => Boolean(deliveryDetailId)

/** Takes lines of the contract's orders. They replace the receipt's order lines and stand behind the delivered ones. */
const fromOrders =
  <Q extends Counted>(kit: Kit<Q>) =>
  async (receipt: Receipt<Line<Q>>): Promise<Line<Q>[] | undefined> => {
    const { default: picker } = await import('./SelectDetails.vue')
    const held = receipt.details.filter((line) => !isDelivered(line))
    const ticks = await pick(picker, { ask: (text: string) => openOrders(kit.orders, receipt, text), held })
    if (!ticks) return undefined
    receipt.details = receipt.details.filter(isDelivered)

    const take = async (line: OrderedLine): Promise<Line<Q>> => {
      const number = kit.starts === 'open' ? await askOpen(kit, line.id, receipt) : line.number
      const taken = {
        ...blank,
        ...line,
        ...kit.marks?.(line),
        ...pricesOf(line.price, receipt),
        orderDetailId: line.id,
      }
      return { ...taken, ...kit.count(number) }
    }
    const lines = ticks.map(({ id, taken }) =>
      taken ? take(taken) : held.find(({ orderDetailId }) => orderDetailId === id)!,
    )
    return whileLoading('正在加载...', Promise.all(lines))
  }

/** Takes whole delivery notes. They replace the receipt's delivered lines and stand first. */
const fromDeliveries =
  <Q extends Counted>({ count }: Kit<Q>) =>
  async (receipt: Receipt<Line<Q>>): Promise<Line<Q>[] | undefined> => {
    const { default: picker } = await import('./SelectDelivery.vue')
    const held = new Map(receipt.details.filter(isDelivered).map((line) => [line.deliveryDetailId, line]))
    const ask = (text: string) => deliveryNotes(receipt, text)
    const noteIds = await pick(picker, { ask, lineIds: [...held.keys()] })
    if (!noteIds) return undefined
    const lines = await whileLoading('正在加载...', deliveredLines(noteIds))
    const ordered = receipt.details.filter((line) => !isDelivered(line))
    receipt.details = []

    const take = (line: DeliveredLine): Line<Q> => {
      const taken = { ...blank, ...line, deliveryDetailId: line.id, remark: '', priceTax: line.price }
      return { ...taken, ...count(line.deliveryNumber) }
    }
    return [...lines.map((line) => held.get(line.id) ?? take(line)), ...ordered]
  }

const afterContract =
  <Q extends Counted>(take: (receipt: Receipt<Line<Q>>) => Promise<Line<Q>[] | undefined>) =>
  async (receipt: Receipt<Line<Q>>): Promise<Line<Q>[] | undefined> => {
    if (receipt.contractId) return take(receipt)
    showToast('请先选择合同')
    return undefined
  }

/** The lines of a receipt: where they come from, what can be changed, and how much each may hold. */
export const received = <Q extends Counted>(kit: Kit<Q>) => ({
  add: { 选择物资: afterContract(fromOrders(kit)), 选择送货单: afterContract(fromDeliveries(kit)) },
  removable: (line: Line<Q>) => !isDelivered(line),
  editable: [kit.counted, 'remark' as const],
  required: [kit.counted],
  rules: priceRules,
  limits: [{ of: kit.counted, max: limitOf(kit), says: () => '数量不得大于最大可入库数量' }],
})
