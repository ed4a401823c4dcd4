/** How a receipt comes by its lines. Each picker replaces only the lines of its own kind; one that is taken again stays as it is. */
import { pick } from '@/components/picker/pick'
import { toast, whileLoading } from '@/platform/dialog'
import { exactSum, formatMoney, type MaybeAmount } from '@/util/money'
import {
  deliveredLines,
  deliveryNotes,
  openOrders,
  type DeliveredLine,
  type OrderedLine,
  type Orders,
  type Subject,
} from './sources'
import type { HeldLine } from './ticks'

/** Refuses a quantity, and says what would do. */
export const tooMuch = (most: unknown): string =>
  `数量不得大于最大可入库数量\n最多 ${formatMoney(exactSum(most as MaybeAmount), '11-4')}`

type Drawn = HeldLine & { deliveryDetailId: string }

/** What a kind of receipt makes of the lines that it takes anew. */
export interface Sources<L, R> {
  orders: Orders
  /** a line is known by its order line alone, and stays even when the order describes its goods otherwise */
  byIdAlone?: true
  ordered(lines: OrderedLine[], receipt: R): Promise<L[]>
  delivered(line: DeliveredLine, receipt: R): L
}

/** What a picker makes of the lines that the receipt has once it was confirmed. */
type Remake<L> = (lines: L[]) => L[]

const isDelivered = ({ deliveryDetailId }: Drawn): boolean => Boolean(deliveryDetailId)
/** Some lines come from neither an order nor a note. */
const isOrdered = (line: Drawn): boolean => Boolean(line.orderDetailId) && !isDelivered(line)

export function drawnFrom<L extends Drawn, R extends Subject & { details: L[] }>(sources: Sources<L, R>) {
  /** Lines of the contract's orders stand behind all others. */
  async function fromOrders(receipt: R): Promise<Remake<L> | undefined> {
    const held = receipt.details.filter(isOrdered)
    const ask = (text: string) => openOrders(sources.orders, receipt, text)
    const ticks = await pick(() => import('./SelectDetails.vue'), { ask, held })
    if (!ticks) return undefined
    const lineOf = (lines: L[], id: string) => lines.find(({ orderDetailId }) => orderDetailId === id)
    const taken = ticks.flatMap(({ id, taken }) => (!taken || (sources.byIdAlone && lineOf(held, id)) ? [] : taken))
    const fresh = taken.length ? await whileLoading('正在加载...', sources.ordered(taken, receipt)) : []
    return (lines) => {
      const drawn = [...fresh, ...lines.filter(isOrdered)]
      return [...lines.filter((line) => !isOrdered(line)), ...ticks.map(({ id }) => lineOf(drawn, id)!)]
    }
  }

  /** Whole delivery notes; their lines stand first. */
  async function fromDeliveries(receipt: R): Promise<Remake<L> | undefined> {
    const lineIds = receipt.details.filter(isDelivered).map(({ deliveryDetailId }) => deliveryDetailId)
    const ask = (text: string) => deliveryNotes(receipt, text)
    const noteIds = await pick(() => import('./SelectDelivery.vue'), { ask, lineIds })
    if (!noteIds) return undefined
    const delivered = await whileLoading('正在加载...', deliveredLines(noteIds))
    return (lines) => {
      const held = new Map(lines.filter(isDelivered).map((line) => [line.deliveryDetailId, line]))
      return [
        ...delivered.map((line) => held.get(line.id) ?? sources.delivered(line, receipt)),
        ...lines.filter((line) => !isDelivered(line)),
      ]
    }
  }

  const afterContract = (take: typeof fromOrders) => async (receipt: R) => {
    if (receipt.contractId) return take(receipt)
    toast('请先选择合同')
    return undefined
  }

  return {
    add: { 选择物资: afterContract(fromOrders), 选择送货单: afterContract(fromDeliveries) },
    removable: (line: L) => !isDelivered(line),
  }
}
