/** The rows whose value under the key occurs for the first time. */
export function unique<T>(rows: T[], key: keyof T): T[] {
  const seen = new Set<unknown>()
  return rows.filter((row) => !seen.has(row[key]) && seen.add(row[key]))
}

export function findLastIndex<T>(rows: readonly T[], fits: (row: T) => unknown): number {
  let place = rows.length - 1
  while (place >= 0 && !fits(rows[place]!)) place -= 1
  return place
}

export const findLast = <T>(rows: readonly T[], fits: (row: T) => unknown): T | undefined =>
  rows[findLastIndex(rows, fits)]

export const keysOf = <F extends object>(record: F) => Object.keys(record) as (keyof F & string)[]
