import { shallowReactive } from 'vue'

/** A line of an order that can be received. */
interface OrderLine {
  id: string
  material: string
  materialId: string
  spec: string
  unit: string
  aspect: string
  /** how much of it the supplier has put on delivery notes */
  addDeliveryNumber: string | number
}
/** A line of the receipt that came from an order. */
export interface HeldLine extends Pick<OrderLine, 'material' | 'materialId' | 'spec' | 'aspect'> {
  orderDetailId: string
}
export interface Tick<L> {
  id: string
  name: string
  /** absent: the receipt's own line stays as it is */
  taken?: L
}

/**
 * The ticks of order lines. They outlive searches, and a line that the receipt holds stays ticked when no order offers
 * it any more.
 */
export function useOrderTicks<L extends OrderLine>(held: HeldLine[], tell: (text: string) => void) {
  const nameOf = ({ material, spec }: Pick<OrderLine, 'material' | 'spec'>) =>
    [material, spec].filter(Boolean).join(' ')
  const own = new Map(held.map((line) => [line.orderDetailId, line]))
  const ticked = shallowReactive(
    new Map<string, Tick<L>>(held.map((line) => [line.orderDetailId, { id: line.orderDetailId, name: nameOf(line) }])),
  )
  const places = new Map<string, number>()
  const placeOf = ({ id }: Tick<L>): number => places.get(id) ?? -1

  const isOn = ({ id }: L): boolean => ticked.has(id)
  const isWhole = (lines: L[]): boolean => lines.length > 0 && lines.every(isOn)
  const isDelivered = ({ addDeliveryNumber }: L): boolean => Number(addDeliveryNumber) > 0
  const tick = (line: L): void => {
    ticked.set(line.id, { id: line.id, name: nameOf(line), ...(own.has(line.id) ? {} : { taken: line }) })
  }

  return {
    isOn,
    isWhole,
    /** Learns what the orders offer. Goods that were exchanged in an order meanwhile are taken anew. */
    see(lines: L[]): void {
      for (const line of lines) {
        if (!places.has(line.id)) places.set(line.id, places.size)
        const mine = own.get(line.id)
        if (!mine || (mine.materialId === line.materialId && (mine.aspect ?? '') === (line.aspect ?? ''))) continue
        own.delete(line.id)
        if (isOn(line)) tick(line)
      }
    },
    tapLine(line: L): void {
      if (isDelivered(line)) tell('该物资已生成送货单，请从送货单中选择')
      else if (!ticked.delete(line.id)) tick(line)
    },
    tapOrder(lines: L[]): void {
      if (isWhole(lines)) return lines.forEach(({ id }) => ticked.delete(id))
      if (lines.some(isDelivered)) tell('物资已生成送货单，请从送货单中选择')
      lines.filter((line) => !isDelivered(line)).forEach(tick)
    },
    drop: ({ id }: Tick<L>) => void ticked.delete(id),
    /** in the order of the list */
    chosen: (): Tick<L>[] => [...ticked.values()].sort((a, b) => placeOf(a) - placeOf(b)),
  }
}
