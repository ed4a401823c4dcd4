/*
 * Fills the receipts of leased material, the reports of stoppage, loss and return, and the
 * receipts of leased equipment. Receipts take up a contract's first order; the reports then count
 * what those receipts brought on site and claim a share of it. That makes the orders a
 * precondition for the receipts, and the receipts one for the reports.
 */
import { decimal } from '../../core/amounts'
import type { Context } from '../../core/context'
import { dayOf } from '../../core/documents'
import { record, rowsOf, text } from '../../core/http'
import { daysAfter, idOf } from '../../core/store'
import { article, booked, contractsOf, firstOrderOf, leased, nthFor, ofContract, partOf, stillOpen } from './goods'

/** The reports on leased material: their quantity, and their share of what is on site. */
const reports: [entity: string, quantity: string, share: number, remarks: string[]][] = [
  ['PmMiLmStopReport', 'stopNumber', 0.4, ['春节停工', '连续降雨，外架作业暂停', '等待设计变更']],
  ['PmMiLmLoseReport', 'loseNumber', 0.002, ['月度盘点短缺', '拆架时损坏，无法修复', '']],
  ['PmMiLmReturnRent', 'returnNumber', 0.04, ['地下室支撑架已拆除', '裙房外架已拆除', '']],
]
const EQUIPMENT_LEASE = '4'

/** Leased material and equipment. */
export function installLeasing(context: Context): void {
  const { route, table, refine, sample } = context

  refine(leased.receipts, (receipt, i) => {
    const contract = nthFor(receipt, contractsOf(context, leased), i)
    // Found by its derived id, which must match the name that the orders give their first running
    // order.
    const order = table(leased.orders).get(firstOrderOf(contract))
    // Each line copies its order line, including contract and material, by which the reports count
    // it later. It receives 3% to 6% of the ordered quantity, rounded up, so the four steps of `i`
    // differ.
    const details = rowsOf(order?.details).map((line, n) => ({
      ...line,
      id: idOf(`received ${receipt.id} ${n}`),
      orderCode: order?.orderCode,
      orderDetailId: line.id,
      rentDate: dayOf(receipt),
      rentNumber: partOf(line.number, 0.03 + (i % 4) / 100).toString(),
    }))
    return { ...ofContract(contract), isRevisePrice: '1', details }
  })
  // Lines without an order line have no limit and are left out. The receipt in `mainId` does not
  // count against itself.
  route(`POST ${leased.receipts}/getMaxInStockNum`, ({ body }) =>
    rowsOf(record(body).details)
      .filter(({ orderDetailId }) => orderDetailId)
      .map(({ orderDetailId }) => ({
        orderDetailId,
        allowMaxNum: stillOpen(context, leased, orderDetailId, record(body).mainId),
      })),
  )

  for (const [entity, quantity, share, remark] of reports) {
    sample(`/material/${entity}`, { values: { remark } })
    refine(`/material/${entity}`, (report, i) => {
      const contract = nthFor(report, contractsOf(context, leased), i)
      const details = rowsOf(contract.details).map((line) => {
        const keys = { contractId: contract.id, materialId: line.materialId }
        const onSite = booked(context, leased.receipts, leased.received, keys)
        // Rounded up, so a small stock still shows a loss: 120 on site at a share of 0.002 gives
        // 0.24 and reports 1. Nothing on site reports 0.
        const reported = partOf(onSite.toString(), share * (1 + (i % 3) / 4))
        return { ...article(line), usableNumber: onSite.toString(), [quantity]: reported.toString() }
      })
      const billDate = dayOf(report)
      // Only reports that already have a `startDate` get a period; for the others the spread adds
      // nothing.
      const period = 'startDate' in report && { startDate: daysAfter(billDate, 1), endDate: daysAfter(billDate, 6 + i) }
      return { ...ofContract(contract), billDate, ...period, details }
    })
  }

  refine('/material/PmMiLeInStock', (receipt, i) => {
    const contracts = table('/pmba/PmBaRentcontractFinal').rows.filter((one) => one.contractTypeId === EQUIPMENT_LEASE)
    const contract = nthFor(receipt, contracts, i)
    // The device code comes from the receipt, so all its lines share it. The amount is 1.2 times
    // the price: 100 gives 120.00.
    const details = rowsOf(contract.details).map((line) => ({
      ...article(line),
      unit: '台',
      deviceCode: `TD-${text(receipt.billCode).slice(-3)}`,
      rentDate: dayOf(receipt),
      chargeUnit: '0',
      price: line.price,
      amount: decimal(line.price).times(1.2).toFixed(2),
      rentNumber: '1',
      remark: '',
    }))
    return { ...ofContract(contract), details }
  })
}
