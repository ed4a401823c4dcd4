/** How a receipt comes by its lines. Each picker replaces only the lines of its own kind; one that is taken again stays as it is. */
import { pick } from '@/components/picker/pick'
import { whileLoading } from '@/platform/dialog'
import { exactSum, formatMoney, type MaybeAmount } from '@/util/money'
import { showToast } from '@/util/prompt'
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

const isDelivered = ({ deliveryDetailId }: Drawn): boolean => Boolean(deliveryDetailId)

export function drawnFrom<L extends Drawn, R extends Subject & { details: L[] }>(sources: Sources<L, R>) {
  /** Lines of the contract's orders stand behind the delivered ones. */
  async function fromOrders(receipt: R): Promise<L[] | undefined> {
    const held = receipt.details.filter((line) => !isDelivered(line))
    const ask = (text: string) => openOrders(sources.orders, receipt, text)
    const ticks = await pick(() => import('./SelectDetails.vue'), { ask, held })
    if (!ticks) return undefined
    const lineOf = (lines: L[], id: string) => lines.find(({ orderDetailId }) => orderDetailId === id)
    const taken = ticks.flatMap(({ id, taken }) => (!taken || (sources.byIdAlone && lineOf(held, id)) ? [] : taken))
    const fresh = taken.length ? await whileLoading('正在加载...', sources.ordered(taken, receipt)) : []
    receipt.details = receipt.details.filter(isDelivered)
    return ticks.map(({ id }) => lineOf([...fresh, ...held], id)!)
  }

  /** Whole delivery notes; their lines stand first. */
  async function fromDeliveries(receipt: R): Promise<L[] | undefined> {
    const held = new Map(receipt.details.filter(isDelivered).map((line) => [line.deliveryDetailId, line]))
    const ask = (text: string) => deliveryNotes(receipt, text)
    const noteIds = await pick(() => import('./SelectDelivery.vue'), { ask, lineIds: [...held.keys()] })
    if (!noteIds) return undefined
    const lines = await whileLoading('正在加载...', deliveredLines(noteIds))
    const ordered = receipt.details.filter((line) => !isDelivered(line))
    receipt.details = []
    return [...lines.map((line) => held.get(line.id) ?? sources.delivered(line, receipt)), ...ordered]
  }

  const afterContract = (take: typeof fromOrders) => async (receipt: R) => {
    if (receipt.contractId) return take(receipt)
    showToast('请先选择合同')
    return undefined
  }

  return {
    add: { 选择物资: afterContract(fromOrders), 选择送货单: afterContract(fromDeliveries) },
    removable: (line: L) => !isDelivered(line),
  }
}
