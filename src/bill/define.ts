/** What a document is: its option table, and what its list and form do differently from every other. */
import type { BillRecord, PsmInfo, SysBusinessConfig } from '@/api/types'
import type { Component } from 'vue'

export type Amount = string | number
type Loose<T> = T | Promise<T>
export type Query = Record<string, unknown>
type When<A extends unknown[]> = boolean | ((...args: A) => boolean)

/** Pickers that fields may open; `pickers.ts` says which component each one is. */
export type PickerName = 'project' | 'supplier' | 'contract' | 'user' | 'users' | 'person' | 'org' | 'orgs' | 'record'

declare const holds: unique symbol
/** A field of a record: its label, how it is drawn, the type of its value, and the keys that a picked name brings along. */
export interface Field<V = string, C extends string = never> {
  label: string
  kind: Kind
  /** looked at, never typed, whoever may edit the rest */
  fixed?: true
  [holds]?: [V, C]
}
export type Kind =
  | { is: 'text' | 'long' | 'date' | 'time' | 'month' | 'year' | 'amount' | 'price' | 'quantity' | 'percent' }
  | { is: 'rate'; retired?: true }
  | { is: 'yesNo' | 'files' | 'signed' | 'rich' | 'hidden' }
  | { is: 'code'; dictionary: string; several?: boolean; name?: string; inUse?: true }
  | { is: 'composed'; text(show: (key: string) => string): string }
  | { is: 'options'; load(record: Query, at: At): Promise<{ label: string; value: string }[]> }
  | { is: 'pick'; picker: PickerName; name: string; copy: Record<string, string>; with?: Query }
  | { is: 'lines'; columns: Fields }
  | { is: 'within'; fields: Fields }

/** The option table, in the order in which the form shows it. A bare text labels a text field. */
// oxlint-disable-next-line typescript/no-explicit-any -- any field fits, whatever it holds
export type Fields = Record<string, string | Field<any, any>>
/** The record that an option table describes, on top of what every document carries. */
export type RecordOf<F, Base = BillRecord> = Base & {
  [K in keyof F]: F[K] extends Field<infer V, infer _C> ? V : string
} & {
  [K in { [N in keyof F]: F[N] extends Field<infer _V, infer C> ? C : never }[keyof F]]: string
}
export type Key<R> = keyof R & string

/** How the page was opened, and by whom: the second argument of every function in a definition. */
export interface At<P = unknown> {
  mode?: 'add' | 'edit' | 'view'
  node?: string
  query: Readonly<Record<string, string>>
  /** whether the document goes through approval, or went through it */
  approval: boolean
  post: PsmInfo
  tenant: SysBusinessConfig
  /** what the form answers for itself; a field's own rule may differ */
  editable: boolean
  /** what `beside` worked out */
  page: P
  action: '提交' | '流转'
  ask(question: string): Promise<boolean>
  /** stays until it has been read */
  tell(text: string, button?: string): Promise<unknown>
}

export interface Rule<A extends unknown[]> {
  required?: When<A>
  visible?: When<A>
  editable?: When<A>
  /** false or a sentence refuses what was filled in */
  valid?: (...args: A) => boolean | string
  /** stands out in red, without keeping anyone from saving */
  marked?: When<A>
  /** what the field is called, when that depends on the record */
  label?: (...args: A) => string
  message?: string
}

/** A cell of a card: a field, drawn by its kind, or a text put together from the row. */
export type Cell<R> = Key<R> | ((row: R, show: (key: Key<R>) => string) => string)

export interface List<R> {
  /** the address asked for pages: `api` + "/page" */
  fetchList?: string
  /** 20 */
  pageSize?: number
  /** ["createTime:desc"] */
  orderBy?: string[]
  smartNames?: Key<R>[]
  /** { createTime: 20, billStateId: 30 } */
  filterTypes?: { [K in Key<R>]?: number }
  /** extra query keys, worked out for every request; undefined: ask nothing, show nothing */
  query?: Query | ((at: At) => Loose<Query | undefined>)
  tabs?: Record<string, Query>
  /** one or two cells a line, the first line being the title */
  card?: (Cell<R> | [Cell<R>, Cell<R>])[]
  tags?: Cell<R>[]
  /** the field that holds the state, or false for a list without stamps */
  stamp?: Key<R> | false
  /** what differs from the standard address of a row; `page` names another page, `row` is a record that is handed over; false: no tap */
  open?: false | ((row: R, at: At) => Query)
  /** documents are made on the phone: the add button */
  add?: boolean
}

