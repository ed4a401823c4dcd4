import { today } from '@/util/date'
import type { AnyForm, At } from '../define'
import type { Rec } from './draft'

/** The dates that a record lacks become today's. */
export function fillDates({ dated = true }: AnyForm, record: Rec, at: At): void {
  const given = typeof dated === 'function' ? dated(record, at) : dated
  const keys: string[] = given === true ? ['billDate'] : given || []
  // A `billDate` of null is as the server wants it, once it has come that far
  for (const key of keys) if (key === 'billDate' ? record[key] === '' : !record[key]) record[key] = today()
}
