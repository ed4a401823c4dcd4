import { createHash } from 'node:crypto'
import dayjs from 'dayjs'
import { isCompleted } from './documents'
import { isRecord, type Row } from './http'

export type Stored = Row & { id: string }
type Seed = Row[] | (() => Row[])

/** The id of a named thing: always the same 19 digits, so that seeds can refer to one another and outlast a restart. */
export function idOf(name: string): string {
  const digits = BigInt(`0x${createHash('sha1').update(name).digest('hex').slice(0, 15)}`) % 10n ** 17n
  return `16${digits.toString().padStart(17, '0')}`
}

export function groupBy<T>(items: T[], keyOf: (item: T) => string): Map<string, T[]> {
  const groups = new Map<string, T[]>()
  for (const item of items) {
    const key = keyOf(item)
    const group = groups.get(key)
    if (group) group.push(item)
    else groups.set(key, [item])
  }
  return groups
}

/** "YYYY-MM-DD", counted from today. */
export function day(offset = 0): string {
  return dayjs().add(offset, 'day').format('YYYY-MM-DD')
}

export const daysAfter = (time: unknown, days: number): string =>
  dayjs(String(time)).add(days, 'day').format('YYYY-MM-DD')

export function now(): string {
  return dayjs().format('YYYY-MM-DD HH:mm:ss')
}

/** The in-memory tables of one back end, by the base path of their entity ("/pmproject/PmStartReport"). */
export function createStore() {
  const tables = new Map<string, Table>()
  const seeds = new Map<string, Seed>()
  const steps = new Map<string, ((table: Table) => void)[]>()
  const sequels = new Map<string, ((document: Stored) => void)[]>()
  let count = 0

  /** Ids of new records rise, like those of a sequence. */
  const nextId = () => `17${String(++count).padStart(17, '0')}`

  function table(base: string): Table {
    const key = base.toLowerCase()
    let found = tables.get(key)
    if (!found) {
      found = new Table(nextId)
      tables.set(key, found)
      const seed = seeds.get(key) ?? []
      for (const row of typeof seed === 'function' ? seed() : seed) found.add(row)
      for (const step of steps.get(key) ?? []) step(found)
      found.onCompleted = (document) => sequels.get(key)?.forEach((follow) => follow(document))
    }
    return found
  }

  function unused(base: string): string {
    const key = base.toLowerCase()
    if (tables.has(key)) throw new Error(`${base} is in use already: read tables inside seeds, refinements and routes`)
    return key
  }

  function afterwards(base: string, step: (table: Table) => void): void {
    const key = unused(base)
    steps.set(key, [...(steps.get(key) ?? []), step])
  }

  const isSeeded = (base: string) => seeds.has(base.toLowerCase())

  return {
    nextId,
    table,
    /** The base path of the table that holds this record. */
    baseOf: (id: string) => [...tables].find(([, held]) => held.get(id))?.[0],
    /** Rows that the table holds when it is first used. */
    seed(this: void, base: string, rows: Seed): void {
      if (isSeeded(base)) throw new Error(`${base} is seeded twice`)
      seeds.set(unused(base), rows)
    },
    isSeeded,
    /** Runs once these rows are there, after the steps given before it. */
    afterwards,
    /** What follows when a user completes such a document; samples have had their consequences. */
    onCompleted(this: void, base: string, follow: (document: Stored) => void): void {
      const key = unused(base)
      sequels.set(key, [...(sequels.get(key) ?? []), follow])
    },
    /** Changes these rows once they are there: what a document takes from others, and what has to add up. */
    refine: (base: string, change: (row: Stored, i: number) => Row | undefined) =>
      afterwards(base, (found) => found.rows.forEach((row, i) => found.put({ ...row, ...change(row, i), id: row.id }))),
  }
}

export class Table {
  private readonly byId = new Map<string, Stored>()
  onCompleted?: (document: Stored) => void
  constructor(private readonly nextId: () => string) {}

  get rows(): Stored[] {
    return [...this.byId.values()]
  }

  get(id: string): Stored | undefined {
    return this.byId.get(id)
  }

  find(test: (row: Stored) => boolean): Stored | undefined {
    for (const row of this.byId.values()) if (test(row)) return row
    return undefined
  }

  /** Keeps a copy; lines inside the record get ids of their own. */
  add(row: Row): Stored {
    return this.put({ ...row, id: String(row.id || this.nextId()) })
  }

  put(row: Stored): Stored {
    const stored = { ...row }
    for (const [key, value] of Object.entries(row)) {
      if (!Array.isArray(value)) continue
      const lines: unknown[] = value
      stored[key] = lines.map((line) => (isRecord(line) ? { ...line, id: String(line.id || this.nextId()) } : line))
    }
    const before = this.byId.get(stored.id)
    this.byId.set(stored.id, stored)
    if (isCompleted(stored) && !(before && isCompleted(before))) this.onCompleted?.(stored)
    return stored
  }

  remove(id: string): boolean {
    return this.byId.delete(id)
  }
}
