/*
 * Makes delivery notes out of what suppliers have loaded and answers the lookups by which receipts
 * find them. The seed reads the first line of each purchase order and concrete plan, so the orders
 * must already hold their loaded quantity. The routes go by the ids of notes or of their lines,
 * and a line counts as used once a receipt names its id in `deliveryDetailId`.
 */
import { Big } from 'big.js'
import { decimal, money } from '../../core/amounts'
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { list, rowsOf, text, type Row } from '../../core/http'
import { selectRows } from '../../core/query'
import { day, idOf } from '../../core/store'
import { concretePlans, families, purchaseOrders } from './goods'

const notes = '/supplier/SupplierDelivery'

/** A note of one delivery on this line of an order; neither it nor its line has an id yet. */
export function noteOf(order: Row, line: Row, number: Big, deliveryDate: string): Row {
  // In this case the order's price is without tax, so the tax is put on top.
  const net = order.valuationTypeId === '0'
  const factor = decimal(order.rateTax).div(100).plus(1)
  const price = decimal(line.price)
    .times(net ? factor : 1)
    .round(2)
  // Taken from the rounded price, so both figures of the line agree. At 13% tax, a net price of
  // 100 becomes 113.00 and leads back to 100.00.
  const priceNotTax = price.div(factor).round(2)
  // The note's code ends in the last three characters of the order's code; the line keeps the
  // order's full code.
  return {
    contractId: order.contractId,
    orderCode: `SH${deliveryDate.replaceAll('-', '')}${text(order.orderCode).slice(-3)}`,
    deliveryDate,
    amount: money(price.times(number)),
    details: [
      {
        ...line,
        id: '',
        orderCode: order.orderCode,
        deliveryNumber: number.toString(),
        price: price.toFixed(2),
        priceNotTax: priceNotTax.toFixed(2),
      },
    ],
  }
}

/** What suppliers have loaded of an order, and receipts take over. */
export function installDeliveryNotes({ route, table, seed }: Context): void {
  seed(notes, () =>
    [purchaseOrders, concretePlans]
      .flatMap((base) => table(base).rows)
      .flatMap((order) => {
        const [line] = rowsOf(order.details)
        const loaded = decimal(line?.addDeliveryNumber)
        if (loaded.eq(0)) return []
        // The first lorry takes the half rounded down and the second the rest, so nothing is lost:
        // 25 splits into 12 and 13.
        const half = loaded.div(2).round(0, Big.roundDown)
        return [half, loaded.minus(half)].map((number, i) => {
          const made = noteOf(order, line, number, day(-4 + i))
          // The ids derive from order and lorry, with different prefixes to keep the note and its
          // line apart.
          return {
            ...made,
            id: idOf(`note ${text(order.id)} ${i}`),
            createTime: `${text(made.deliveryDate)} 07:40:00`,
            details: rowsOf(made.details).map((one) => ({ ...one, id: idOf(`note line ${text(order.id)} ${i}`) })),
          }
        })
      }),
  )

  const deliveredLines = () => table(notes).rows.flatMap((one) => rowsOf(one.details))
  const holds = (one: Row, ids: string[]) => rowsOf(one.details).some(({ id }) => ids.includes(text(id)))

  route(`POST ${notes}/getMainDeliveryByDetailIds`, ({ body }) => {
    const ids = list(body)
    return table(notes).rows.filter((one) => holds(one, ids))
  })
  /** Notes that are on their way, and that no other receipt has used. */
  route(`GET ${notes}/getMainDeliveryList`, ({ query: { contractId, businessId } }) => {
    // The receipt being edited is left out, so that the notes it already uses stay on offer to it.
    const used = families
      .flatMap(({ receipts }) => table(receipts).rows)
      .filter(({ id }) => id !== text(businessId))
      .flatMap(({ details }) => rowsOf(details).map(({ deliveryDetailId }) => text(deliveryDetailId)))
    // One used line is enough to drop the whole note.
    return selectRows(table(notes).rows.filter(isCompleted), { contractId, orderBy: 'createTime:desc' }).filter(
      (one) => !holds(one, used),
    )
  })
  route(`GET ${notes}/getDetailDeliveryList`, ({ query: { mainId, smartVal } }) =>
    selectRows(rowsOf(table(notes).get(text(mainId))?.details), {
      smartNames: ['material', 'spec', 'aspect'],
      smartVal,
    }),
  )
  // Goes by the ids of notes, unlike `getMainDeliveryByDetailIds`, which goes by those of their
  // lines.
  route(`POST ${notes}/getDetailDeliveryByMainIds`, ({ body }) => {
    const ids = list(body)
    return table(notes)
      .rows.filter(({ id }) => ids.includes(id))
      .flatMap(({ details }) => rowsOf(details))
  })
  route(`GET ${notes}/getDetailByDeliveryDetailId`, ({ query }) =>
    deliveredLines().find(({ id }) => id === text(query.id)),
  )
}
