/** Tells whether a stored document is the one that was sent. */
import { validatenull } from '@/util/validate'
import { columnsIn, keysWith, type Column } from '../columns'
import type { Query } from '../define'
import type { Draft } from './draft'
import { isFigure } from '../useTexts'

/**
 * Null, undefined and a missing key all read as '', so a field sent empty matches one stored as
 * null.
 */
const textIn = (record: Query, key: string): string => String(record[key] ?? '')

function isSame({ key, kind, fixed }: Column, sent: Query, stored: Query): boolean {
  // A key left undefined in what was sent makes no claim about the stored value, so it cannot
  // differ.
  if (sent[key] === undefined || key === 'createTime' || kind.is === 'within') return true
  if (kind.is === 'lines') {
    const [ours, theirs] = [sent, stored].map((record) => (record[key] ?? []) as Query[])
    const cells = columnsIn(kind)
    // Order does not count: with equal lengths, each sent line needs some stored line that agrees
    // in all its cells.
    return ours.length === theirs.length && ours.every((line) => theirs.some((one) => sameContent(cells, line, one)))
  }
  // The server numbers a document, and fills in what nobody can type
  const unfilled = validatenull(sent[key]) && (fixed || kind.is === 'hidden' || /^(bill|inStock)Code$/.test(key))
  if (unfilled || typeof sent[key] === 'object') return true
  const [ours, theirs] = [textIn(sent, key), textIn(stored, key)]
  // Figures may differ as text and still be equal: '5' sent and '5.00' stored both give 5.
  if (isFigure(kind)) return Boolean(fixed) || ours === theirs || Number(ours) === Number(theirs)
  // A stored value may be longer than the sent one: '2024-05-01' matches '2024-05-01 00:00:00'. An
  // empty date goes on to the plain comparison, as '' would be the start of anything.
  if (ours && ['date', 'time', 'month', 'year'].includes(kind.is)) return theirs.startsWith(ours)
  return ours === theirs && keysWith(kind).every((name) => !sent[name] || textIn(sent, name) === textIn(stored, name))
}

const sameContent = (columns: Column[], sent: Query, stored: Query): boolean =>
  columns.every((column) => isSame(column, sent, stored))

export function differing({ bill, columns, taken }: Draft, sent: Query, stored: Query): string[] {
  const came = JSON.parse(taken.value) as Query
  // Completing a document may move on the state of what it is about
  const isLeft = ({ key, kind, fixed }: Column) =>
    fixed && kind.is === 'code' && textIn(sent, key) === textIn(came, key)
  // The state is compared even if the form has no column for it. As a hidden kind it passes when
  // sent empty.
  const state: Column = { key: bill.state ?? 'billStateId', label: '', kind: { is: 'hidden' } }
  return [state, ...columns].filter((column) => !isLeft(column) && !isSame(column, sent, stored)).map(({ key }) => key)
}
