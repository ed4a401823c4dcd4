/*
 * Fills plans, small purchases, purchase orders and concrete plans from the lines of the
 * contracts, and tells forms how much may still be ordered or has been received. `order` builds
 * one document for either kind of goods. It is used twice: to refine the sampled rows, and to add
 * three running orders for each contract. Delivery notes and receipts build on the running ones,
 * which they find by ids derived from the contract.
 */
import { decimal, money, taxIn } from '../../core/amounts'
import type { Context } from '../../core/context'
import { dayOf, isCompleted } from '../../core/documents'
import { rowsOf, text, type Row } from '../../core/http'
import { selectRows } from '../../core/query'
import { day, daysAfter, idOf } from '../../core/store'
import {
  article,
  booked,
  concrete,
  contractsOf,
  families,
  linesOf,
  material,
  notBelowZero,
  nthFor,
  ofContract,
  ofProject,
  partOf,
  type Family,
} from './goods'

/** The orders that every contract has running: days ago, and the share of the contract's quantity. */
const running: [age: number, share: number][] = [
  [196, 0.4],
  [21, 0.08],
  [5, 0.05],
]
/** Of the second order, the supplier has loaded the first line on two lorries. */
const DELIVERED = 1

/**
 * `i` is the line's position: each further line is poured a day later, and the other values
 * alternate between two sets.
 */
const pouring = (date: string, i: number): Row => ({
  pourPosition: ['地下室底板 A 区', '主体结构五层梁板'][i % 2],
  pourDate: `${daysAfter(date, 2 + i)} 08:00`,
  pourType: ['汽车泵', '地泵'][i % 2],
  slump: ['180', '160'][i % 2],
  specification: ['连续供应，初凝时间不少于 8 小时', ''][i % 2],
})

/**
 * `name` seeds the ids of the lines, so it must be unique to the order. The key for the quantity
 * comes from the family, as concrete and other goods name it differently.
 */
function order(family: Family, contract: Row, name: string, date: string, share: number, nth: number) {
  const net = contract.valuationTypeId === '0'
  return {
    ...ofContract(contract),
    billCode: undefined,
    orderCode: `${family === concrete ? 'HNT' : 'CG'}${date.replaceAll('-', '')}${String(nth).padStart(3, '0')}`,
    orderDate: date,
    billDate: date,
    isStop: '1',
    details: rowsOf(contract.details).map((line, i): Row => ({
      id: idOf(`${name} ${i}`),
      ...article(line),
      [family.ordered]: partOf(line.number, share).toString(),
      ...(family === concrete ? pouring(date, i) : { requireInDate: daysAfter(date, 4) }),
      price: net ? line.priceNotTax : line.price,
      contractId: contract.id,
      readjust: net && i === 0 ? '0' : '1',
      isStop: '1',
      addDeliveryNumber: '0',
      remark: '',
    })),
  }
}

/** Plans, orders, and the small purchases that need neither. */
export function installOrders(context: Context): void {
  const { route, table, refine, afterwards, sample } = context

  refine('/material/PmMiPlan', (plan, i) => {
    const contract = nthFor(plan, contractsOf(context, material), i)
    const details = rowsOf(contract.details).map((line, n) => {
      // Plans ask for 4%, 5% or 6% of the contract's quantity in turn; a line of 1000 gives 40 in
      // the first plan.
      const number = partOf(line.number, 0.04 + (i % 3) / 100)
      const amount = money(number.times(decimal(line.price)))
      return { ...article(line), number: number.toString(), amount, inDate: daysAfter(dayOf(plan), 10 + 3 * n) }
    })
    return { ...ofProject(contract), details }
  })

  sample('/material/PmMaterialSporadic', {
    values: {
      remark: ['扎丝、垫块', '切割片、焊条', '养护用土工布', '', '止水螺杆'],
      inStockMoney: ['3860.00', '1245.50', '7420.00', '680.00', '12600.00'],
    },
  })
  refine('/material/PmMaterialSporadic', (purchase, i) => {
    const contract = nthFor(purchase, contractsOf(context, material), i)
    // The purchase keeps its sampled sum; only the tax is worked out, at the rate of the contract.
    return { ...ofContract(contract), amountTax: money(taxIn(decimal(purchase.inStockMoney), contract.rateTax)) }
  })

  for (const family of [material, concrete]) {
    const { orders: base, ordered } = family
    // Material and leased goods share one register of orders, so purchase orders have two users
    // and concrete plans one.
    const users = families.filter(({ orders }) => orders === base)

    // Beside the running orders stand small ones in every state; the completed ones have been closed since.
    refine(base, (row, i) => {
      // The number starts at 101 to stand apart from the running orders, which count from 1.
      const made = order(
        family,
        nthFor(row, contractsOf(context, family), i),
        `order ${row.id}`,
        dayOf(row),
        0.01,
        101 + i,
      )
      // '0' marks an order as stopped, '1' as still open.
      const isStop = isCompleted(row) ? '0' : '1'
      // Concrete is stopped line by line, other goods by their order
      return {
        ...made,
        isStop,
        details: made.details.map((line) => (family === concrete ? { ...line, isStop } : line)),
      }
    })
    afterwards(base, (orders) => {
      // Contracts of all users are taken, so that leased goods get their running orders in the
      // purchase register too.
      const contracts = users.flatMap((user) => contractsOf(context, user))
      for (const [c, contract] of contracts.entries()) {
        for (const [o, [age, share]] of running.entries()) {
          // With `o` at 0 this is the name behind `firstOrderOf`. If one changes without the
          // other, the receipts no longer find their order.
          const name = `order ${text(contract.id)} ${o}`
          // Counts on through all contracts: the second order of the third contract gets number 8.
          const made = order(family, contract, name, day(-age), share, c * running.length + o + 1)
          // Must happen before the order is added, and needs a contract with at least one line.
          // The delivery notes split this quantity in two.
          if (o === DELIVERED) made.details[0].addDeliveryNumber = made.details[0][ordered]
          const time = `${made.billDate} 09:20:00`
          // The order's own fields replace those of the contract, and the id comes last because
          // the contract brings one too.
          orders.add({ ...contract, ...made, id: idOf(name), createTime: time, updateTime: time })
        }
      }
    })

    route(`GET ${base}/getOrderNum`, ({ query: { id, contractId, materialId } }) => {
      const contract = contractsOf(context, family).filter((one) => one.id === text(contractId))
      const agreed = linesOf(contract).find((line) => line.materialId === text(materialId))
      // The order being edited is left out, or its own quantity would count against it. Of 100
      // agreed and 53 ordered elsewhere, 47 remain; if more is ordered than agreed, the answer is
      // 0. A material that the contract lacks gets no limit at all.
      const others = booked(context, base, ordered, { contractId, materialId }, id)
      return { allowOrderMaxNum: agreed && notBelowZero(decimal(agreed.number).minus(others)) }
    })
    route(`GET ${base}/inStockList`, ({ query }) => selectRows(table(base).rows, query))
    route(`GET ${base}/detail/list`, ({ query: { mainId, smartVal } }) => {
      const found = table(base).get(text(mainId))
      // The contract type tells which receipts to count, since purchase orders serve both bought
      // and leased goods. An unknown type falls back to the register's own family.
      const { receipts, received } = users.find(({ kind }) => kind === found?.contractTypeId) ?? family
      return selectRows(rowsOf(found?.details), { smartNames: ['material', 'spec', 'aspect'], smartVal }).map(
        (line) => ({
          ...line,
          completeNumber: booked(context, receipts, received, { orderDetailId: line.id }).toString(),
        }),
      )
    })
  }
}
