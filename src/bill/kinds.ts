/** The kinds of field that option tables are made of. */
import type { PmProjectInfo } from '@/api/types'
import type {
  At,
  Amount,
  Entry,
  Field,
  Fields,
  Format,
  OpenPicker,
  PickerName,
  Query,
  RecordOf,
  Reworking,
  View,
} from './define'

type Plain = 'text' | 'long' | 'date' | 'time' | 'month' | 'year' | 'rate' | 'yesNo' | 'files' | 'rich'

const plain =
  <V = string>(is: Plain) =>
  (label: string): Field<V> => ({ label, kind: { is } })

/** a text that is looked at, never typed: it was picked, or the server worked it out */
export const shown = (label: string): Field => fixed(plain('text')(label))
export const long = plain('long')
/** chosen as a day; a time of day that was stored with it shows, and stays */
export const date = plain('date')
export const time = plain('time')
export const month = plain('month')
export const year = plain('year')

const figure =
  (is: 'amount' | 'price' | 'quantity' | 'percent', usual: Format, unit?: string) =>
  (label: string, format = usual): Field<Amount> => ({ label, kind: { is, format, unit } })

/** money; cards show it as "13-2" whatever its format */
export const amount = figure('amount', '13-2', '元')
/** of one unit */
export const price = figure('price', '14-4', '元')
/** decimals as the tenant says; any other figure is a `number` */
export const quantity = figure('quantity', '11-numberRule')
export const percent = figure('percent', '13-2', '%')
export const number = (label: string, format: Format = '13-2', unit?: string): Field<Amount> => ({
  label,
  kind: { is: 'number', format, unit },
})
/** a tax rate of the firm's base data */
export const rate = plain('rate')
/** the same, with rates that new documents no longer get: the document follows an older contract */
export const anyRate = (label: string): Field => ({ label, kind: { is: 'rate', retired: true } })
export const YES = '0'
export const NO = '1'
export const yesNo = plain('yesNo')
/** ids of files joined by "," */
export const files = plain('files')
/** the files that the electronic signature of the document left behind; no part of the record */
export const signed = (label: string): Field => fixed({ label, kind: { is: 'signed' } })
export const rich = plain('rich')
/** known by name, never drawn */
// oxlint-disable-next-line typescript/no-explicit-any -- holds whatever the server sends
export const hidden: Field<any> = { label: '', kind: { is: 'hidden' } }

/** Looked at, never typed, though drawn by its kind: `fixed(amount('合同金额'))`. */
// oxlint-disable-next-line typescript/no-explicit-any -- any field fits, whatever it holds
export const fixed = <F extends Field<any, any>>(field: F): F => ({ ...field, fixed: true, fillable: undefined })
/** What a document stands on is not changed; but where it is required and came empty, its author can fill it in. */
// oxlint-disable-next-line typescript/no-explicit-any -- any field fits, whatever it holds
export const fillable = <F extends Field<any, any>>(field: F): F => ({ ...fixed(field), fillable: true })
/**
 * A name that came with an id. Where it is required and came empty it is typed; what stands `behind` it belongs to the
 * former name, and goes with it.
 */
export const nameWithId = <C extends string>(label: string, ...behind: C[]): Field<string, C> =>
  fillable({ label, kind: { is: 'text', behind } })
/** The same fields on a document that only repeats them. */
export const allFixed = <F extends Fields>(fields: F): F => ({
  ...fields,
  ...Object.fromEntries(
    Object.entries(fields).map(([key, field]) => [key, typeof field === 'string' ? shown(field) : fixed(field)]),
  ),
})
/** The same fields, some of them under other labels. */
export const relabelled = <F extends Fields>(fields: F, labels: { [K in keyof F]?: string }): F => ({
  ...fields,
  ...Object.fromEntries(
    Object.entries(fields).map(([key, field]) => {
      const label = labels[key]
      return [key, !label ? field : typeof field === 'string' ? label : { ...field, label }]
    }),
  ),
})
/** A text made of other fields as they are shown. It is no part of the record. */
export const composed = (label: string, text: (show: (key: string) => string) => string): Field =>
  fixed({ label, kind: { is: 'composed', text } })

type Coded = Pick<Field, 'kind'>

// Two signatures, as for pickers below
interface Code {
  (label: string, dictionary: string): Field
  /** the field `name` keeps the label of the chosen code */
  <C extends string>(label: string, dictionary: string, name: C): Field<string, C>
}
export const code: Code = (label: string, dictionary: string, name?: string): Field => ({
  label,
  kind: { is: 'code', dictionary, name },
})
/** a `yesNo` whose two words come from the firm's dictionary */
export const whether = (label: string): Field => code(label, 't_or_f')
/** Its dictionary is the project service's, not the system's: `pmcommon(code('案由', 'la_ay'))`. */
export const pmcommon = <F extends Coded>(field: F): F => ({ ...field, kind: { ...field.kind, service: '/pmcommon' } })
/** Its dictionary is asked with a query of its own, or its entries are thinned out or called otherwise. */
export const reworked = <F extends Coded>(field: F, how: Reworking): F => ({
  ...field,
  kind: { ...field.kind, ...how },
})
/** Only the entries that new documents still get, in a form that otherwise asks for all. */
export const inUse = <F extends Coded>(field: F): F => reworked(field, { query: { operateType: '1' } })

