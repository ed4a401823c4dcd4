import { at } from '@/util/query'
import { get } from '../client'
import type { DictItem } from '../types'

/** Dictionaries that the project service keeps; all others are the system's. */
const PROJECT = new Set([
  'pm_contract_qualification',
  'hr_labor_dispatch_unit',
  'la_yhhb',
  'reward_category',
  'business_experience_rank_name',
  'rectification_state',
  'la_ay',
  'borrow_type',
  'assets_type',
  'assets_actuality',
])

/** The entries of a dictionary, from the service that keeps it. */
export const remote = (code: string, query: { operateType?: string; tenantFilter?: boolean } = {}) =>
  get<DictItem[]>((PROJECT.has(code) ? '/pmcommon' : '/admin') + at`/dict/type/${code}`, query)

/** What a coded field shows; it may hold several codes joined by ",". */
export function labelOf(items: DictItem[], value: unknown): string {
  const codes = new Set(String(value ?? '').split(','))
  return items
    .filter((item) => codes.has(item.value))
    .map((item) => item.label)
    .join(',')
}
