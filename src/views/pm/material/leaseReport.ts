/** Reports on leased material: it lies unused for a while, was lost, or goes back to the station. */
import { defineBill, type AnyBill, type Fields } from '@/bill/define'
import { date, hidden, lines, shown } from '@/bill/kinds'
import { capped, capShown } from './caps'
import { article, byContract, count, remark, sentOn } from './common'

interface Report {
  entity: string
  /** the label of its date */
  dated: string
  /** the first and the last day, by which its list then knows it */
  period?: Fields
  quantity: string
  /** what its quantities are called after */
  verb: string
  tooMuch: string
}

export function leaseReport({ entity, dated, period, quantity, verb, tooMuch }: Report): AnyBill {
  const days = Object.keys(period ?? {})
  const objOpt: Fields = {
    billDate: date(dated),
    projectName: shown('项目名称'),
    contractName: shown('合同名称'),
    contractCode: shown('合同编号'),
    supplier: shown('租赁站'),
    handler: '经手人',
    ...period,
    remark,
    details: lines(`${verb}明细`, {
      ...article,
      usableNumber: hidden,
      usable: capShown(`可${verb}数量`, 'usableNumber'),
      [quantity]: count(`本次${verb}数量`),
    }),
  }
  return defineBill({
    api: `/material/${entity}`,
    objOpt,
    list: period
      ? { ...byContract, smartNames: ['projectName', ...days, 'contractName', 'createUser'], tags: days }
      : byContract,
    form: {
      ...sentOn,
      required: ['details', 'projectName', 'handler', 'contractName', ...days],
      periods: period && [['startDate', 'endDate']],
      lines: { details: capped(quantity, { usableNumber: tooMuch }) },
    },
  })
}
