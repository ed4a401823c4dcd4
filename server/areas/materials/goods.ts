import { Big } from 'big.js'
import { decimal, sum } from '../../core/amounts'
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { pick, rowsOf, text, type Row } from '../../core/http'
import { idOf } from '../../core/store'

type Tables = Pick<Context, 'table'>

export const purchaseOrders = '/material/PmMaterialProcurement'
export const concretePlans = '/material/PmMiConcretePlan'

/** Goods that are ordered under contracts and then received, with the names that each family has for them. */
export const material = {
  receipts: '/material/PmMiMrInStock',
  orders: purchaseOrders,
  received: 'number',
  ordered: 'number',
  kind: '2',
}
export const concrete = {
  receipts: '/material/PmMiConcreteReceiving',
  orders: concretePlans,
  received: 'inStockNumber',
  ordered: 'orderNumber',
  kind: '2',
}
export const leased = { ...material, receipts: '/material/PmMiLmInStock', received: 'rentNumber', kind: '5' }
export const families = [material, concrete, leased]
export type Family = typeof material

export const contractsOf = ({ table }: Tables, family: Family): Row[] =>
  table(family === leased ? '/pmba/PmBaRentcontractFinal' : '/pmba/PmBaMacontractFinal').rows.filter(
    ({ contractTypeId, details }) =>
      contractTypeId === family.kind &&
      rowsOf(details).some((line) => text(line.material).includes('预拌混凝土')) === (family === concrete),
  )

/** The nth of the rows of a sample's own project, or of all where it has none. */
export function nthFor(sample: Row, rows: Row[], i: number): Row {
  const own = rows.filter(({ projectId }) => projectId === sample.projectId)
  return own.length ? own[i % own.length] : rows[i % rows.length]
}

const projectKeys = ['projectId', 'projectName', 'projectCode', 'parentProjectId', 'itemDate']
const contractKeys = (
  'contractId contractCode contractName contractTypeId contractNatureId valuationTypeId signCompany supplier ' +
  'supplierId supplierManager supplierManagerPhone billTypeId rateTax'
).split(' ')

export const ofProject = (row: Row): Row => pick(row, projectKeys)
/** What a document repeats of its contract. */
export const ofContract = (row: Row): Row => pick(row, [...projectKeys, ...contractKeys])
/** What a line repeats of its goods. */
export const article = (line: Row): Row => pick(line, ['materialId', 'material', 'spec', 'unit', 'aspect'])

/** The contract's first and largest order, from which the samples are received. */
export const firstOrderOf = (contract: Row): string => idOf(`order ${text(contract.id)} 0`)

export const partOf = (whole: unknown, share: number, places = 0): Big =>
  decimal(whole).times(share).round(places, Big.roundUp)
/** Only what is weighed or poured comes in fractions. */
export const placesOf = ({ unit }: Row): number => (unit === '吨' ? 3 : unit === '立方米' ? 1 : 0)
export const notBelowZero = (rest: Big): string => (rest.lt(0) ? '0' : rest.toString())
/** What the lines come to. */
export const worth = (lines: Row[], quantity: string, price: string): Big =>
  lines.reduce((total, line) => total.plus(decimal(line[quantity]).times(decimal(line[price]))), new Big(0))

export const completed = ({ table }: Tables, base: string): Row[] => table(base).rows.filter(isCompleted)
export const linesOf = (rows: Row[]): Row[] => rows.flatMap(({ details }) => rowsOf(details))

/** What the other documents of a kind hold on lines with these keys; drafts and what was stopped do not count. */
export const booked = ({ table }: Tables, base: string, quantity: string, keys: Row, except?: unknown): Big =>
  sum(
    linesOf(
      table(base).rows.filter(({ id, billStateId }) => id !== text(except) && !['0', '3'].includes(text(billStateId))),
    ).filter((line) => Object.entries(keys).every(([key, value]) => line[key] === text(value))),
    quantity,
  )

/** How much of an order line may still be received, the receipt `except` aside. */
export function stillOpen(context: Tables, family: Family, orderDetailId: unknown, except: unknown): string {
  const line = linesOf(context.table(family.orders).rows).find(({ id }) => id === text(orderDetailId))
  const taken = booked(context, family.receipts, family.received, { orderDetailId }, except)
  return notBelowZero(decimal(line?.[family.ordered]).minus(taken))
}
