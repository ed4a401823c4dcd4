import type { Query } from '../define'
import { isBlank, jsonOf, type Line } from './draft'

const isRecord = (value: unknown): value is Query =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const areLines = (value: unknown): value is Line[] => Array.isArray(value) && value.every(isRecord)

const find = (lines: Line[], { id }: Line): Line | undefined =>
  id ? lines.find((one) => String(one.id) === String(id)) : undefined

/** Whether the server has made `stored` of a line that was typed here. */
const isArrived = (line: Line, stored: Line): boolean =>
  !isBlank(line) &&
  Object.entries(line).every(([key, value]) => !value || isRecord(value) || String(value) === String(stored[key]))

/** Others may add, remove and move lines, so each is known by its id. */
function joinedLines(mine: Line[], before: Line[], after: Line[]): Line[] {
  const news = after.filter((line) => line.id && !find(before, line) && !find(mine, line))
  const kept = mine.flatMap<Line>((line) => {
    const [old, now] = [find(before, line), find(after, line)]
    if (old) return now ? (joined(line, old, now) as Line) : jsonOf(line) === jsonOf(old) ? [] : line
    const place = line.id ? -1 : news.findIndex((one) => isArrived(line, one))
    return place < 0 ? line : news.splice(place, 1)
  })
  return [...kept, ...news]
}

/** A record that somebody works on, with what has changed in its original from `before` to `after`. */
export function joined(mine: unknown, before: unknown, after: unknown): unknown {
  if (jsonOf(mine) === jsonOf(before)) return after
  if (areLines(mine) && areLines(before) && areLines(after)) return joinedLines(mine, before, after)
  if (!isRecord(mine) || !isRecord(before) || !isRecord(after)) return mine
  const news = Object.keys({ ...before, ...after }).filter((key) => jsonOf(before[key]) !== jsonOf(after[key]))
  return { ...mine, ...Object.fromEntries(news.map((key) => [key, joined(mine[key], before[key], after[key])])) }
}
