import { Big } from 'big.js'
import { decimal, money, sum } from '../core/amounts'
import type { Context } from '../core/context'
import { list, pick, rowsOf, text, type Row } from '../core/http'
import { selectRows } from '../core/query'
import { day, idOf } from '../core/store'

const notes = '/supplier/SupplierDelivery'

/** Goods that are ordered under purchase contracts and then received, with the names that each family has for them. */
const families = [
  {
    receipts: '/material/PmMiMrInStock',
    orders: '/material/PmMaterialProcurement',
    received: 'number',
    ordered: 'number',
    code: 'CG',
    concrete: false,
  },
  {
    receipts: '/material/PmMiConcreteReceiving',
    orders: '/material/PmMiConcretePlan',
    received: 'inStockNumber',
    ordered: 'orderNumber',
    code: 'HNT',
    concrete: true,
  },
]

/** What a receipt repeats of its contract. */
const ofContract = (
  'projectId projectName projectCode parentProjectId itemDate contractCode contractName contractTypeId ' +
  'contractNatureId valuationTypeId signCompany supplier supplierId supplierManager supplierManagerPhone ' +
  'billTypeId rateTax'
).split(' ')

/** The orders of every contract: days ago, and the share of the contract's quantity. */
const orders: [age: number, share: number][] = [
  [96, 0.4],
  [21, 0.08],
  [5, 0.05],
]
/** Of the second order, the supplier has loaded the first line on two lorries. */
const DELIVERED = 1

