import { timeOfDay } from '@/util/date'
import type { Fields, Kind, Query } from './define'

/** A field of the option table together with its key. */
export interface Column {
  key: string
  label: string
  kind: Kind
  fixed?: true
  fillable?: true
}

/** What every document carries, for cards and forms that name it without an option table's help. */
export const common: Fields = {
  billCode: { label: '单据编号', kind: { is: 'text' }, fixed: true },
  billState: { label: '单据状态', kind: { is: 'text' }, fixed: true },
  billDate: { label: '单据日期', kind: { is: 'date' } },
  projectName: { label: '项目名称', kind: { is: 'text' }, fixed: true },
  attachment: { label: '附件', kind: { is: 'files' }, fixed: true },
  remark: { label: '备注', kind: { is: 'long' } },
  createUser: { label: '填报人', kind: { is: 'text' }, fixed: true },
  createTime: { label: '填报时间', kind: { is: 'date', dayOnly: true } },
}

export const columnsOf = (fields: Fields): Column[] =>
  Object.entries(fields).map(([key, field]) =>
    typeof field === 'string' ? { key, label: field, kind: { is: 'text' } } : { key, ...field },
  )

export function columnOf(fields: Fields, key: string): Column {
  const field = fields[key] ?? common[key] ?? key
  return columnsOf({ [key]: field })[0]!
}

/** The columns of a list's lines, or of a record inside the record. */
export const columnsIn = (kind: Kind): Column[] =>
  kind.is === 'lines' ? columnsOf(kind.columns) : kind.is === 'within' ? columnsOf(kind.fields) : []

/** What the given columns hold, at any depth. */
export const kindsOf = (columns: Column[]): Kind[] => columns.flatMap(({ kind }) => [kind, ...kindsOf(columnsIn(kind))])

export const holdsFiles = ({ kind }: Column): boolean => kind.is === 'files' || kind.is === 'signed'
export const isMoney = ({ kind }: Column): boolean => kind.is === 'amount' || kind.is === 'price'
/** Whether a date shows the time of day that was stored with it. */
export const isTimed = (kind: Kind, text: string): boolean =>
  kind.is === 'date' && !kind.dayOnly && timeOfDay(text) !== ''
/** Takes the whole width of its section, where the others are rows of label and value. */
export const isBlock = ({ kind }: Column): boolean => kind.is === 'lines' || kind.is === 'within' || kind.is === 'own'

/** The keys that are filled together with a field: the id behind a picked name, the label beside a code. */
export function keysWith(kind: Kind): string[] {
  if (kind.is === 'pick') return Object.keys(kind.copy)
  if (kind.is === 'text') return kind.behind ?? []
  return (kind.is === 'code' || kind.is === 'options') && kind.name ? [kind.name] : []
}

const USUAL_LABEL = 7
export const hasLongLabels = (columns: Column[]): boolean =>
  columns.filter(({ label }) => label.length > USUAL_LABEL).length > columns.length / 3

/** The room for labels beside their values. A few long ones break; many widen it, up to `most` characters. */
export function labelRoom(columns: Column[], most = 10): { '--label': string } {
  const longest = Math.max(...columns.map(({ label }) => label.length))
  return { '--label': `${hasLongLabels(columns) ? Math.min(most, longest) : USUAL_LABEL}em` }
}

/**
 * The required keys that a field answers for: its own, and those that travel with it and are drawn nowhere. A name
 * that is only shown stands for its id, as "projectName" for "projectId".
 */
export function requiredAt({ key, kind }: Column, required: string[] = [], columns: Column[]): string[] {
  const isDrawn = (name: string): boolean => columns.some((one) => one.key === name && one.kind.is !== 'hidden')
  const behind = [...keysWith(kind), key.replace(/Name$/, 'Id'), `${key}Id`]
  return required.filter((name) => name === key || (behind.includes(name) && !isDrawn(name)))
}

/** One end of a period, to compare with the other: a date that shows no time stands for its whole day. */
export function boundAt(record: Query, key: string, columns: Column[]): string {
  const text = String(record[key] ?? '').replace('T', ' ')
  const kind = columns.find((one) => one.key === key)?.kind
  return text.slice(0, kind?.is === 'date' && !isTimed(kind, text) ? 10 : 19)
}
