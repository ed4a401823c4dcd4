import { watch } from 'vue'
import type { AnyForm, Kind, Query } from '../define'
import { copyOf, emptied, jsonOf, type Draft } from './draft'
import type { BillRights } from './useBillRights'

type PickKind = Extract<Kind, { is: 'pick' }>

/** What stood under choices that others have replaced, until the record is saved or loaded anew. */
export function useFormerChoices({ bill, columns, dataForm }: Draft, { at }: BillRights) {
  const { changes = {} }: AnyForm = bill.form ?? {}
  const former = new Map<string, Query>()
  watch(dataForm, () => former.clear(), { flush: 'sync' })

  const columnOf = (key: string) => columns.find((one) => one.key === key)
  const isPicked = (key: string): boolean => columnOf(key)?.kind.is === 'pick'
  /** A field and what travels with it, empty. */
  function withoutValue(key: string): Query {
    const column = columnOf(key)
    return column ? emptied(column) : { [key]: '' }
  }
  /** The same as that record holds it. */
  const heldBy = (record: Query, key: string): Query =>
    Object.fromEntries(Object.entries(withoutValue(key)).map(([name, none]) => [name, record[name] ?? none]))
  /** Without what was chosen for it here, a field that the document stands on is again as it came. */
  function empty(key: string): Query {
    const { came, gaps } = at()
    return columnOf(key)?.fillable && !(came[key] && gaps.has(key)) ? heldBy(came, key) : withoutValue(key)
  }

  function choiceIn(record: Query, key: string): string {
    const kind = columnOf(key)?.kind
    return String(record[(kind?.is === 'pick' && identityOf(kind, record)) || key] ?? '')
  }
  /** The choices under which a field stands: its own for a picked one, or those that clear it. */
  const choicesOf = (key: string, isChosen: boolean): string[] =>
    isChosen ? [key] : Object.keys(changes).filter((name) => changes[name]!.clears?.includes(key))
  const placeOf = (key: string, choices: string[], record: Query): string =>
    jsonOf([key, choices, choices.map((name) => choiceIn(record, name))])

  /** `isChosen`: under its own choice, not under those on which it hangs. */
  const keep = (key: string, record: Query, isChosen = false): void =>
    void former.set(placeOf(key, choicesOf(key, isChosen), record), copyOf(heldBy(record, key)))
  /** What the field held under the choices of that record. After a reload only what came is known. */
  function formerly(key: string, record: Query, isChosen = false): Query | undefined {
    const { came } = at()
    const choices = choicesOf(key, isChosen)
    const isCame = choices.every((name) => choiceIn(record, name) === choiceIn(came, name))
    return former.get(placeOf(key, choices, record)) ?? (isCame ? heldBy(came, key) : undefined)
  }

  /** What becomes of a field when the choice `by` has replaced the one in `before`; nothing when it stays as it is. */
  function cleared(key: string, by: string, before: Query): Query | undefined {
    const record = dataForm.value
    const known = formerly(key, record)
    if (known) return known
    const isFree = isPicked(key) && !choiceIn(record, key)
    if (isFree || (isPicked(by) && !choiceIn(before, by))) return undefined
    // What stood there before anything was chosen belongs to no choice
    const typed = isPicked(by) && formerly(key, { ...record, ...withoutValue(by) })
    return typed && jsonOf(typed) === jsonOf(heldBy(record, key)) ? undefined : empty(key)
  }

  return { isPicked, withoutValue, empty, choiceIn, keep, formerly, cleared }
}

/** The key by which one choice is told from another: the id that comes with the name, where one does. */
export const identityOf = ({ copy }: PickKind, values: Query): string | undefined =>
  ['id', 'userId', 'orgId', 'creditCode', 'personId']
    .flatMap((from) => Object.keys(copy).filter((to) => copy[to] === from))
    .find((to) => values[to])
