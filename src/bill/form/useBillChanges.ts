import { whileLoading } from '@/platform/dialog'
import { tellUnanswered } from '@/router/tellUnanswered'
import { showToast } from '@/util/prompt'
import { keysWith, type Column } from '../columns'
import type { AnyForm, Kind, Query } from '../define'
import { copyOf, emptied, linesIn, lineSettings, textOf, type Draft, type Line } from './draft'
import { openPicker } from '../fields/pickers'
import { joined } from './joined'
import { fromServer } from '../serverRecord'
import type { BillRights } from './useBillRights'

type PickKind = Extract<Kind, { is: 'pick' }>
export type BillChanges = ReturnType<typeof useBillChanges>

/** Filling in a document: each change takes over what follows from it. */
export function useBillChanges({ bill, columns, dataForm, taken }: Draft, { at, isReadOnly }: BillRights) {
  const { changes = {} }: AnyForm = bill.form ?? {}
  /** how often a field was changed or cleared */
  const turns: Record<string, number> = {}
  const turn = (key: string): number => (turns[key] = (turns[key] ?? 0) + 1)
  const following = new Set<Promise<void>>()

  function withoutValue(key: string): Query {
    const column = columns.find((one) => one.key === key)
    return column ? emptied(column) : { [key]: '' }
  }
  const came = (): Query => JSON.parse(taken.value) as Query
  /** A field and what travels with it, as the record came. */
  function asItCame(key: string): Query {
    const before = came()
    return Object.fromEntries(Object.entries(withoutValue(key)).map(([name, none]) => [name, before[name] ?? none]))
  }
  /** Without what was chosen for it here, a field that the document stands on is again as it came. */
  function empty(key: string): Query {
    const isStoodOn = columns.find((one) => one.key === key)?.fillable
    return isStoodOn && !(came()[key] && at().gaps.has(key)) ? asItCame(key) : withoutValue(key)
  }
  const isTakenBack = (key: string): boolean =>
    Object.entries(asItCame(key)).every(([name, value]) => textOf(dataForm.value[name] ?? '') === textOf(value))
  /** What a change has emptied stands again once every choice on which it hangs was taken back. */
  function cleared(key: string): Query {
    const hangsOn = Object.keys(changes).filter((name) => changes[name]!.clears?.includes(key))
    return hangsOn.every((name) => !changes[name]!.anew && isTakenBack(name)) ? asItCame(key) : empty(key)
  }

  /** The new values show at once; what follows from them comes when it is known. */
  function change(key: string, values: Query, picked: Query, isAnother: boolean): Promise<void> {
    Object.assign(dataForm.value, values)
    Object.keys(values).forEach(turn)
    for (const name of isAnother ? (changes[key]?.clears ?? []) : []) {
      Object.assign(dataForm.value, cleared(name))
      turn(name)
    }
    const done = follow(key, picked)
      .catch(tellUnanswered)
      .finally(() => following.delete(done))
    following.add(done)
    return done
  }

  /**
   * `after` works on a draft: it is dropped when the same field changed again or was cleared meanwhile. Only what it has
   * touched reaches the record, and nothing that was filled in since.
   */
  async function follow(key: string, picked: Query): Promise<void> {
    const after = changes[key]?.after
    if (!after) return
    const begun = { ...turns }
    const before = copyOf(dataForm.value)
    const draft = copyOf(before)
    await after(draft, at(), picked)
    if (begun[key] !== turns[key]) return
    for (const name of Object.keys(draft)) {
      if (begun[name] !== turns[name] || textOf(draft[name]) === textOf(before[name])) continue
      const now = dataForm.value[name]
      // The record may have learned more meanwhile
      const next = textOf(now) === textOf(before[name]) ? draft[name] : joined(draft[name], before[name], now)
      dataForm.value[name] = renewed(now, next)
    }
  }

  /** What stands behind a name belongs to the one that came with it. */
  function behind(key: string, value: unknown): Query {
    const kind = columns.find((column) => column.key === key)?.kind
    if (kind?.is !== 'text' || !kind.behind) return {}
    const stored = JSON.parse(taken.value) as Query
    return Object.fromEntries(kind.behind.map((name) => [name, value === stored[key] ? stored[name] : '']))
  }

  /** A value that was typed, or chosen as the entry `picked`. */
  function setValue(key: string, value: unknown, picked: Query = {}): void {
    // What is confirmed as it stands leaves all that was filled in since
    if (value === dataForm.value[key] && !Array.isArray(value)) return
    void change(key, { [key]: value, ...behind(key, value) }, picked, true)
  }

  let refusing = false
  function leaveField(key: string): void {
    const refusal = changes[key]?.left?.(dataForm.value, at())
    if (!refusal) return
    showToast(refusal)
    setValue(key, '')
    // The tap that left the field may also be on a button; the next tap or key is the answer to the refusal
    refusing = true
    for (const event of ['pointerdown', 'keydown'])
      window.addEventListener(event, () => (refusing = false), { once: true, capture: true })
  }

  async function openPick(column: Column): Promise<void> {
    const { key, kind } = column
    if (kind.is !== 'pick' || isReadOnly(key)) return
    const { before, refuses, anew = false } = changes[key] ?? {}
    const limits: Query | string = (await whileLoading('正在加载...', async () => before?.(dataForm.value, at()))) ?? {}
    if (typeof limits === 'string') return showToast(limits)
    async function accepts(row: Query): Promise<boolean> {
      const asked = { ...dataForm.value, ...takenFrom(row, column, kind as PickKind, columns) }
      try {
        const refusal = await whileLoading('正在加载...', async () => refuses?.(asked, at(), row))
        if (refusal) showToast(refusal)
        return !refusal
      } catch (error) {
        tellUnanswered(error)
        return false
      }
    }
    const row = await openPicker(kind, limits, dataForm.value, refuses && accepts)
    if (!row) return
    const values = takenFrom(row, column, kind, columns)
    const known = identityOf(kind, values) ?? key
    const isAnother = anew || values[known] !== dataForm.value[known]
    // The same choice again brings nothing that can be chosen otherwise
    if (!isAnother) for (const name of ownValues(columns, column)) delete values[name]
    await change(key, values, row, isAnother)
  }

  async function pickInLine(list: string, line: Line, column: Column): Promise<void> {
    const { kind } = column
    const place = linesIn(dataForm.value, list).indexOf(line)
    const row = kind.is === 'pick' && (await openPicker(kind, {}, { ...dataForm.value, ...line }))
    if (!row) return
    const lines = [...linesIn(dataForm.value, list)]
    lines[place] = { ...lines[place], ...takenFrom(row, column, kind, [column]) }
    setValue(list, lines)
  }

  /** A line to fill in by hand, or what the named button brings. */
  async function addLines(key: string, button?: string): Promise<void> {
    const { add } = lineSettings(bill, key)
    if (add === true || !add || !button) return setValue(key, [...linesIn(dataForm.value, key), {}])
    const more: Line[] | ((lines: Line[]) => Line[]) | undefined = await add[button]!(copyOf(dataForm.value), at())
    const lines = linesIn(dataForm.value, key)
    if (more) setValue(key, typeof more === 'function' ? more(lines) : [...lines, ...more])
  }

  return {
    setValue,
    leaveField,
    openPick,
    pickInLine,
    changeLines: (key: string, lines: Line[]) => setValue(key, lines),
    clearPick: (key: string) => change(key, empty(key), {}, true),
    addLines,
    /** whether what was filled in last has just been refused */
    refuses: () => refusing,
    /** when all that follows from the changes so far stands in the record */
    settled: () => (following.size ? whileLoading('正在加载...', Promise.all(following)) : Promise.resolve()),
  }
}

