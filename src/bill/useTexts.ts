import { reactive, shallowReactive, watchEffect } from 'vue'
import { getTaxRates } from '@/api/admin/baseData'
import { labelOf, remote } from '@/api/admin/dict'
import type { DictItem } from '@/api/types'
import { formatMoney, inputNumber } from '@/util/money'
import { tenantConfig } from '@/util/tenant'
import { dictionariesOf, kindsOf, ALL_RATES, RATES, ratesOf, type Column } from './columns'
import type { At, Kind, Query } from './define'

export const YES_NO: DictItem[] = [
  { value: '0', label: '是' },
  { value: '1', label: '否' },
]

const loadEntries = async (code: string, editing: boolean): Promise<DictItem[]> =>
  code === RATES || code === ALL_RATES
    ? (await getTaxRates(editing && code === RATES)).map(({ name }) => ({ value: name, label: name }))
    : remote(code)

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

/** Values of the given columns as texts. Each dictionary is loaded once; until it is there its texts are empty. */
export function useTexts(columns: Column[], editing = false): Texts {
  const loaded = reactive<Record<string, DictItem[]>>({})
  const ofRecord = shallowReactive(new Map<Kind, DictItem[]>())
  for (const code of new Set(dictionariesOf(columns)))
    loadEntries(code, editing).then(
      (items) => (loaded[code] = items),
      () => {},
    )

  const entries = (kind: Kind): DictItem[] => {
    if (kind.is === 'yesNo') return YES_NO
    if (kind.is === 'rate') return loaded[ratesOf(kind)] ?? []
    if (kind.is === 'options') return ofRecord.get(kind) ?? []
    return kind.is === 'code' ? (loaded[kind.dictionary] ?? []) : []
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
