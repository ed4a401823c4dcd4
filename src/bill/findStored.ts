/** Finds a new document again whose save got no answer. */
import { entityClient } from '@/api/client'
import { getUserId } from '@/store/who'
import { validatenull } from '@/util/validate'
import { columnsIn, keysWith, type Column } from './columns'
import type { Query } from './define'
import type { Draft, Rec } from './draft'
import { isFigure } from './useTexts'

const NEWEST = 10

/** Whoever has entered the same thing twice means two documents: one that a form has held is never taken. */
export const heldIds = new Set<string>()

const textIn = (record: Query, key: string): string => String(record[key] ?? '')

function isSame({ key, kind, fixed }: Column, sent: Query, stored: Query): boolean {
  if (sent[key] === undefined || key === 'createTime' || kind.is === 'within') return true
  if (kind.is === 'lines') {
    const [ours, theirs] = [sent, stored].map((record) => (record[key] ?? []) as Query[])
    const cells = columnsIn(kind)
    return ours.length === theirs.length && ours.every((line) => theirs.some((one) => sameContent(cells, line, one)))
  }
  // The server numbers a document, and fills in what nobody can type
  const unfilled = validatenull(sent[key]) && (fixed || kind.is === 'hidden' || /^(bill|inStock)Code$/.test(key))
  if (unfilled || typeof sent[key] === 'object') return true
  const [ours, theirs] = [textIn(sent, key), textIn(stored, key)]
  if (isFigure(kind)) return Boolean(fixed) || Number(ours) === Number(theirs)
  if (ours && ['date', 'time', 'month', 'year'].includes(kind.is)) return theirs.startsWith(ours)
  return ours === theirs && keysWith(kind).every((name) => !sent[name] || textIn(sent, name) === textIn(stored, name))
}

const sameContent = (columns: Column[], sent: Query, stored: Query): boolean =>
  columns.every((column) => isSame(column, sent, stored))

/** The one among the user's newest documents that holds what one of the tries has sent, and that try. */
export async function findStored({ bill, columns }: Draft, tries: Rec[], read: (id: string) => Promise<Query>) {
  const createUserId = getUserId()
  const query = { current: 1, size: NEWEST, orderBy: ['createTime:desc'], createUserId }
  const { records } = await entityClient<Rec>(bill.api).fetchList(query)
  const state: Column = { key: bill.state ?? 'billStateId', label: '', kind: { is: 'hidden' } }
  const all = [state, ...columns]
  for (const row of records) {
    if (heldIds.has(String(row.id)) || String(row.createUserId ?? createUserId) !== createUserId) continue
    // A row of a list may lack lines and long texts
    const listed = all.filter(({ key }) => !validatenull(row[key]))
    if (!tries.some((sent) => sameContent(listed, sent, row))) continue
    const stored = (await read(String(row.id))) as Rec
    const sent = tries.findLast((one) => sameContent(all, one, stored))
    if (sent) return { stored, sent }
  }
  return undefined
}
