import dayjs from 'dayjs'
import type { Context } from '../../core/context'
import { text, type Row } from '../../core/http'
import { idOf } from '../../core/store'
import { projectOf } from '../../services/masterData/index'

export const photo = idOf('file 施工现场照片.png')

/** A table of cases as a recipe's values: the keys, then one case a line, its cells parted by "|". */
export function stories(keys: string, cases: string): Record<string, string[]> {
  const rows = cases
    .trim()
    .split('\n')
    .map((line) => line.trim().split('|'))
  return Object.fromEntries(keys.split(' ').map((key, i) => [key, rows.map((row) => row[i])]))
}

/** The entry of a subcontractor who works on the record's project; where nobody does, one of another site. */
export function entryOf({ table }: Context, { projectId }: Row, i: number): Row {
  const all = table('/pmba/pmbasubcontractorinto').rows.filter(
    ({ state, billStateId }) => state === '1' && billStateId === '4',
  )
  const onSite = all.filter((entry) => entry.projectId === projectId)
  const entries = onSite.length ? onSite : all
  return entries[i % entries.length]
}

/** The week of its project in which the record was written. */
export const weekOf = (context: Context, record: Row): string =>
  String(Math.max(1, dayjs(text(record.createTime)).diff(text(projectOf(context.table, record).startDate), 'week') + 1))
