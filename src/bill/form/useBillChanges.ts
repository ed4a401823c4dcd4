import { toast, whileLoading } from '@/platform/dialog'
import { tellUnanswered } from '@/router/tellUnanswered'
import { validatenull } from '@/util/validate'
import { keysWith, type Column } from '../columns'
import type { AnyForm, Kind, Query } from '../define'
import { copyOf, jsonOf, linesIn, lineSettings, type Draft, type Line } from './draft'
import { openPicker } from '../fields/pickers'
import { joined } from './joined'
import { fromServer } from '../serverRecord'
import type { BillRights } from './useBillRights'
import { identityOf, useFormerChoices } from './useFormerChoices'

type PickKind = Extract<Kind, { is: 'pick' }>
export type BillChanges = ReturnType<typeof useBillChanges>

/** Filling in a document: each change takes over what follows from it. */
export function useBillChanges(document: Draft, rights: BillRights) {
  const { bill, columns, dataForm } = document
  const { at, isReadOnly } = rights
  const { changes = {} }: AnyForm = bill.form ?? {}
  /** how often a field was changed or cleared */
  const turns: Record<string, number> = {}
  const turn = (key: string): number => (turns[key] = (turns[key] ?? 0) + 1)
  const following = new Set<Promise<void>>()

  const { isPicked, withoutValue, empty, choiceIn, keep, formerly, cleared } = useFormerChoices(document, rights)

  /** The new values show at once; what follows from them comes when it is known. */
  function change(key: string, values: Query, picked: Query, isAnother: boolean): Promise<void> {
    const before = { ...dataForm.value }
    const clears = isAnother ? (changes[key]?.clears ?? []) : []
    for (const name of clears) keep(name, before)
    Object.assign(dataForm.value, values)
    Object.keys(values).forEach(turn)
    if (isPicked(key) && choiceIn(before, key) !== choiceIn(dataForm.value, key)) {
      keep(key, before, true)
      const held = formerly(key, dataForm.value, true)
      // One that came without its name has got it by now
      Object.assign(dataForm.value, held, { [key]: held?.[key] || values[key] })
    }
    const given: Query = {}
    for (const name of clears) {
      const held = cleared(name, key, before)
      Object.assign(dataForm.value, Object.assign(given, held))
      // Also what is still on its way to it comes from the former choice
      if (held || choiceIn(before, key)) Object.keys(withoutValue(name)).forEach(turn)
    }
    const done = follow(key, picked, isAnother)
      .catch(tellUnanswered)
      .finally(() => following.delete(done))
    following.add(done)
    // What stands again is replaced by nothing that follows
    for (const name of Object.keys(given)) if (!validatenull(given[name])) turn(name)
    return done
  }

  /**
   * `after` works on a draft: it is dropped when the same field changed again or was cleared meanwhile. Only what it has
   * touched reaches the record, and nothing that was filled in since, or before the same choice was made again.
   */
  async function follow(key: string, picked: Query, isAnother: boolean): Promise<void> {
    const after = changes[key]?.after
    if (!after) return
    const begun = { ...turns }
    const before = copyOf(dataForm.value)
    const draft = copyOf(before)
    await after(draft, at(), picked)
    if (begun[key] !== turns[key]) return
    const kept = isAnother ? [] : ownValues(columns, key).filter((name) => !validatenull(before[name]))
    for (const name of Object.keys(draft)) {
      if (begun[name] !== turns[name] || kept.includes(name) || jsonOf(draft[name]) === jsonOf(before[name])) continue
      const now = dataForm.value[name]
      // The record may have learned more meanwhile
      const next = jsonOf(now) === jsonOf(before[name]) ? draft[name] : joined(draft[name], before[name], now)
      dataForm.value[name] = renewed(now, next)
    }
  }

  /** What stands behind a name belongs to the one that came with it. */
  function behind(key: string, value: unknown): Query {
    const kind = columns.find((column) => column.key === key)?.kind
    if (kind?.is !== 'text' || !kind.behind) return {}
    const { came } = at()
    return Object.fromEntries(kind.behind.map((name) => [name, value === came[key] ? came[name] : '']))
  }

  /** A value that was typed, or chosen as the entry `picked`; `label` is the field that keeps what the entry is called. */
  function setValue(key: string, value: unknown, picked: Query = {}, label: Query = {}): void {
    // What is confirmed as it stands leaves all that was filled in since
    if (value === dataForm.value[key] && !Array.isArray(value)) return void Object.assign(dataForm.value, label)
    void change(key, { ...label, [key]: value, ...behind(key, value) }, picked, true)
  }

  let refusing = false
  function leaveField(key: string): void {
    const refusal = changes[key]?.left?.(dataForm.value, at())
    if (!refusal) return
    toast(refusal)
    setValue(key, '')
    // The tap that left the field may also be on a button; the next tap or key is the answer to the refusal
    refusing = true
    for (const event of ['pointerdown', 'keydown'])
      window.addEventListener(event, () => (refusing = false), { once: true, capture: true })
  }

  async function openPick(column: Column): Promise<void> {
    const { key, kind } = column
    if (kind.is !== 'pick' || isReadOnly(key)) return
    const { before, refuses } = changes[key] ?? {}
    const limits: Query | string = (await whileLoading('正在加载...', async () => before?.(dataForm.value, at()))) ?? {}
    if (typeof limits === 'string') return toast(limits)
    async function accepts(row: Query): Promise<boolean> {
      const asked = { ...dataForm.value, ...takenFrom(row, column, kind as PickKind, columns) }
      try {
        const refusal = await whileLoading('正在加载...', async () => refuses?.(asked, at(), row))
        if (refusal) toast(refusal)
        return !refusal
      } catch (error) {
        tellUnanswered(error)
        return false
      }
    }
    const row = await openPicker(kind, limits, dataForm.value, refuses && accepts)
    if (!row) return
    const values = takenFrom(row, column, kind, columns)
    const id = identityOf(kind, values)
    // One that came without its id is known by its name, and may lack more
    const lacksId = Boolean(id && !dataForm.value[id])
    const known = id && !lacksId ? id : key
    const isAnother = values[known] !== dataForm.value[known]
    // The same choice again brings nothing that can be chosen otherwise
    if (!isAnother)
      for (const name of ownValues(columns, key))
        if (!lacksId || !validatenull(dataForm.value[name])) delete values[name]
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
const ownValues = (columns: Column[], picked: string): string[] =>
  columns.flatMap(({ key, fixed, kind }) =>
    key === picked || fixed || kind.is === 'hidden' || kind.is === 'lines' ? [] : [key, ...keysWith(kind)],
  )

/** What a picked row fills in. */
function takenFrom(row: Query, { key }: Column, { name, copy }: PickKind, columns: Column[]): Query {
  const values = Object.entries({ [key]: name, ...copy }).map(([to, from]) => [to, row[from] ?? ''])
  const filled = columns.filter((column) => values.some(([to]) => to === column.key))
  return fromServer(Object.fromEntries(values), filled)
}

/** Lines that are as they were stay the same objects, so that only the others are drawn anew. */
const renewed = (old: unknown, next: unknown): unknown =>
  Array.isArray(old) && Array.isArray(next)
    ? next.map((line, index) => (jsonOf(line) === jsonOf(old[index]) ? old[index] : line))
    : next
