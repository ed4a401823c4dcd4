import { columnsOf, isBlock } from '@/bill/columns'
import { applies, type AnyForm, type Bill, type Fields } from '@/bill/define'
import { fillable } from '@/bill/kinds'
import { isCreator, isDraft } from '@/bill/rules'

/** The document arrives finished: its creator fills in only what is required, came empty and is not `fixed`. */
export function onlyGaps<F extends Fields, P>(bill: Bill<F, P>): Bill<F, P> {
  const { required = [], rules = {} }: AnyForm = bill.form ?? {}
  const open = columnsOf(bill.objOpt).filter((column) => !column.fixed && !isBlock(column))
  return {
    ...bill,
    objOpt: { ...bill.objOpt, ...Object.fromEntries(open.map(({ key, ...field }) => [key, fillable(field)])) },
    form: {
      ...bill.form,
      editable: (record, at) =>
        isCreator(record, at) &&
        isDraft(record) &&
        [...at.gaps].some((key) => applies(rules[key]?.required, required.includes(key), record, at)),
    },
  }
}
