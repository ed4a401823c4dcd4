import { get } from '@/api/client'
import type { Amount } from '@/bill/define'
import { tellUnanswered } from '@/router/tellUnanswered'
import { orNothing } from '../caps'
import type { Counted, Line, Receipt } from './goods'
import { priceRules, pricesOf } from './prices'
import { deliveredNumber, type DeliveredLine, type OrderedLine } from './sources'
import { drawnFrom, tooMuch, type Sources } from './taking'

interface Kit<Q extends Counted> extends Pick<Sources<Line<Q>, Receipt<Line<Q>>>, 'orders' | 'byIdAlone'> {
  /** the receipt's own entity */
  api: string
  counted: Q
  count: (quantity: Amount) => Record<Q, Amount>
  /** the quantity with which an order line starts: all that was ordered, or all that may still come */
  starts: 'ordered' | 'open'
  /** what the receipt notes of an order line that it takes */
  marks?: (line: OrderedLine) => object
}

/** How much of an order line may still be received, this receipt's own quantity aside. */
const askOpen = async (api: string, orderDetailId: string, { contractId, id }: Receipt<unknown>) =>
  (await get<{ allowInStockMaxNum?: Amount } | null>(`${api}/getMaxInStockNum`, { orderDetailId, contractId, id }))
    ?.allowInStockMaxNum

/** A line holds what the server allows now, if it names that. Where the question fails, the cap that it came with. */
function limitOf<Q extends Counted>({ api, counted }: Pick<Kit<Q>, 'api' | 'counted'>) {
  async function max(line: Line<Q>, receipt: Receipt<unknown>): Promise<Amount | undefined> {
    const { orderDetailId, deliveryDetailId, allowInStockMaxNum } = line
    if (!orderDetailId && !deliveryDetailId) return undefined
    const asked = orderDetailId ? askOpen(api, orderDetailId, receipt) : deliveredNumber(deliveryDetailId)
    return asked.catch((error: unknown) => {
      tellUnanswered(error)
      return allowInStockMaxNum
    })
  }
  return { of: counted, max, says: (_: Line<Q>, most?: Amount) => tooMuch(most) }
}

/** A line has the id of its own source only: the other one is not sent. */
const blank = { priceTax: '', amountNotTax: 0, amountTax: 0, orderDetailId: undefined, deliveryDetailId: undefined }

/** The lines of a receipt under a purchase contract: where they come from, what can be changed, and how much each may hold. */
export function received<Q extends Counted>(kit: Kit<Q>) {
  async function fromOrder(line: OrderedLine, receipt: Receipt<Line<Q>>): Promise<Line<Q>> {
    const allowInStockMaxNum = await orNothing(askOpen(kit.api, line.id, receipt))
    const number = kit.starts === 'open' ? (allowInStockMaxNum ?? '') : line.number
    const taken = { ...blank, ...line, ...kit.marks?.(line), ...pricesOf(line.price, receipt), orderDetailId: line.id }
    return { ...taken, allowInStockMaxNum, ...kit.count(number) }
  }
  function delivered(line: DeliveredLine): Line<Q> {
    const taken = { ...blank, ...line, deliveryDetailId: line.id, remark: '', priceTax: line.price }
    return { ...taken, allowInStockMaxNum: line.deliveryNumber, ...kit.count(line.deliveryNumber) }
  }
  return {
    ...drawnFrom<Line<Q>, Receipt<Line<Q>>>({
      orders: kit.orders,
      byIdAlone: kit.byIdAlone,
      ordered: (lines, receipt) => Promise.all(lines.map((line) => fromOrder(line, receipt))),
      delivered,
    }),
    editable: [kit.counted, 'remark' as const],
    required: [kit.counted],
    rules: priceRules,
    limits: [limitOf(kit)],
  }
}
