/*
 * Filters, sorts and pages rows in memory from the parsed query of a list request. `selectRows`
 * gathers one test per condition from plain keys, `entityExt`, `customFilters` and the search
 * text, and keeps the rows that pass them all. Values are compared as text unless an operator or
 * the sort order reads them as numbers. `page` then cuts its part from that result, so its total
 * counts the filtered rows.
 */
import { isRecord, list, record, text, type QueryValue, type Row } from './http'

type Test = (value: string, wanted: string[]) => boolean

const same: Test = (value, wanted) => wanted.includes(value)
/**
 * A row without the column has the value '' here and so passes.
 */
const other: Test = (value, wanted) => !wanted.includes(value)
const contains: Test = (value, wanted) => wanted.some((part) => value.includes(part))

/** Compares a day with a time by the day. */
const atMost = (a: string, b: string) => Boolean(a && b) && a.slice(0, b.length) <= b.slice(0, a.length)

/** The operator codes that lists send in `filterTypes`; columns without a code are compared as they are. */
const operators: Record<string, Test> = {
  10: same,
  11: other,
  // A single amount serves as both ends, so "120.00" finds "120". The check for '' keeps empty
  // amounts from counting as 0.
  12: (value, [from, to = from]) => value !== '' && Number(value) >= Number(from) && Number(value) <= Number(to),
  13: (value, [to]) => atMost(value, to),
  15: (value, [from]) => atMost(from, value),
  // One day alone is a range of that day. `atMost` cuts both texts to the shorter length, so a
  // time on the last day still falls inside.
  20: (value, [from, to = from]) => atMost(from, value) && atMost(value, to),
  30: (value, wanted) => value.split(',').some((code) => wanted.includes(code)),
  31: other,
  40: contains,
  42: (value, wanted) => wanted.some((part) => value.startsWith(part)),
  43: other,
}

/**
 * These keys steer the query and are never compared as columns, even if a row has a field of that
 * name.
 */
const controls = new Set(
  'orderBy asc desc current size isNoPage smartNames smartVal filterTypes entityExt conditionFormat customFilters'.split(
    ' ',
  ),
)

/** The rows that a list query asks for, in its order. */
export function selectRows<T extends Row>(rows: T[], query: Record<string, QueryValue>): T[] {
  const codes = parseJson(text(query.filterTypes))
  const tests: ((row: Row) => boolean)[] = []
  const compare = (column: string, code: string, wanted: string[]) => {
    // A page may send keys that are no column; they filter nothing.
    if (!wanted.length || !rows.some((row) => column in row)) return
    // An absent or unknown code falls back to equality.
    const test = operators[code] ?? same
    tests.push((row) => test(plain(row[column]), wanted))
  }

  for (const [column, value] of Object.entries(query)) {
    if (!controls.has(column))
      compare(column, text(record(codes)[column]), list(Array.isArray(value) ? value : [value]))
  }
  for (const [column, values] of Object.entries(record(query.entityExt))) {
    const code = text(record(codes)[column])
    // Without a code, or with 10, values here match any code of a comma-joined field: "2" finds
    // "0,2".
    compare(column, code === '10' || !code ? '30' : code, list(values))
  }
  // `flat` accepts one filter as well as a list; unreadable text becomes `undefined` and is
  // skipped.
  for (const filter of [parseJson(text(query.customFilters))].flat()) {
    if (!isRecord(filter)) continue
    compare(text(filter.name), text(filter.filterType), list([filter.filterValue].flat()))
  }

  const words = text(query.smartVal).trim().toLowerCase()
  if (words) {
    const names = list(query.smartNames)
    const found = (value: unknown) => plain(value).toLowerCase().includes(words)
    tests.push((row) => (names.length ? names.some((name) => found(row[name])) : Object.values(row).some(found)))
  }

  const selected = rows.filter((row) => tests.every((test) => test(row)))
  // Earlier entries weigh more: `orderBy` comes first, then `asc`, then `desc`.
  const orders = [
    ...list(query.orderBy),
    ...list(query.asc).map((column) => `${column}:asc`),
    ...list(query.desc).map((column) => `${column}:desc`),
  ].map((order) => order.split(':'))
  if (!orders.length) return selected
  // `filter` has made a new array, so sorting in place leaves the caller's rows in their order.
  return selected.sort((a, b) => {
    for (const [column, direction] of orders) {
      const order = compareValues(plain(a[column]), plain(b[column]))
      if (order) return direction === 'desc' ? -order : order
    }
    return 0
  })
}

/** A `PageResult`, or the plain list when the query says `isNoPage`. */
export function page<T extends Row>(rows: T[], query: Record<string, QueryValue>) {
  if (text(query.isNoPage) === 'true') return rows
  // A size of 0 or no number becomes 10, a negative one becomes 1.
  const size = Math.max(1, Number(text(query.size)) || 10)
  const current = Math.max(1, Number(text(query.current)) || 1)
  return { records: rows.slice((current - 1) * size, current * size), total: rows.length, size, current }
}

function plain(value: unknown): string {
  return typeof value === 'string'
    ? value
    : typeof value === 'number' || typeof value === 'boolean'
      ? String(value)
      : ''
}

const collator = new Intl.Collator('zh-CN', { numeric: true })

function compareValues(a: string, b: string): number {
  if (a === b) return 0
  // Two numeric texts compare by size, with '' as 0; any other pair goes to the collator, which
  // puts "A2" before "A10". "9.5" and "9.50" tie, so the next order decides.
  const difference = Number(a) - Number(b)
  return Number.isNaN(difference) ? collator.compare(a, b) : difference
}

function parseJson(content: string): unknown {
  try {
    return content ? JSON.parse(content) : undefined
  } catch {
    // Broken JSON counts as absent, so the list is still answered without those conditions.
    return undefined
  }
}
