import { columnOf, columnsOf, keysWith, requiredAt } from '../../../src/bill/columns'
import type { Fields } from '../../../src/bill/define'
import { isRecord, rowsOf, text, type Row } from '../../core/http'
import type { Table } from '../../core/store'
import type { Demands } from './values'

/** What no record is without: its name, its state, who made it. */
const essential =
  /^(id|version|billCode|name|title|project(Name|Abbreviation)|contractName|task(Id|Name)|create\w+)$|[sS]tate(Id)?$/

/** The least that a server may answer for a record: null for all that is optional, amounts and post ids as numbers. */
export function thin(row: Row, fields: Fields, { required = [], rules = {}, lines = {} }: Demands = {}): Row {
  const columns = columnsOf(fields)
  // One amount stays in any case, so that a number is seen
  const amount = columns.find(({ kind }) => kind.is === 'amount')?.key
  const stays = (key: string) =>
    essential.test(key) ||
    key === amount ||
    required.includes(key) ||
    columns.some((column) => column.key === key && requiredAt(column, required, columns).length) ||
    rules[key]?.required === true
  const keysOf = (some: typeof columns) => some.flatMap(({ key, kind }) => [key, ...keysWith(kind)])
  const kept = new Set(keysOf(columns.filter(({ key }) => stays(key))))
  const optional = new Set(['attachment', 'remark', ...keysOf(columns)])

  function answer(key: string, value: unknown): unknown {
    if (/psmId$/i.test(key) && /^\d{1,15}$/.test(text(value))) return Number(value)
    const { kind } = columnOf(fields, key)
    if (kind.is === 'within' && isRecord(value)) return thin(value, kind.fields)
    if (!stays(key) && !kept.has(key) && (optional.has(key) || Array.isArray(value))) return null
    if (kind.is === 'lines') return rowsOf(value).map((line) => thin(line, kind.columns, lines[key]))
    return 'format' in kind && text(value) ? Number(value) : value
  }
  return Object.fromEntries(Object.entries(row).map(([key, value]) => [key, answer(key, value)]))
}

export type Sparse = ReturnType<typeof createSparse>

/** Sparse samples are whole in their tables, where other samples build on them, and thinned out in every answer. */
export function createSparse() {
  const marked = new Map<unknown, (row: Row) => Row>()

  function thinned(data: unknown): unknown {
    if (Array.isArray(data)) return data.map(thinned)
    if (!isRecord(data)) return data
    if (Array.isArray(data.records)) return { ...data, records: thinned(data.records) }
    return marked.get(data.id)?.(data) ?? data
  }

  return {
    thinned,
    /** Holds until somebody stores the record anew. */
    mark(table: Table, id: string, fields: Fields, demands?: Demands): void {
      const stored = table.get(id)
      marked.set(id, (row) => (table.get(id) === stored ? thin(row, fields, demands) : row))
    },
  }
}