/** What other fields hold that one chooses for themselves. */
const ownValues = (columns: Column[], picked: Column): string[] =>
  columns.flatMap((one) =>
    one === picked || one.fixed || one.kind.is === 'hidden' ? [] : [one.key, ...keysWith(one.kind)],
  )

/** What a picked row fills in. */
function takenFrom(row: Query, { key }: Column, { name, copy }: PickKind, columns: Column[]): Query {
  const values = Object.entries({ [key]: name, ...copy }).map(([to, from]) => [to, row[from] ?? ''])
  const filled = columns.filter((column) => values.some(([to]) => to === column.key))
  return fromServer(Object.fromEntries(values), filled)
}

/** The key by which one choice is told from another: the id that comes with the name, where one does. */
const identityOf = ({ copy }: PickKind, values: Query): string | undefined =>
  ['id', 'userId', 'orgId', 'creditCode']
    .flatMap((from) => Object.keys(copy).filter((to) => copy[to] === from))
    .find((to) => values[to])

/** Lines that are as they were stay the same objects, so that only the others are drawn anew. */
const renewed = (old: unknown, next: unknown): unknown =>
  Array.isArray(old) && Array.isArray(next)
    ? next.map((line, index) => (textOf(line) === textOf(old[index]) ? old[index] : line))
    : next
