/** The rows whose value under the key occurs for the first time. */
export function unique<T>(rows: T[], key: keyof T): T[] {
  const seen = new Set<unknown>()
  return rows.filter((row) => !seen.has(row[key]) && seen.add(row[key]))
}

export const keysOf = <F extends object>(record: F) => Object.keys(record) as (keyof F & string)[]
