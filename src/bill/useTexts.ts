import { onScopeDispose, shallowReactive, watch } from 'vue'
import { getTaxRates } from '@/api/admin/baseData'
import { labelOf, remote2, remotes } from '@/api/admin/dict'
import type { DictItem } from '@/api/types'
import { createAsking } from '@/components/loaded/createAsking'
import { isPlainNumber, showFigure } from '@/util/money'
import { tenantConfig } from '@/util/tenant'
import { common, columnOf, isMoney, isTimed, kindsOf, type Column } from './columns'
import type { At, Entry, Kind, Query } from './define'

const YES_NO: Entry[] = [
  { value: '0', label: '是' },
  { value: '1', label: '否' },
]

interface Use {
  /** a form that is not merely viewed: it offers only the tax rates that new documents still get */
  editing?: boolean
  /** the same for its dictionaries */
  inUse?: boolean
}

type Listed = Extract<Kind, { is: 'code' | 'rate' }>
const isListed = (kind: Kind): kind is Listed => kind.is === 'code' || kind.is === 'rate'
/** Fields that ask for the same entries share them. */
const listOf = (kind: Listed): string =>
  JSON.stringify(kind.is === 'code' ? [kind.dictionary, kind.service, kind.query] : [kind.retired])

async function loadEntries(kind: Listed, { editing = false, inUse }: Use): Promise<DictItem[]> {
  if (kind.is === 'rate')
    return (await getTaxRates(editing && !kind.retired)).map(({ name }) => ({ value: name, label: name }))
  const operateType = editing && inUse ? '1' : undefined
  return kind.service ? remotes(kind.dictionary, operateType) : remote2(kind.dictionary, { operateType, ...kind.query })
}
const withTextValues = <E extends Entry>(items: E[] | null): E[] =>
  (items ?? []).map((item) => ({ ...item, value: String(item.value) }))

type Figure = Extract<Kind, { format: string }>
export const isFigure = (kind: Kind): kind is Figure => 'format' in kind

/** The digits that may be typed, the tenant's settings filled in. */
export const formatOf = ({ format }: Figure): string =>
  format.replace(/amountRule|numberRule/, (rule) => String(tenantConfig()?.[rule as 'amountRule'] || 2))

/** Sums and prices stand with their unit, unless words stand in their place. */
export const inYuan = (column: Column, shown: string): boolean => isMoney(column) && isPlainNumber(shown)

/** The beginning of a date; what is no date is not cut. */
const cut = (text: string, length: number): string =>
  /^\d{4}-\d\d(-\d\d([ T]\d\d:.*)?)?$/.test(text) ? text.slice(0, length).replace('T', ' ') : text

export interface Texts {
  /** the entries to choose from; `record` is the line or row in which the field stands */
  entries(kind: Kind, record?: Query): Entry[]
  /** a value as people read it */
  show(kind: Kind, value: unknown, record?: Query): string
  /** what a chosen value is stored as: itself, and its label where a field keeps that */
  stored(column: Column, value: unknown, record?: Query): Query
  /** whether its entries are still on their way, or got lost */
  lacks(kind: Kind, record?: Query): boolean
  /** somebody is about to choose: what has failed is asked for again */
  need(kind: Kind, record?: Query): void
  /** from here on `options` load, and follow the fields that their loaders read; no record: not yet */
  follow(record: () => Query | undefined, at: () => At): void
}

/**
 * Values as texts. Each list of entries is loaded once, those of the given columns at once and any other when it is first
 * needed; until it is there its texts are empty.
 */
