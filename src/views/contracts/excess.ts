/**
 * A figure that can go beyond what the server knows: the excess is marked, told to whoever came from a task, and asked
 * about before the document is stored or sent on.
 */
import type { At } from '@/bill/define'
import { isLost, unlessLost } from '@/router/axios'

/** What the figure is held against; undefined where there is no measure, left out while it is not known. */
export interface Measured<M> {
  measure?: M
}

interface Watched<R, M> {
  ask(record: R): Promise<M | undefined>
  /** whether it is asked on opening, too */
  when?(record: R): boolean
  exceeds(record: R, measure: M): boolean
  /** on opening, with the word on its button; no answer tells nothing */
  tells(record: R, measure: M, at: At): string | undefined
  button?: string
  /** what the question states; without it none is asked */
  asks?(record: R, measure: M): string
  /** the question goes by what the server says then */
  afresh?: boolean
}

/** For a form's `beside`, the rule of the figure's field, and `questions`. */
export function watchExcess<R, M>({ ask, when, exceeds, tells, button, asks, afresh }: Watched<R, M>) {
  const isBeyond = (record: R, measure?: M): measure is M => measure !== undefined && exceeds(record, measure)
  /** by the query of its page: what is beside a record is also asked for after a save */
  const told = new WeakSet<At['query']>()
  return {
    async beside(this: void, record: R, at: At): Promise<Measured<M>> {
      const known: Measured<M> = {}
      try {
        known.measure = when?.(record) === false ? undefined : await ask(record)
      } catch (error) {
        if (!isLost(error)) known.measure = undefined
      }
      const { measure } = known
      const isNews = at.fromTask && !told.has(at.query)
      const says = isNews && isBeyond(record, measure) && tells(record, measure, at)
      if (says) {
        told.add(at.query)
        void at.tell(says, button)
      }
      return known
    },
    rule: { marked: (record: R, { page }: At<Measured<M>>): boolean => isBeyond(record, page.measure) },
    async question(this: void, record: R, { page, action, ask: confirm }: At<Measured<M>>): Promise<boolean> {
      const late = () => ('measure' in page ? page.measure : ask(record).catch(unlessLost))
      const measure = await (afresh ? ask(record) : late())
      return !asks || !isBeyond(record, measure) || confirm(`${asks(record, measure)}，是否继续发起${action}?`)
    },
  }
}