export interface Lines<L, R, P> {
  /** true: by hand; else what each named button brings in, working on a draft from which it may take lines away */
  add?: true | Record<string, (record: R, at: At<P>) => Loose<L[] | undefined>>
  removable?: boolean | ((line: L) => boolean)
  /** the columns that can be changed; all of them when lines are added by hand */
  editable?: Key<L>[]
  required?: Key<L>[]
  rules?: { [K in Key<L>]?: Rule<[line: L, record: R, at: At<P>]> }
  /** the sum of `of`, per line or per key, stays within `max` */
  limits?: {
    of: Key<L>
    per?: Key<L>
    max: (line: L, record: R, at: At<P>) => Loose<Amount | undefined>
    says?: (line: L, max: Amount) => string
  }[]
  /** a tap opens this page; `row` is a record that is handed over */
  open?: (line: L, record: R) => Query
  /** the columns that a line shows in the form, long texts cut short; a tap opens a drawer with all of them */
  brief?: Key<L>[]
}

export interface Form<R, P = object, A extends unknown[] = [record: R, at: At<P>]> {
  /** the query keys that may hold the record's id, first come first taken: ["id", "dataId"] */
  ids?: string[]
  getObj?: (id: string, at: At) => Promise<unknown>
  /** false: a look-up document, nothing can be stored */
  saveOrUpdate?: false | ((record: R) => Promise<unknown>)
  /** fills a new record; functions that fill fields assign them, so that a misspelt name does not compile */
  start?: (record: R, at: At) => Loose<void>
  /**
   * After each load: limits, labels and marks that are no part of the record. A field shows what stands here under its
   * name before the record's own value. Stands before what reads `at.page`.
   */
  beside?: (record: R, at: At) => Loose<P>
  /** false: a page opened for viewing can complete the document and start its approval all the same */
  viewing?: false
  /** whether the form can be edited, instead of the common rule */
  editable?: When<A>
  /** whether "提交" shows, instead of the common rule */
  submit?: When<A>
  /** a section starts at a field */
  sections?: { [title: string]: Key<R> | ({ from: Key<R> } & Rule<A>) }
  required?: Key<R>[]
  rules?: { [K in Key<R>]?: Rule<A> }
  /** two dates that bound each other */
  periods?: [start: Key<R>, end: Key<R>, message?: string][]
  changes?: {
    [K in Key<R>]?: {
      /** parameters for the picker, or the sentence that refuses it */
      before?: (...args: A) => Loose<Query | string>
      clears?: Key<R>[]
      /** a sentence refuses the change; `picked` is the row of a picker */
      after?: (...args: [...A, picked: Query]) => Loose<string | void>
    }
  }
  lines?: {
    [K in keyof R as R[K] extends object[] ? K : never]?: R[K] extends (infer L)[] ? Lines<L, R, P> : never
  }
  /** project fields whose project must not be sealed; 'locked': nor its cost locked */
  project?: { [K in Key<R>]?: ProjectCheck }
  /** run in order after the field rules; a text is shown and stops, false stops silently */
  checks?: ((...args: A) => Loose<string | boolean | void>)[]
  /** touches up the copy that is sent; without it an empty `billDate` becomes today */
  prepare?: (...args: A) => void
  /** pages to go back after saving: 1 */
  leave?: number | ((at: At<P>) => number)
}
export type ProjectCheck = 'sealed' | 'locked' | { is: 'sealed' | 'locked'; says: string }

export interface Bill<F extends Fields, P = object> {
  /** "/service/Entity" */
  api: string
  /** the entity's name unless said; false: never goes through approval */
  processDefKey?: string | false
  startNodeKey?: string
  objOpt: F
  /** the field that holds the document's state: "billStateId", or "supplierBillStateId" on the supplier's side */
  state?: 'billStateId' | 'supplierBillStateId'
  list?: List<RecordOf<F>>
  form?: Form<RecordOf<F>, P>
  /** further pages of the folder, besides index and form; a component of its own gets the definition as `bill` */
  pages?: {
    [name: string]:
      'form' | { list: List<RecordOf<F>> } | { line: keyof F & string } | (() => Promise<{ default: Component }>)
  }
}

/* The same without their own types: what the engine's views work on, since they draw any document. */
/* oxlint-disable typescript/no-explicit-any */
export type AnyBill = Bill<any, any>
export type AnyList = List<any>
export type AnyForm = Form<any, any>
export type AnyLines = Lines<any, any, any>
export type AnyRule = Rule<any[]>
/* oxlint-enable typescript/no-explicit-any */

/** What a definition says of a yes or no: its own answer, or the usual one where it says nothing. */
export const applies = <A extends unknown[]>(given: When<A> | undefined, usual: boolean, ...args: A): boolean =>
  typeof given === 'function' ? given(...args) : (given ?? usual)

export const defineBill = <F extends Fields, P = object>(bill: Bill<F, P>): Bill<F, P> => bill
