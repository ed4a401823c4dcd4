/*
 * Derives receipts from the orders of purchase contracts, and reversals from completed receipts,
 * and answers how much may still be received or reversed. One pair of functions serves both
 * material and concrete; the family passed in supplies the paths and the names of the quantity
 * fields. A reversal line keeps the id of its receipt line, and the limits and running totals are
 * added up over that id. It also carries a stock id, by which stock.ts subtracts material
 * reversals from the store.
 */
import { decimal, money, sum, taxIn } from '../../core/amounts'
import type { Context } from '../../core/context'
import { dayOf } from '../../core/documents'
import { pick, rowsOf, text } from '../../core/http'
import { idOf } from '../../core/store'
import {
  article,
  booked,
  completed,
  concrete,
  contractsOf,
  firstOrderOf,
  linesOf,
  material,
  notBelowZero,
  nthFor,
  ofContract,
  partOf,
  placesOf,
  stillOpen,
  worth,
  type Family,
} from './goods'
import { inStock, stockIdOf } from './stock'

const reasons = ['复磅数量与送货单不符，冲回差额', '入库数量录入有误', '复检不合格，已退回供方']

/** Receipts under purchase contracts, and their reversals. */
export function installReceipts(context: Context): void {
  for (const family of [material, concrete]) receive(context, family)
  reverse(context, material, '/material/PmMiMrInStockHc', 'hcDesc')
  reverse(context, concrete, '/material/PmMiConcreteInStockHc', 'hcReason')
}

function receive(context: Context, family: Family): void {
  const { route, table, refine } = context
  const { receipts, orders, received, ordered } = family

  route(`GET ${receipts}/getMaxInStockNum`, ({ query: { orderDetailId, id } }) => ({
    allowInStockMaxNum: stillOpen(context, family, orderDetailId, id),
  }))

  // Each takes a share of the first order of its contract; together they leave something open.
  refine(receipts, (receipt, i) => {
    const contract = nthFor(receipt, contractsOf(context, family), i)
    const order = table(orders).get(firstOrderOf(contract))
    const factor = decimal(contract.rateTax).div(100).plus(1)
    // Tells which side of the tax the order price is on. At a rate of 13 a price of 100 becomes
    // 113.00 with tax when this holds; otherwise 100 already includes tax and the net price is
    // 88.50.
    const net = contract.valuationTypeId === '0'
    const details = rowsOf(order?.details).map((line, n) => {
      const price = decimal(line.price)
      const priceTax = net ? price.times(factor).round(2) : price
      const priceNotTax = net ? price : price.div(factor).round(2)
      // The share runs from 3 to 6 percent as i goes through 0 to 3, then starts over.
      const number = partOf(line[ordered], 0.03 + (i % 4) / 100)
      // The order line is spread first so that the new id replaces its own, which lives on as
      // orderDetailId.
      return {
        ...line,
        id: idOf(`received ${receipt.id} ${n}`),
        orderCode: order?.orderCode,
        orderId: line.id,
        orderDetailId: line.id,
        [received]: number.toString(),
        priceTax: priceTax.toFixed(2),
        priceNotTax: priceNotTax.toFixed(2),
        amountTax: money(number.times(priceTax)),
        amountNotTax: money(number.times(priceNotTax)),
      }
    })
    const total = sum(details, 'amountTax')
    // On a line amountTax is the value with tax, but here it is what taxIn works out from the
    // total at the contract's rate.
    return {
      ...ofContract(contract),
      contractMoney: contract.money,
      supplierCode: contract.creditCode,
      inStockCode: receipt.billCode,
      billCode: undefined,
      inStockDate: dayOf(receipt),
      isRevisePrice: '1',
      ognId: receipt.createOgnId,
      ognName: receipt.createOgn,
      inStockMoney: money(total),
      amountTax: money(taxIn(total, contract.rateTax)),
      details,
    }
  })
}

function reverse(context: Context, family: Family, base: string, note: string): void {
  const { route, table, refine, sample, afterwards } = context
  const { receipts, received } = family

  sample(base, { values: { [note]: reasons } })
  refine(base, (reversal, i) => {
    const all = completed(context, receipts)
    const earlier = all.filter((receipt) => dayOf(receipt) <= dayOf(reversal))
    // Prefers receipts dated no later than the reversal; if there are none, it falls back to the
    // last completed one, and the billDate below is then moved up to that receipt's day.
    const receipt = nthFor(reversal, earlier.length ? earlier : all.slice(-1), i)
    const details = rowsOf(receipt.details).map((line) => ({
      ...article(line),
      ...pick(line, ['priceTax', 'priceNotTax']),
      ...pick(receipt, ['inStockCode', 'inStockDate']),
      inStockDetailId: line.id,
      stockId: stockIdOf(receipt.projectId, line.materialId),
      inStockNumber: line[received],
      currHcNumber: partOf(line[received], 0.012, placesOf(line)).toString(),
      remark: '',
    }))
    const total = worth(details, 'currHcNumber', 'priceTax')
    return {
      ...ofContract(receipt),
      billDate: [dayOf(reversal), dayOf(receipt)].sort()[1],
      hcAmount: money(total),
      amountTax: money(taxIn(total, receipt.rateTax)),
      details,
    }
  })
  afterwards(base, ({ rows }) => {
    for (const { id, details } of rows) {
      for (const line of rowsOf(details)) {
        // Passing the id leaves this reversal out of the sum, so its own quantity counts once: 5
        // reversed elsewhere and 2 here give 7.
        const others = booked(context, base, 'currHcNumber', pick(line, ['inStockDetailId']), id)
        line.totalHcNumber = others.plus(decimal(line.currHcNumber)).toString()
      }
    }
  })

  route(`GET ${base}/getMaxInStockHcNum`, ({ query: { inStockDetailId, projectId, id } }) => {
    const line = linesOf(table(receipts).rows).find((one) => one.id === text(inStockDetailId))
    // With 40 received and 3 reversed by other documents, 37 remain. The stock figure is added for
    // material alone, because stocks are built from material receipts only.
    const others = booked(context, base, 'currHcNumber', { inStockDetailId }, id)
    return {
      allowInStockHcMaxNum: notBelowZero(decimal(line?.[received]).minus(others)),
      ...(family === material && { stockNum: inStock(context, stockIdOf(projectId, line?.materialId), id) }),
    }
  })
}
