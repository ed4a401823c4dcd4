/** The kinds of field that option tables are made of. */
import type { At, Amount, Field, Fields, Kind, PickerName, Query, RecordOf } from './define'
import type { PmProjectInfo } from '@/api/types'

type Plain = Exclude<Kind['is'], 'code' | 'composed' | 'options' | 'pick' | 'lines' | 'within'>

const plain =
  <V = string>(is: Plain) =>
  (label: string): Field<V> => ({ label, kind: { is } })

/** a text that is looked at, never typed: it was picked, or the server worked it out */
export const shown = (label: string): Field => fixed(plain('text')(label))
export const long = plain('long')
export const date = plain('date')
export const time = plain('time')
export const month = plain('month')
export const year = plain('year')
export const amount = plain<Amount>('amount')
/** of one unit, with four decimals */
export const price = plain<Amount>('price')
/** decimals as the tenant's `numberRule` says */
export const quantity = plain<Amount>('quantity')
export const percent = plain<Amount>('percent')
/** a tax rate of the firm's base data */
export const rate = plain('rate')
/** the same, with rates that new documents no longer get: the document follows an older contract */
export const anyRate = (label: string): Field => ({ label, kind: { is: 'rate', retired: true } })
/** "0" means yes */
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
export const fixed = <F extends Field<any, any>>(field: F): F => ({ ...field, fixed: true })
/** A text made of other fields as they are shown. It is no part of the record. */
export const composed = (label: string, text: (show: (key: string) => string) => string): Field =>
  fixed({ label, kind: { is: 'composed', text } })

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
/** several codes in one field, joined by "," */
export const codes = (label: string, dictionary: string): Field => ({
  label,
  kind: { is: 'code', dictionary, several: true },
})
/** Offers only the entries that new documents still get: `inUse(code('停工原因', 'pm_stop_reason'))`. */
export const inUse = <F extends { kind: Kind }>(field: F): F => ({ ...field, kind: { ...field.kind, inUse: true } })
export const options = (
  label: string,
  load: (record: Query, at: At) => Promise<{ label: string; value: string }[]>,
): Field => ({ label, kind: { is: 'options', load } })

export const lines = <F extends Fields>(label: string, columns: F): Field<RecordOf<F, { id: string }>[]> => ({
  label,
  kind: { is: 'lines', columns },
})
/** a record inside the record: cells read r.customer.name */
export const within = <F extends Fields>(fields: F): Field<RecordOf<F, object>> => ({
  label: '',
  kind: { is: 'within', fields },
})

// Two signatures: with one, a missing `copy` lets C become `any`, and every misspelt name passes.
export interface Picker<Row> {
  (label: string): Field
  <C extends string>(label: string, copy: Record<C, keyof Row & string>, parameters?: Query): Field<string, C>
}
/** A name that is picked together with its id: `name` of the chosen row fills the field, `copy` the fields beside it. */
export const picker =
  <Row>(picker: PickerName, name: keyof Row & string, always: Record<string, keyof Row & string> = {}): Picker<Row> =>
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
  id: string
}
interface PersonRow {
  id: string
  name: string
  idcard: string
  posFullName: string
}
interface OrgRow {
  id: string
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
    query?: Query
  },
): Picker<Row> => {
  const parametersOf = (label: string, more?: Query): Query => ({ title: `请选择${label}`, name, ...from, ...more })
  return (label: string, copy: Record<string, keyof Row & string> = {}, more?: Query): Field => ({
    label,
    kind: { is: 'pick', picker: 'record', name, copy, with: parametersOf(label, more) },
  })
}
