import { whileLoading } from '@/platform/dialog'
import { showToast } from '@/util/prompt'
import type { Column } from './columns'
import type { AnyForm, Query } from './define'
import { copyOf, linesIn, lineSettings, textOf, type Draft, type Line, type Rec } from './draft'
import { openPicker } from './pickers'
import type { BillRights } from './useBillRights'

/** Filling in a document: each change takes over what follows from it. */
export function useBillChanges({ bill, columns, dataForm }: Draft, { at, isReadOnly }: BillRights) {
  const { changes = {} }: AnyForm = bill.form ?? {}
  /** how often a field was changed or cleared */
  const turns: Record<string, number> = {}
  const turn = (key: string): number => (turns[key] = (turns[key] ?? 0) + 1)

  /**
   * Takes a change over together with what follows from it. The rules work on a draft: it is dropped when the same
   * field changed again or was cleared meanwhile, and only what they touched reaches the record.
   */
  async function change(key: string, assign: (draft: Rec) => void, picked: Query = {}): Promise<void> {
    const mine = turn(key)
    const { clears = [], after } = changes[key] ?? {}
    const before = copyOf(dataForm.value)
    const draft = copyOf(before)
    assign(draft)
    for (const cleared of clears) {
      clear(draft, cleared)
      turn(cleared)
    }
    const refusal = after ? await after(draft, at(), picked) : undefined
    if (mine !== turns[key]) return
    if (refusal) return showToast(refusal)
    for (const name of Object.keys(draft)) {
      if (textOf(draft[name]) !== textOf(before[name]))
        dataForm.value[name] = renewed(dataForm.value[name], draft[name])
    }
  }

  /** Empties a field and what came with it. */
  function clear(draft: Rec, key: string): void {
    const kind = columns.find((column) => column.key === key)?.kind
    draft[key] = kind?.is === 'lines' ? [] : ''
    if (kind?.is === 'pick') for (const name of Object.keys(kind.copy)) draft[name] = ''
  }

  /** A value that was typed or chosen. It shows at once; what follows from it comes when it is known. */
  function setValue(key: string, value: unknown): void {
    dataForm.value[key] = value
    if (changes[key]) void change(key, () => {})
  }

  async function openPick({ key, kind }: Column): Promise<void> {
    if (kind.is !== 'pick' || isReadOnly(key)) return
    const limits: Query | string | undefined = await whileLoading('正在加载...', async () =>
      changes[key]?.before?.(dataForm.value, at()),
    )
    if (typeof limits === 'string') return showToast(limits)
    const row = await openPicker(kind.picker, { ...kind.with, ...limits }, dataForm.value, kind)
    if (!row) return
    const take = (draft: Rec): void => {
      draft[key] = row[kind.name]
      for (const [name, from] of Object.entries(kind.copy)) draft[name] = row[from] ?? ''
    }
    await change(key, take, row)
  }

  /** A line to fill in by hand, or what the named button brings. */
  async function addLines(key: string, button?: string): Promise<void> {
    const { add } = lineSettings(bill, key)
    if (add === true || !add || !button) return setValue(key, [...linesIn(dataForm.value, key), {}])
    const draft = copyOf(dataForm.value)
    const more: Line[] | undefined = await add[button]!(draft, at())
    if (more) setValue(key, [...linesIn(draft, key), ...more])
  }

  return {
    setValue,
    openPick,
    changeLines: (key: string, lines: Line[]) => setValue(key, lines),
    clearPick: (key: string) => change(key, (draft) => clear(draft, key)),
    addLines,
  }
}

/** Lines that are as they were stay the same objects, so that only the others are drawn anew. */
const renewed = (old: unknown, next: unknown): unknown =>
  Array.isArray(old) && Array.isArray(next)
    ? next.map((line, index) => (textOf(line) === textOf(old[index]) ? old[index] : line))
    : next
