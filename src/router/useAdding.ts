import { shallowReactive } from 'vue'
import { keepThroughReload } from '@/platform/keepThroughReload'
import { PageLeft } from '@/platform/pages'
import { changesSince } from '@/util/changes'
import { now, timeFormatter } from '@/util/date'
import { findLast, keysOf } from '@/util/list'
import { validatenull } from '@/util/validate'
import { createAttempt } from './attempt'
import { toldTo } from './axios'

interface Row {
  id: string
  createTime?: string
}

interface Kind<R> {
  add(record: R): Promise<R>
  /** the user's own newest records of this kind; a row may lack lines and long texts */
  newest(record: R): Promise<Row[]>
  read(id: string): Promise<object | null>
  /** the keys in which a stored record is not what was sent */
  differing(sent: R, stored: Partial<R>): string[]
  /** stores what the user has typed after a try that did arrive */
  amend(changes: Partial<R>, stored: R): Promise<R>
}

/** The query for `newest`. */
export const NEWEST_FIRST = { current: 1, size: 10, orderBy: ['createTime:desc'] }

/** Whoever has entered the same thing twice means two records: one that a form has held is never taken. */
export const heldIds = new Set<string>()

const hasId = (record: unknown): record is Row => Boolean((record as Partial<Row> | null)?.id)

/** `differing` for a record that these texts make up. */
export const byKeys =
  <R>(...keys: (keyof R & string)[]) =>
  (sent: R, stored: Partial<R>): string[] =>
    keys.filter((key) => String(sent[key] ?? '').trim() !== String(stored[key] ?? '').trim())

/** Stores the new record of a form once, however many answers get lost. Answers it as it is stored. */
export function useAdding<R extends object>(kind: Kind<R>): (record: R) => Promise<R> {
  type Tried = { opened: string; tries: R[] }
  // The form comes back filled in after a reload, so its tries count on
  const left = keepThroughReload((): Tried | undefined => (tries.length ? { opened, tries } : undefined), 'tries')
  const opened = left?.opened ?? now()
  // One may begin when the app is already out of sight
  const tries: R[] = shallowReactive(left?.tries ?? [])
  let attempt = createAttempt(Boolean(left))
  let arrived: { stored: R; sent: R } | undefined
  /** it is stored, and nobody knows as which record */
  let nameless = false

  async function send(record: R) {
    // The form may go on writing into its record
    const sent = JSON.parse(JSON.stringify(record)) as R
    tries.push(sent)
    const answer = await kind.add(record)
    if (hasId(answer)) return { stored: answer, sent }
    // Some services do not say as which record they have stored it
    nameless = true
    const looking = toldTo(
      () => {},
      () => look(record),
    )
    const found = await looking.catch((error: unknown) => {
      if (error instanceof PageLeft) throw error
    })
    return found ?? { stored: sent, sent }
  }

  async function match(row: Row) {
    const listed = row as object as Partial<R>
    const possible = tries.filter((sent) =>
      kind.differing(sent, listed).every((key) => validatenull(listed[key as keyof R])),
    )
    const stored = possible.length ? ((await kind.read(String(row.id))) as R | null) : null
    const sent = stored && findLast(possible, (one) => !kind.differing(one, stored).length)
    return sent ? { stored, sent } : undefined
  }

  /**
   * Only a record that is both new and the same is taken. One that is the same may be yesterday's, or the clock is
   * wrong; one that is new may be another, or the server has reworded it. Then only the user can tell.
   */
  async function look(record: R) {
    let doubtful = false
    for (const row of await kind.newest(record)) {
      if (heldIds.has(String(row.id))) continue
      const found = await match(row)
      // The rows may be of another kind, and have no time of their own
      const isNew = timeFormatter(row.createTime ?? (found?.stored as Partial<Row> | undefined)?.createTime) >= opened
      if (found && isNew) return found
      doubtful ||= isNew || Boolean(found)
    }
    if (doubtful || nameless) throw new Error('a record that may be this one')
    return undefined
  }

  return async (record) => {
    arrived ??= await attempt
      .run(
        () => send(record),
        () => look(record),
      )
      .catch((error: unknown) => {
        // All tries were refused
        if (!attempt.unanswered.value) tries.length = 0
        throw error
      })
    const { stored, sent } = arrived
    const since = changesSince(sent, record)
    const result = keysOf(since).length ? await kind.amend(since, stored) : stored
    arrived = undefined
    // Should it come again, it is looked for before it is stored a second time
    if (!hasId(stored)) attempt = createAttempt(true)
    else {
      heldIds.add(String(stored.id))
      tries.length = 0
      nameless = false
    }
    return result
  }
}
