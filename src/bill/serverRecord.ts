/** The server may say null for a text or a list, and a number for an id or a code. Definitions never meet that. */
import { columnsIn, keysWith, type Column } from './columns'
import type { Query } from './define'
import { jsonOf } from './form/draft'

const COMMON = ['billCode', 'billDate', 'projectName', 'attachment', 'remark', 'createUser', 'createTime']
const isId = (key: string): boolean => key === 'id' || key.endsWith('Id')
const isRecord = (value: unknown): value is Query => typeof value === 'object' && value !== null

/** The record as its types promise it. */
export function fromServer(record: object, columns: Column[]): Query {
  const result: Query = { ...record }
  const asText = (key: string): void => {
    if (result[key] === null || typeof result[key] === 'number') result[key] = String(result[key] ?? '')
  }
  for (const key of Object.keys(result)) if (isId(key)) asText(key)
  for (const key of [...COMMON, ...columns.flatMap(({ kind }) => keysWith(kind))])
    if (result[key] === null) result[key] = ''
  for (const { key, kind } of columns) {
    const value = result[key]
    if (kind.is === 'lines')
      result[key] = (Array.isArray(value) ? value : [])
        .filter(isRecord)
        .map((line) => fromServer(line, columnsIn(kind)))
    else if (kind.is === 'within') result[key] = fromServer(isRecord(value) ? value : {}, columnsIn(kind))
    else if (kind.is === 'code' || kind.is === 'yesNo' || kind.is === 'options') asText(key)
    else if (value === null && kind.is !== 'hidden' && kind.is !== 'own') result[key] = ''
    // What a calculation on the web has left of a figure that was none
    else if (value === 'NaN' && 'format' in kind) result[key] = ''
  }
  return result
}

/** The record as it goes back: whatever nobody has changed is again exactly what the server sent. */
export function toServer(record: Query, stored: Query, columns: Column[]): Query {
  const seen = fromServer(stored, columns)
  const back = ([key, value]: [string, unknown]): unknown => {
    // A server may also leave out what is empty
    if (jsonOf(value) === jsonOf(seen[key]) || (value === '' && stored[key] === undefined)) return stored[key]
    const kind = columns.find((column) => column.key === key)?.kind
    // 5.00 that was typed anew as 5
    if (kind && 'format' in kind && value && seen[key] && Number(value) === Number(seen[key])) return stored[key]
    if (kind?.is !== 'lines' || !Array.isArray(value) || !Array.isArray(stored[key])) return value
    const before = stored[key].filter(isRecord)
    const byId = new Map(before.map((line) => [String(line.id), line]))
    return value.map((line: Query, place) => {
      // Lines that the server has only prepared have no ids yet
      const same = line.id ? byId.get(String(line.id)) : !before[place]?.id && before[place]
      return same ? toServer(line, same, columnsIn(kind)) : line
    })
  }
  return Object.fromEntries(Object.entries(record).map((entry) => [entry[0], back(entry)]))
}