export default function installMaterials({ route, table, seed, refine }: Context): void {
  const contracts = (concrete: boolean): Row[] =>
    table('/pmba/PmBaMacontractFinal').rows.filter(
      (contract) =>
        contract.contractTypeId === '2' &&
        rowsOf(contract.details).some(({ material }) => text(material).includes('预拌混凝土')) === concrete,
    )

  for (const { receipts, orders: base, received, ordered, code, concrete } of families) {
    seed(base, () =>
      contracts(concrete).flatMap((contract, c) =>
        orders.map(([age, share], o) => {
          const name = `order ${text(contract.id)} ${o}`
          const date = day(-age)
          const orderCode = `${code}${date.replaceAll('-', '')}${String(c * orders.length + o + 1).padStart(3, '0')}`
          const details = rowsOf(contract.details).map((line, i) => {
            const number = decimal(line.number).times(share).round(0, Big.roundUp)
            return {
              id: idOf(`${name} ${i}`),
              materialId: line.materialId,
              material: line.material,
              spec: line.spec,
              unit: line.unit,
              aspect: line.aspect,
              [ordered]: number.toString(),
              price: contract.valuationTypeId === '0' ? line.priceNotTax : line.price,
              contractId: contract.id,
              readjust: contract.valuationTypeId === '0' && i === 0 ? '0' : '1',
              isStop: '1',
              addDeliveryNumber: o === DELIVERED && i === 0 ? number.toString() : '0',
              remark: '',
            }
          })
          return {
            ...contract,
            id: idOf(name),
            contractId: contract.id,
            billCode: orderCode,
            orderCode,
            orderDate: date,
            billDate: date,
            createTime: `${date} 09:20:00`,
            updateTime: `${date} 09:20:00`,
            isStop: '1',
            details,
          }
        }),
      ),
    )

    /** What receipts hold of an order line; drafts and what was stopped do not count. */
    const taken = (lineId: string, except = ''): Big =>
      sum(
        table(receipts)
          .rows.filter(({ id, billStateId }) => id !== except && !['0', '3'].includes(text(billStateId)))
          .flatMap(({ details }) => rowsOf(details))
          .filter(({ orderDetailId }) => orderDetailId === lineId),
        received,
      )

    route(`GET ${base}/inStockList`, ({ query }) => selectRows(table(base).rows, query))
    route(`GET ${base}/detail/list`, ({ query: { mainId, smartVal } }) =>
      selectRows(rowsOf(table(base).get(text(mainId))?.details), {
        smartNames: ['material', 'spec', 'aspect'],
        smartVal,
      }).map((line) => ({ ...line, completeNumber: taken(text(line.id)).toString() })),
    )
    route(`GET ${receipts}/getMaxInStockNum`, ({ query: { orderDetailId, id } }) => {
      const line = table(base)
        .rows.flatMap(({ details }) => rowsOf(details))
        .find((one) => one.id === text(orderDetailId))
      const open = decimal(line?.[ordered]).minus(taken(text(orderDetailId), text(id)))
      return { allowInStockMaxNum: (open.lt(0) ? new Big(0) : open).toString() }
    })

    // Each takes a share of the first order of its contract; together they leave something open.
    refine(receipts, (receipt, i) => {
      const all = contracts(concrete)
      const own = all.filter(({ projectId }) => projectId === receipt.projectId)
      const contract = (own.length ? own : all)[i % (own.length || all.length)]
      const order = table(base).get(idOf(`order ${text(contract.id)} 0`))
      const rate = decimal(contract.rateTax).div(100)
      const net = contract.valuationTypeId === '0'
      const details = rowsOf(order?.details).map((line) => {
        const price = decimal(line.price)
        const priceTax = net ? price.times(rate.plus(1)).round(2) : price
        const priceNotTax = net ? price : price.div(rate.plus(1)).round(2)
        const number = decimal(line[ordered])
          .times(0.03 + (i % 4) / 100)
          .round(0, Big.roundUp)
        return {
          ...line,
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
      const date = text(receipt.createTime).slice(0, 10)
      return {
        ...pick(contract, ofContract),
        contractId: contract.id,
        contractMoney: contract.money,
        supplierCode: contract.creditCode,
        inStockCode: receipt.billCode,
        billCode: undefined,
        inStockDate: date,
        isRevisePrice: '1',
        ognId: receipt.createOgnId,
        ognName: receipt.createOgn,
        inStockMoney: money(total),
        amountTax: money(total.div(rate.plus(1)).times(rate)),
        details,
      }
    })
  }

  seed(notes, () =>
    families
      .flatMap((family) => table(family.orders).rows)
      .flatMap((order) => {
        const [line] = rowsOf(order.details)
        const loaded = decimal(line?.addDeliveryNumber)
        if (loaded.eq(0)) return []
        const half = loaded.div(2).round(0, Big.roundDown)
        return [half, loaded.minus(half)].map((number, i) => note(order, line, number, i))
      }),
  )

  function note(order: Row, line: Row, number: Big, i: number): Row {
    const net = order.valuationTypeId === '0'
    const factor = decimal(order.rateTax).div(100).plus(1)
    const price = decimal(line.price)
      .times(net ? factor : 1)
      .round(2)
    const priceNotTax = price.div(factor).round(2)
    const deliveryDate = day(-4 + i)
    return {
      id: idOf(`note ${text(order.id)} ${i}`),
      contractId: order.contractId,
      orderCode: `SH${deliveryDate.replaceAll('-', '')}${text(order.orderCode).slice(-3)}`,
      deliveryDate,
      amount: money(price.times(number)),
      createTime: `${deliveryDate} 07:40:00`,
      details: [
        {
          ...line,
          id: idOf(`note line ${text(order.id)} ${i}`),
          orderCode: order.orderCode,
          deliveryNumber: number.toString(),
          price: price.toFixed(2),
          priceNotTax: priceNotTax.toFixed(2),
        },
      ],
    }
  }

  const deliveredLines = () => table(notes).rows.flatMap((one) => rowsOf(one.details))
  const holds = (one: Row, ids: string[]) => rowsOf(one.details).some(({ id }) => ids.includes(text(id)))

  route(`POST ${notes}/getMainDeliveryByDetailIds`, ({ body }) => {
    const ids = list(body)
    return table(notes).rows.filter((one) => holds(one, ids))
  })
  /** Notes that no other receipt has used. */
  route(`GET ${notes}/getMainDeliveryList`, ({ query: { contractId, businessId } }) => {
    const used = families
      .flatMap(({ receipts }) => table(receipts).rows)
      .filter(({ id }) => id !== text(businessId))
      .flatMap(({ details }) => rowsOf(details).map(({ deliveryDetailId }) => text(deliveryDetailId)))
    return selectRows(table(notes).rows, { contractId, orderBy: 'createTime:desc' }).filter((one) => !holds(one, used))
  })
  route(`GET ${notes}/getDetailDeliveryList`, ({ query: { mainId, smartVal } }) =>
    selectRows(rowsOf(table(notes).get(text(mainId))?.details), {
      smartNames: ['material', 'spec', 'aspect'],
      smartVal,
    }),
  )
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
