/** Caps: the most that the quantity of a line may be. They stand on the line, and go back to the server with it. */
import type { Amount, Query } from '@/bill/define'
import { composed } from '@/bill/kinds'
import { unlessLost } from '@/router/axios'
import { tellUnanswered } from '@/router/tellUnanswered'
import { formatMoney, isMore } from '@/util/money'

/** Answers what is known of each line, in their order. */
export type AskCaps = (lines: Query[], record: Query) => Promise<(Query | null | undefined)[]>

/** What has been told to the user leaves a line without a cap: the server has the last word. */
export const orNothing = <T>(asked: Promise<T>): Promise<T | undefined> =>
  asked.catch((error: unknown) => void tellUnanswered(error))

/** The same for `adds`, which a save repeats when an answer got lost. */
const repeatable = <T>(asked: Promise<T>): Promise<T | undefined> =>
  asked.catch((error: unknown) => {
    tellUnanswered(error)
    return unlessLost(error)
  })

/** One request for each line; `ask` answers nothing for a line that has no cap. */
export const lineByLine =
  (ask: (line: Query, record: Query) => Promise<Query | null> | undefined): AskCaps =>
  (lines, record) =>
    Promise.all(lines.map((line) => repeatable(Promise.resolve(ask(line, record)))))

/** One request for all lines, whose entries name their line by `key`. */
export const joinedBy =
  (key: string, ask: (lines: Query[], record: Query) => Promise<Query[] | null>): AskCaps =>
  async (lines, record) => {
    const entries = (await repeatable(ask(lines, record))) ?? []
    return lines.map((line) => (line[key] ? entries.find((one) => String(one[key]) === String(line[key])) : undefined))
  }

/** For `adds`: each line of a document with what `note` makes of the answer about it. */
export const withCaps =
  (ask: AskCaps, note: (answer: Query) => Query) =>
  async (record: Query): Promise<Query | undefined> => {
    const lines = ((record.details ?? []) as (Query | null)[]).filter((line) => line !== null)
    if (!lines.length) return undefined
    const answers = await ask(lines, record)
    return { details: lines.map((line, index) => ({ ...line, ...note(answers[index] ?? {}) })) }
  }

/** Takes these caps from the answer; one that was stored with the line earlier is stale, and goes. */
export const taking =
  (...caps: string[]) =>
  (answer: Query): Query =>
    Object.fromEntries(caps.map((cap) => [cap, answer[cap]]))

/** Null is no cap, while the empty text is a cap of 0. */
export const isBeyond = (quantity: unknown, cap: unknown): boolean =>
  cap !== null && cap !== undefined && isMore(quantity as Amount, cap as Amount)

/**
 * The quantity `of` is required, and stays within each of the caps, which come with the sentences that refuse more.
 * They are one limit, so that the first offending line is told whichever cap it breaks.
 */
export function capped<K extends string>(of: K, caps: Record<string, string | ((cap: unknown) => string)>) {
  const broken = (line: Query) => Object.keys(caps).find((cap) => isBeyond(line[of], line[cap]))
  function max(line: Query): Amount | undefined {
    const cap = broken(line)
    return cap && ((line[cap] as Amount) || 0)
  }
  function says(line: Query): string {
    const cap = broken(line)!
    const refusal = caps[cap]!
    return typeof refusal === 'string' ? refusal : refusal(line[cap])
  }
  return { required: [of], limits: [{ of, max, says }] }
}

/** Shows a cap that the table keeps `hidden`, since a shown column would turn null into the empty text. */
export const capShown = (label: string, cap: string) => composed(label, (show) => formatMoney(show(cap), '11-4'))
