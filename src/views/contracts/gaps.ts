import type { Bill, Fields } from '@/bill/define'
import { fillable } from '@/bill/kinds'

/** Names stand for records, and these forms pick none. */
const TYPED = new Set(['amount', 'rate', 'code', 'options', 'date'])

/** What the server works out or takes from the contract is not typed, unless it is required and came empty. */
export function withGaps<F extends Fields, P>(bill: Bill<F, P>): Bill<F, P> {
  const opened = Object.entries(bill.objOpt).flatMap(([key, field]) =>
    typeof field !== 'string' && field.fixed && TYPED.has(field.kind.is) ? [[key, fillable(field)]] : [],
  )
  return { ...bill, objOpt: { ...bill.objOpt, ...Object.fromEntries(opened) } }
}
