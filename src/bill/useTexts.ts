import { reactive, shallowReactive, watchEffect } from 'vue'
import { getTaxRates } from '@/api/admin/baseData'
import { labelOf, remote } from '@/api/admin/dict'
import type { DictItem } from '@/api/types'
import { formatMoney, inputNumber } from '@/util/money'
import { tenantConfig } from '@/util/tenant'
import { kindsOf, type Column } from './columns'
import type { At, Kind, Query } from './define'

const YES_NO: DictItem[] = [
  { value: '0', label: '是' },
  { value: '1', label: '否' },
]

type Listed = Extract<Kind, { is: 'code' | 'rate' }>
const isListed = (kind: Kind): kind is Listed => kind.is === 'code' || kind.is === 'rate'
/** Fields that ask for the same entries share them. */
const listOf = (kind: Listed): string =>
  kind.is === 'code' ? `${kind.dictionary} ${kind.inUse === true}` : `rates ${kind.retired === true}`
const loadEntries = async (kind: Listed, editing: boolean): Promise<DictItem[]> =>
  kind.is === 'code'
    ? remote(kind.dictionary, editing && kind.inUse ? { operateType: '1' } : {})
    : (await getTaxRates(editing && !kind.retired)).map(({ name }) => ({ value: name, label: name }))

/** How many digits the tenant wants behind the point; prices keep four. */
export const formatOf = ({ is }: Kind): string =>
  is === 'price' ? '14-4' : `13-${(is === 'quantity' ? tenantConfig()?.numberRule : tenantConfig()?.amountRule) || 2}`

export interface Texts {
  /** the entries to choose from */
  entries(kind: Kind): DictItem[]
  /** a value as people read it */
  show(kind: Kind, value: unknown): string
  /** what a chosen value is stored as: itself, and its label where a field keeps that */
  stored(column: Column, value: unknown): Record<string, unknown>
  /** from here on entries that depend on the record follow the fields that their loaders read */
  follow(record: () => Query, at: () => At): void
}

/** Values of the given columns as texts. Each list of entries is loaded once; until it is there its texts are empty. */
export function useTexts(columns: Column[], editing = false): Texts {
  const loaded = reactive<Record<string, DictItem[]>>({})
  const ofRecord = shallowReactive(new Map<Kind, DictItem[]>())
  for (const [list, kind] of new Map(
    kindsOf(columns)
      .filter(isListed)
      .map((kind) => [listOf(kind), kind]),
  ))
    loadEntries(kind, editing).then(
      (items) => (loaded[list] = items),
      () => {},
    )

  const entries = (kind: Kind): DictItem[] => {
    if (kind.is === 'yesNo') return YES_NO
    if (kind.is === 'options') return ofRecord.get(kind) ?? []
    return isListed(kind) ? (loaded[listOf(kind)] ?? []) : []
  }

  function show(kind: Kind, value: unknown): string {
    if (value === undefined || value === null || value === '') return ''
    const text = String(value)
    switch (kind.is) {
      case 'code':
      case 'yesNo':
        return labelOf(entries(kind), text)
      case 'options':
        return labelOf(entries(kind), text) || text
      case 'amount':
      case 'price':
      case 'quantity':
        return formatMoney(inputNumber(text), formatOf(kind)) || text
      case 'percent':
      case 'rate':
        return text.endsWith('%') ? text : `${text}%`
      case 'date':
        return text.slice(0, 10)
      case 'time':
        return text.slice(0, 16)
      case 'month':
        return text.slice(0, 7)
      case 'year':
        return text.slice(0, 4)
      default:
        return text
    }
  }
  const stored = ({ key, kind }: Column, value: unknown): Record<string, unknown> => ({
    ...(kind.is === 'code' && kind.name ? { [kind.name]: show(kind, value) } : {}),
    [key]: value,
  })

  function follow(record: () => Query, at: () => At): void {
    for (const kind of kindsOf(columns)) {
      if (kind.is !== 'options') continue
      watchEffect((onCleanup) => {
        let current = true
        onCleanup(() => (current = false))
        kind.load(record(), at()).then(
          (items) => current && ofRecord.set(kind, items),
          () => {},
        )
      })
    }
  }
  return { entries, show, stored, follow }
}