export function useTexts(columns: Column[], use: Use = {}): Texts {
  const lists = shallowReactive(new Map<string | Kind, DictItem[]>())
  /** how each list is asked for again, unless it is there or on its way */
  const asked = new Map<string | Kind, () => void>()
  const ask = createAsking()

  function keep(name: string | Kind, load: () => Promise<Entry[]>): void {
    const take = (items: Entry[]): void => void lists.set(name, withTextValues(items))
    // Another record has other entries
    const again: () => void = ask(load, take, () => asked.get(name) === again)
    asked.set(name, again)
    again()
  }

  let known: (() => At) | undefined
  const perLine: Kind[] = []

  /** What a kind's entries are kept under, and how they are loaded; nothing where it has none. */
  function sourceOf(kind: Kind, record: Query = {}): [string | Kind, () => Promise<Entry[]>] | undefined {
    if (isListed(kind)) return [listOf(kind), () => loadEntries(kind, use)]
    const at = known
    if (kind.is !== 'options' || !at) return undefined
    if (!kind.by) return [kind, () => kind.load({}, at())]
    if (!perLine.includes(kind)) perLine.push(kind)
    return record[kind.by] ? [`${perLine.indexOf(kind)} ${record[kind.by]}`, () => kind.load(record, at())] : undefined
  }

  function entries(kind: Kind, record?: Query): Entry[] {
    if (kind.is === 'yesNo') return YES_NO
    const source = sourceOf(kind, record)
    if (!source) return []
    if (!asked.has(source[0])) keep(...source)
    const items = lists.get(source[0]) ?? []
    return (kind.is === 'code' && kind.entries?.(items)) || items
  }

  function lacks(kind: Kind, record?: Query): boolean {
    const source = sourceOf(kind, record)
    return source !== undefined && !lists.has(source[0])
  }
  const kinds = new Set(kindsOf(columns))
  // A browser has six lines to a server: what the page cannot do without goes first
  const later = setTimeout(() => kinds.forEach((kind) => entries(kind)))
  onScopeDispose(() => clearTimeout(later), true)

  function show(kind: Kind, value: unknown, record?: Query): string {
    const text = String(value ?? '')
    if (kind.is === 'code' || kind.is === 'options') {
      const label = (text && labelOf(entries(kind, record), text)) || (kind.name && record?.[kind.name])
      return String(label || (kind.orStored ? text : ''))
    }
    if (!text) return ''
    switch (kind.is) {
      case 'yesNo':
        return labelOf(YES_NO, text)
      case 'amount':
      case 'price':
      case 'quantity':
        return showFigure(text, formatOf(kind))
      case 'number':
        return [showFigure(text, formatOf(kind)), isPlainNumber(text) && kind.unit].filter(Boolean).join(' ')
      case 'percent':
      case 'rate':
        return isPlainNumber(text) ? `${text}%` : text
      case 'date':
        return cut(text, isTimed(kind, text) ? 16 : 10)
      case 'time':
        return cut(text, 16)
      case 'month':
        return cut(text, 7)
      case 'year':
        return cut(text, 4)
      default:
        return text
    }
  }

  const stored = ({ key, kind }: Column, value: unknown, record?: Query): Query => ({
    ...((kind.is === 'code' || kind.is === 'options') &&
      kind.name && { [kind.name]: labelOf(entries(kind, record), value) }),
    [key]: value,
  })

  function follow(record: () => Query | undefined, at: () => At): void {
    known = at
    for (const kind of kinds) {
      if (kind.is !== 'options' || kind.by) continue
      // Not before there is a record
      asked.set(kind, () => {})
      /** the fields that the latest load has read, as they were then */
      let read: Query | undefined
      const ask = (now?: Query): void => {
        if (!now || (read && Object.entries(read).every(([key, value]) => now[key] === value))) return
        const mine: Query = (read = {})
        // The former entries belong to another record, also when the new ones never come
        lists.delete(kind)
        const watched = new Proxy(now, { get: (_, key: string) => (mine[key] = now[key]) })
        keep(kind, () => kind.load(watched, at()))
      }
      watch(() => record() && { ...record() }, ask, { immediate: true })
    }
  }
  const need = (kind: Kind, record?: Query): void => asked.get(sourceOf(kind, record)?.[0] ?? '')?.()
  return { entries, show, stored, lacks, need, follow }
}

/** The value of a field; a composed one is put together from those that stand beside it. */
export function valueIn(record: Query, { key, kind }: Column, beside: Column[], texts: Texts): unknown {
  if (kind.is !== 'composed') return record[key]
  const kindOf = (name: string): Kind => (beside.find((one) => one.key === name) ?? columnOf(common, name)).kind
  return kind.text((name) => texts.show(kindOf(name), record[name], record))
}
