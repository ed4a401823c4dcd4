import type { Query } from '../define'
import { textOf } from './draft'

const isRecord = (value: unknown): value is Query =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** A record that somebody works on, with what has changed in its original from `before` to `after`. */
export function joined(mine: unknown, before: unknown, after: unknown): unknown {
  if (textOf(mine) === textOf(before)) return after
  if (Array.isArray(mine) && Array.isArray(before) && Array.isArray(after))
    return mine.map((line: Query) => {
      const place = before.findIndex((one: Query) => one.id && one.id === line.id)
      return place < 0 ? line : joined(line, before[place], after[place])
    })
  if (!isRecord(mine) || !isRecord(before) || !isRecord(after)) return mine
  const news = Object.keys({ ...before, ...after }).filter((key) => textOf(before[key]) !== textOf(after[key]))
  return { ...mine, ...Object.fromEntries(news.map((key) => [key, joined(mine[key], before[key], after[key])])) }
}
