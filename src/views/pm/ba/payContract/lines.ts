/** The lines of a contract: labour, materials or leased things, and what each of them must hold. */
import type { Field, Format, Rule } from '@/bill/define'
import { amount, hidden, lines, number, price } from '@/bill/kinds'
import { WITH_TAX, WITHOUT_TAX } from '@/views/contracts/codes'
import { switches, type Line, type PmBaPayContract } from './terms'

/** How a page shows the figures of its lines. A quantity without a format stands as it came. */
export interface Figures {
  quantity?: Format
  prices: Format
  amounts: Format
  /** each line says why it was changed */
  reasons?: true
}

const quantity = (label: string, format?: Format) => (format ? number(label, format) : label)
const notes = ({ reasons }: Pick<Figures, 'reasons'>) => ({
  ...(reasons && { changeReason: '变更原因' }),
  remark: '备注',
})
const goods = { material: '物资名称', spec: '规格', unit: '计量单位', aspect: '材料特征', materialId: hidden }

export const workLines = (figures: Figures): Field<Line[]> =>
  lines('施工作业', {
    work: '施工作业名称',
    unit: '单位',
    aspect: '作业特征',
    number: quantity('工程量', figures.quantity),
    price: price('含税单价', figures.prices),
    amount: amount('含税金额', figures.amounts),
    priceNotTax: price('不含税单价', figures.prices),
    amountNotTax: amount('不含税金额', figures.amounts),
    ...notes(figures),
    workId: hidden,
  })
export const materialLines = (figures: Figures): Field<Line[]> =>
  lines('采购物资', {
    ...goods,
    number: quantity('工程量', figures.quantity),
    price: price('含税单价', figures.prices),
    priceNotTax: price('不含税单价', figures.prices),
    tax: amount('税额', figures.amounts),
    amount: amount('含税金额', figures.amounts),
    amountNotTax: amount('不含税金额', figures.amounts),
    ...notes(figures),
  })
export const leaseLines = (figures: Omit<Figures, 'amounts'>): Field<Line[]> =>
  lines('租赁物资', {
    ...goods,
    number: quantity('预计数量', figures.quantity),
    price: price('租赁单价', figures.prices),
    ...notes(figures),
  })

const [PRICED, WITHOUT_QUANTITY] = ['1', '2']

function showLabel(contract: PmBaPayContract): string {
  const key = contract.contractTypeId && Object.keys(switches)[Number(contract.contractTypeId)]
  return key ? String(contract[key as keyof typeof switches]) : '-1'
}
export const isPriced = (contract: PmBaPayContract): boolean => showLabel(contract) === PRICED

export type LineRule = Rule<[line: Line, contract: PmBaPayContract]>

export const whenPriced = (valuation: string): LineRule => ({
  required: (_, contract) => isPriced(contract) && contract.valuationTypeId === valuation,
})
export const hasQuantity = (_: Line, contract: PmBaPayContract): boolean => showLabel(contract) !== WITHOUT_QUANTITY

/** The same item may stand in several lines as long as each names a feature of its own. */
export const ownFeature = (item: 'workId' | 'materialId'): LineRule => ({
  valid: (line, { details }) =>
    details.find((other) => other[item] === line[item] && other.aspect === line.aspect) === line ||
    '与前面一行的名称、特征重复',
})

const rents: Record<string, string> = { [WITHOUT_TAX]: '租赁不含税单价', [WITH_TAX]: '租赁含税单价' }
export const priceLable = (_: Line, { valuationTypeId }: PmBaPayContract): string =>
  rents[valuationTypeId] ?? '租赁单价'