type Load = (record: Query, at: At) => Promise<Entry[]>
interface Options {
  (label: string, load: Load): Field
  /** the field `name` keeps the label of the chosen entry */
  <C extends string>(label: string, load: Load, name: C): Field<string, C>
}
/** Entries from anywhere. A form asks again when a field changes that `load` has read; a list asks once, without a record. */
export const options: Options = (label: string, load: Load, name?: string): Field => ({
  label,
  kind: { is: 'options', load, name },
})
/** Rows of the server as entries: their ids, under their names. */
export const asEntries = (rows?: { id: string; name: string }[] | null): Entry[] =>
  (rows ?? []).map(({ id, name }) => ({ value: id, label: name }))
/** Several of its entries at once, joined by ",". */
export const several = <F extends Coded>(field: F): F => ({ ...field, kind: { ...field.kind, several: true } })
/** Its values are words themselves, so one that is no longer offered shows as it is stored. */
export const orStored = <F extends Coded>(field: F): F => ({ ...field, kind: { ...field.kind, orStored: true } })
/** Each line has entries of its own. They are asked once for every value of `by`; `load` gets the line as its record. */
export const perLine = <F extends Coded>(by: string, field: F): F => ({ ...field, kind: { ...field.kind, by } })

/** A block of the form that a component draws, which gets the `form`. With a label it is a section. */
// oxlint-disable-next-line typescript/no-explicit-any -- holds whatever its component makes of it
export const own = (label: string, view: View): Field<any> => ({ label, kind: { is: 'own', view } })

export const lines = <F extends Fields>(label: string, columns: F): Field<RecordOf<F, { id: string }>[]> => ({
  label,
  kind: { is: 'lines', columns },
})
/** A record inside the record, which is only looked at. With a label it is a section. */
export const within = <F extends Fields>(fields: F, label = ''): Field<RecordOf<F, object>> => ({
  label,
  kind: { is: 'within', fields },
})

// Two signatures: with one, a missing `copy` lets C become `any`, and every misspelt name passes.
export interface Picker<Row> {
  (label: string): Field
  <C extends string>(label: string, copy: Record<C, keyof Row & string>, parameters?: Query): Field<string, C>
}
/** A name that is picked together with its id: `name` of the chosen row fills the field, `copy` the fields beside it. */
export const picker =
  <Row>(
    picker: PickerName | OpenPicker,
    name: keyof Row & string,
    always: Record<string, keyof Row & string> = {},
  ): Picker<Row> =>
  (label: string, copy: Record<string, keyof Row & string> = {}, parameters?: Query): Field => ({
    label,
    kind: { is: 'pick', picker, name, copy: { ...always, ...copy }, with: parameters },
  })

interface SupplierRow {
  id: string
  name: string
  creditCode: string
}
export interface UserRow {
  userId: string
  name: string
  /** the user in the post under which he was picked */
  orgId: string
}
interface PersonRow {
  id: string
  name: string
  idcard: string
  posFullName: string
}
interface OrgRow {
  orgId: string
  name: string
  fullParentId: string
}
interface ContractRow {
  id: string
  contractCode: string
  contractName: string
  contractTypeId: string
  contractNatureId: string
  valuationTypeId: string
  signCompany: string
  supplierId: string
  supplier: string
  creditCode: string
  supplierManager: string
  supplierManagerPhone: string
  billTypeId: string
  rateTax: string
  money: string
  inStockMoney: string
  isElcDetailed: string
}

/** brings `projectId` and `parentProjectId` along */
export const project = picker<PmProjectInfo>('project', 'projectAbbreviation', {
  projectId: 'id',
  parentProjectId: 'mainId',
})
/** a project that the document knows by names of its own */
export const projectOnly = picker<PmProjectInfo>('project', 'projectAbbreviation')
export const supplier = picker<SupplierRow>('supplier', 'name')
export const contract = picker<ContractRow>('contract', 'contractName')
export const user = picker<UserRow>('user', 'name')
export const person = picker<PersonRow>('person', 'name')
export const org = picker<OrgRow>('org', 'name')

/** Any other record as a picker: `from` says which ones are asked for, and what a row shows beside its name. */
export const record = <Row>(
  name: keyof Row & string,
  from: {
    api: string
    note?: { [K in keyof Row]?: Fields[string] }
    smartNames?: (keyof Row & string)[]
    searchedAs?: string
    query?: Query
  },
): Picker<Row> => {
  const parametersOf = (label: string, more?: Query): Query => ({ title: `请选择${label}`, name, ...from, ...more })
  return (label: string, copy: Record<string, keyof Row & string> = {}, more?: Query): Field => ({
    label,
    kind: { is: 'pick', picker: 'record', name, copy, with: parametersOf(label, more) },
  })
}
