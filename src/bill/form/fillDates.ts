import { today } from '@/util/date'
import type { AnyForm } from '../define'
import type { Draft, Rec } from './draft'
import type { BillRights } from './useBillRights'

/**
 * The dates that the record lacks become today's, for its author alone: at once, or `onItsWay` to the server where the
 * definition says `datedLate`.
 */
export function fillDates(
  { bill, columns }: Pick<Draft, 'bill' | 'columns'>,
  { at, dates }: Pick<BillRights, 'at' | 'dates'>,
  record: Rec,
  onItsWay = false,
): void {
  const { dated = true, datedLate }: AnyForm = bill.form ?? {}
  if (!dates.value || Boolean(datedLate) !== onItsWay) return
  const given = typeof dated === 'function' ? dated(record, at()) : dated
  const keys: string[] = given === true ? ['billDate'] : given || []
  const isNamed = given !== true || columns.some(({ key }) => key === 'billDate')
  for (const key of keys) {
    const value = record[key]
    // A `billDate` of null is as the server wants it, once it has come that far; what no definition names may not exist
    if (key === 'billDate' ? value === '' || (value === undefined && isNamed) : !value) record[key] = today()
  }
}
