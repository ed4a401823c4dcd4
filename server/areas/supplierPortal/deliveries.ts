/*
 * Lists the order lines a supplier may deliver and prepares the delivery notes for them. Order
 * lines are reached through the contracts of the caller, and what his notes already hold decides
 * whether a line is still due. A new note and the stored ones both pass through priced, so amounts
 * and contract fields are worked out the same way.
 */
import type { Big } from 'big.js'
import { decimal, money, sum, taxIn } from '../../core/amounts'
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { Failure, pick, record, rowsOf, text, type Row } from '../../core/http'
import { selectRows } from '../../core/query'
import { day, daysAfter } from '../../core/store'
import { noteOf } from '../materials/deliveryNotes'
import { linesOf, purchaseOrders } from '../materials/goods'
import { FIRM, ofContract, portalOf } from './supplier'

const notes = '/supplier/SupplierDelivery'

/** What has been ordered of a supplier, line by line, and the notes with which he delivers it. */
export function installDeliveries(context: Context): void {
  const { route, table, refine } = context
  const { contracts, hisContracts, serve, writtenByHim } = portalOf(context)

  /** What his notes hold of an order line, drafts included. */
  const delivered = (order: Row, line: Row): Big =>
    sum(
      linesOf(table(notes).rows).filter(
        (one) => one.orderCode === order.orderCode && one.materialId === line.materialId,
      ),
      'deliveryNumber',
    )
  // A line is due while its order is not stopped, is younger than thirty days and is not fully
  // covered by notes. With 100 ordered, 60 on notes leaves it due and 100 does not. Drafts count,
  // so a quantity can't be put on two notes.
  const isDue = (order: Row, line: Row): boolean =>
    order.isStop !== '0' && text(order.orderDate) > day(-30) && delivered(order, line).lt(decimal(line.number))

  /** The lines of the completed orders under these contracts, the latest first. */
  const orderedUnder = (own: Row[]) =>
    selectRows(table(purchaseOrders).rows, { orderBy: 'createTime:desc' }).flatMap((order) => {
      const contract = own.find(({ id }) => id === order.contractId)
      return contract && isCompleted(order) ? rowsOf(order.details).map((line) => ({ order, line, contract })) : []
    })

  serve('PmMiMrOrder', (call) =>
    orderedUnder(hisContracts(call.user?.creditCode ?? '')).flatMap(({ order, line, contract }) => {
      const due = isDue(order, line)
      // Only an explicit 'false' hides the finished lines; without the flag they are listed as
      // delivered.
      if (!due && text(call.query.allFlag) === 'false') return []
      // The order of the spreads decides: a date on the line itself replaces the default of four
      // days, while contract and order fields replace those of the line.
      return {
        requireInDate: daysAfter(order.orderDate, 4),
        ...line,
        ...ofContract(contract),
        ...pick(order, ['orderCode', 'orderDate', 'billStateId', 'createTime']),
        createEntName: FIRM,
        orderNumber: line.number,
        orderState: due ? '待送货' : '已送货',
      }
    }),
  )

  /** What a note repeats of its contract, and what its lines come to. */
  function priced(note: Row): Row {
    const contract: Row = contracts().find(({ id }) => id === note.contractId) ?? {}
    const details = rowsOf(note.details).map((line) => ({
      ...line,
      orderNumber: line.orderNumber ?? line.number,
      rateTax: contract.rateTax,
      amount: money(decimal(line.price).times(text(line.deliveryNumber))),
      amountNotTax: money(decimal(line.priceNotTax).times(text(line.deliveryNumber))),
    }))
    // The tax is taken from the sum of the lines, not line by line.
    return {
      ...note,
      ...ofContract(contract),
      supplierManagerPhone: contract.supplierManagerPhone,
      amountTax: money(taxIn(sum(details, 'amount'), contract.rateTax)),
      batchFlag: '0',
      details,
    }
  }

  route('POST /supplier/PmMiMrOrder/initDelivery', ({ body, user }) => {
    const wanted = text(record(body).id)
    // Searches only the caller's own contracts, so the line of another supplier ends in the same
    // failure as an unknown one.
    const found = orderedUnder(hisContracts(user?.creditCode ?? '')).find(({ line }) => line.id === wanted)
    if (!found || !isDue(found.order, found.line)) throw new Failure('该订单已经送完或停止')
    const { order, line } = found
    const before = delivered(order, line)
    // The note starts with what is left: of 100 ordered and 60 noted, it proposes 40.
    const rest = noteOf(
      order,
      { ...line, addDeliveryNumber: before.toString() },
      decimal(line.number).minus(before),
      day(),
    )
    return { ...priced(rest), batchFlag: before.eq(0) ? '1' : '0' }
  })

  refine(notes, (note, i) => {
    const contract = contracts().find(({ id }) => id === note.contractId)
    // The demo account's second lorry of steel is still being loaded
    const isDraft = i % 2 === 1 && contract?.contractTypeId === '2' && hisContracts().includes(contract)
    // The draft's fields come last so that they replace the completed state; for other notes the
    // spread adds nothing.
    return {
      ...priced(note),
      createUser: contract?.supplierManager,
      billCode: `${text(note.orderCode)}-${(i % 2) + 1}`,
      billStateId: '4',
      billDate: note.deliveryDate,
      carCard: `江A·${7216 + i * 37}挂`,
      ...(isDraft && { ...writtenByHim(), billStateId: '0', billState: '编辑中' }),
    }
  })
}
