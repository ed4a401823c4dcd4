import type { AnyForm, At } from '../define'
import type { Rec } from './draft'

/** The dates of a record that are still to be today's. */
export function datesIn(form: AnyForm, record: Rec, at: At): string[] {
  const dated = typeof form.dated === 'function' ? form.dated(record, at) : (form.dated ?? true)
  const keys: string[] = dated === true ? ['billDate'] : dated || []
  // A `billDate` of null is as the server wants it, once it has come that far
  return keys.filter((key) => record[key] === '' || (!record[key] && key !== 'billDate'))
}
