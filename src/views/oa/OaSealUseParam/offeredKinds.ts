import type { HeldKind } from '@/api/oa/seal'
import type { DictItem } from '@/api/types'

/** The kinds of seal that a unit holds, in the register's order; those that were applied are marked. */
export const offeredKinds = (held: HeldKind[], dictionary: DictItem[], applied: string) =>
  held.flatMap((code) => {
    const entry = dictionary.find(({ value }) => String(value) === String(code))
    return entry ? { label: entry.label, marked: applied.split(',').includes(String(code)) } : []
  })
