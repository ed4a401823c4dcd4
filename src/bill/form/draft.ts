import type { Ref } from 'vue'
import type { BillRecord } from '@/api/types'
import { validatenull } from '@/util/validate'
import { keysWith, type Column } from '../columns'
import type { AnyBill, AnyForm, AnyLines, Query } from '../define'

export type Rec = BillRecord & Record<string, unknown>
export type Line = Record<string, unknown> & { id?: string }

/** A document on its form, as the composables that make up `useBillForm` share it. */
export interface Draft {
  bill: AnyBill
  columns: Column[]
  dataForm: Ref<Rec>
  status: Ref<'loading' | 'ready' | 'failed'>
  /** whether documents of this menu go through approval; undefined: the user has no such menu */
  approvalSwitch: Ref<boolean | undefined>
  /** what the definition's `beside` worked out */
  beside: Ref<Record<string, unknown>>
  /** the record as the form took it from the server, a new one as it began, as text */
  taken: Ref<string>
  /** files that the server does not have yet; the record needs their ids */
  uploading: Ref<number>
}

export const linesIn = (record: Rec, key: string): Line[] => (record[key] as Line[] | undefined) ?? []
export function lineSettings({ form }: AnyBill, key: string): AnyLines {
  const { lines = {} }: AnyForm = form ?? {}
  return lines[key] ?? {}
}

/** A field and what came with it, empty. */
export const emptied = ({ key, kind }: Column): Query => ({
  ...Object.fromEntries(keysWith(kind).map((name) => [name, ''])),
  [key]: kind.is === 'lines' ? [] : kind.is === 'within' ? {} : '',
})

/** A line that was added and never filled in does not count, and is not sent. */
export const isBlank = (line: Line): boolean => Object.values(line).every(validatenull)

export const copyOf = <T>(value: T): T => JSON.parse(JSON.stringify(value)) as T
export const jsonOf = (value: unknown): string => JSON.stringify(value)
