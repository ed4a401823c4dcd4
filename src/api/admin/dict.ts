import { at, type Query } from '@/util/query'
import { get } from '../client'
import type { DictItem } from '../types'

/** The entries of a dictionary of the system. With `operateType` "1": only those that new documents still get. */
export const remote = (code: string, operateType?: string) => remote2(code, { operateType })
export const remote2 = (code: string, query: Query) => get<DictItem[]>(at`/admin/dict/type/${code}`, query)
/** The same of the project service. */
export const remotes = (code: string, operateType?: string) =>
  get<DictItem[]>(at`/pmcommon/dict/type/${code}`, { operateType })

/** What a coded field shows; it may hold several codes joined by ",". */
export function labelOf(items: DictItem[] | null, value: unknown): string {
  const codes = new Set(String(value ?? '').split(','))
  return (items ?? [])
    .filter((item) => codes.has(String(item.value)))
    .map((item) => item.label)
    .join(',')
}
