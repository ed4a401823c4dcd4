/** What a document is: its option table, and what its list and form do differently from every other. */
import type { BillRecord, DictItem, PsmInfo, SysBusinessConfig } from '@/api/types'
import type { Component } from 'vue'

export type Amount = string | number
type Loose<T> = T | Promise<T>
export type Query = Record<string, unknown>
export type When<A extends unknown[]> = boolean | ((...args: A) => boolean | undefined)
/** a component that loads when it is first shown: `() => import('./Photos.vue')` */
export type View = () => Promise<{ default: Component }>

/** The pickers that most documents open; `pickers.ts` says which component each one is. */
export type PickerName = 'project' | 'supplier' | 'contract' | 'user' | 'person' | 'org' | 'record'
/** Whether a row is taken. After a refusal the picker stays open for another choice. */
export type Accepts = (row: object) => Promise<boolean>
/**
 * Opens any other picker. `limits` is what the field and its `before` say; the answer is one flat row. One that does not
 * ask whether it is accepted is asked about once it is closed.
 */
export type OpenPicker = (limits: Query, record: Query, accepts?: Accepts) => Promise<object | undefined>

/** The most digits before the point and behind it; the latter may be left to a setting of the tenant. */
export type Format = `${number}-${number | 'amountRule' | 'numberRule'}`
/** What can be chosen. Whatever else an entry carries reaches `after` with it. */
export interface Entry {
  label: string
  value: string
  /** it names a stored value, but is no choice */
  unoffered?: boolean
}

declare const holds: unique symbol
/** A field of a record: its label, how it is drawn, the type of its value, and the keys that a picked name brings along. */
export interface Field<V = string, C extends string = never> {
  label: string
  kind: Kind
  /** looked at, never typed, whoever may edit the rest */
  fixed?: true
  /** open all the same where it is required and came empty */
  fillable?: true
  [holds]?: [V, C]
}
export type Kind =
  | { is: 'text'; behind?: string[] }
  | { is: 'long' | 'time' | 'month' | 'year' }
  | { is: 'date'; dayOnly?: true }
  | { is: 'amount' | 'price' | 'quantity' | 'percent' | 'number'; format: Format; unit?: string }
  | { is: 'rate'; retired?: true }
  | { is: 'yesNo' | 'files' | 'signed' | 'rich' | 'hidden' }
  | ({ is: 'code'; dictionary: string; service?: '/pmcommon' } & Choice & Reworking)
  | { is: 'composed'; text(show: (key: string) => string): string }
  | ({ is: 'options'; load(record: Query, at: At): Promise<Entry[]>; by?: string } & Choice)
  | { is: 'pick'; picker: PickerName | OpenPicker; name: string; copy: Record<string, string>; with?: Query }
  | { is: 'lines'; columns: Fields }
  | { is: 'within'; fields: Fields }
  | { is: 'own'; view: View }

/** A field whose value is chosen among entries. */
interface Choice {
  several?: boolean
  /** the field that keeps the label, which shows whenever no entry matches */
  name?: string
  /** a value that no entry has shows as it is stored; else it shows as empty */
  orStored?: true
}

/** How a field departs from its dictionary as everybody gets it. */
export interface Reworking {
  query?: Query
  entries?: (entries: DictItem[]) => Entry[]
}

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
  /** opened from a task that is still to be decided */
  fromTask: boolean
  query: Readonly<Record<string, string>>
  /** the record that the opener handed over */
  row?: Query
  /** in a list: the title of the chosen tab */
  tab?: string
  /** whether the document goes through approval, or went through it */
  approval: boolean
  post: PsmInfo
  tenant: SysBusinessConfig
  /** what the form answers for itself; a field's own rule may differ */
  editable: boolean
  /** the `fillable` fields that came empty */
  gaps: ReadonlySet<string>
  /** the record as it came, a new one as it began */
  came: Readonly<Query>
  /** what `beside` worked out, empty until it is known */
  page: Partial<P>
  /** on the way to a save: what the user is about to do, and whether the record differs from the stored one */
  action: '保存' | '提交' | '流转'
  changed: boolean
  /** opens `page` (a name in this folder, "form" unless said, or a whole path) with the rest as its query; `row` is handed over */
  open(query: Query): void
  ask(question: string): Promise<boolean>
  /** stays until it has been read */
  tell(text: string, button?: string): Promise<unknown>
}

export interface Rule<A extends unknown[]> {
  required?: When<A>
  visible?: When<A>
  /** counts only for someone who may edit or submit the form, or who holds its task */
  editable?: When<A>
  /** false or a sentence refuses what was filled in */
  valid?: (...args: A) => boolean | string
  /** shows the mark of a required field, though an empty one is accepted */
  starred?: When<A>
  /** stands out in red, without keeping anyone from saving */
  marked?: When<A>
  /** what the field is called, when that depends on the record */
  label?: (...args: A) => string
  /** what is said when it is missing, and when `valid` answers false */
  message?: string
}

/** A cell of a card: a field, drawn by its kind, or a text put together from the row. */
export type Cell<R> = Key<R> | ((row: R, show: (key: Key<R>) => string) => string)

/** A state as its card shows it; `name` is one of the class names in `util/states.ts`. */
export interface Stamp {
  name: string
  text: string
}

export interface List<R> {
  /** the address asked for pages, `api` + "/page"; or a call of its own, whose plain list is the whole list */
  fetchList?: string | ((query: Query, at: At) => Promise<{ records: object[]; total?: number } | object[] | undefined>)
  pageSize: number
  /** ["createTime:desc"]; an empty list is not sent */
  orderBy?: string[]
  smartNames: Key<R>[]
  /**
   * How the server compares each column: { createTime: 20, billStateId: 30 }; false: not sent.
   * 10 equals, 20 a date, 30 one of a dictionary's codes, 40 and 42 an organisation's full id or name with all below it.
   * Assumed (docs/first-connection.md): 11 is not, 31 and 43 none of, 12 an amount, 13 not after, 15 not before.
   */
  filterTypes?: Record<string, number> | false
  /** extra query keys, worked out for every request; undefined: ask nothing, show nothing */
  query?: Query | ((at: At) => Loose<Query | undefined>)
  tabs?: Record<string, Query>
  /** a chooser in the head, whose first entry is chosen at first: the query keys of each entry by its text */
  choices?: { label: string; of: Record<string, Query> | (() => Promise<Record<string, Query>>) }
  /** fields that only cards show, or that they read otherwise than the form does */
  fields?: Fields
  /** one or two cells a line, the first line being the title; or a component, which gets `row` and `texts` */
  card?: (Cell<R> | [Cell<R>, Cell<R>])[] | View
  tags?: Cell<R>[]
  /** an amount of 0 is a tag like any other */
  zeroTags?: true
  /** a stamp other than that of the document's `state`, or false for a list without stamps */
  stamp?: false | ((row: R, show: (key: Key<R>) => string) => Stamp | undefined)
  /** what differs from the standard address of a row, as for `at.open`; false, or no answer: a tap opens nothing */
  open?: false | ((row: R, at: At) => Query | undefined)
  /** only the title of a card opens its row, and looks like a link */
  titleOpens?: true
  /** the add button; a function says what differs from its standard address, and no answer hides it */
  add?: boolean | ((at: At) => Query | undefined)
}

type Remake<L> = (lines: L[]) => Omit<L, 'id'>[]

export interface Lines<L, R, P> {
  /** true: by hand; else the lines that each named button adds, or what it makes of those that are there by then */
  add?: true | Record<string, (record: R, at: At<P>) => Loose<Omit<L, 'id'>[] | Remake<L> | undefined>>
  /** without it, lines can be taken away where they can be added */
  removable?: (line: L) => boolean
  /** the columns that can be changed; all of them when lines are added by hand */
  editable?: Key<L>[]
  required?: Key<L>[]
  rules?: { [K in Key<L>]?: Rule<[line: L, record: R, at: At<P>]> }
  /** columns that show something other than what the line holds, such as a field of its document */
  shows?: { [K in Key<L>]?: (line: L, record: R) => unknown }
  /** the column `of` stays within `max`, which may have to be asked for */
  limits?: {
    of: Key<L>
    max: (line: L, record: R, at: At<P>) => Loose<Amount | undefined>
    says: (line: L, max?: Amount) => string
  }[]
  /** a tap opens this page; `row` is a record that is handed over */
  open?: (line: L, record: R) => Query
  /** the columns that a line shows in the form, long texts cut short; a tap opens a drawer with all of them */
  brief?: Key<L>[]
  /** a sentence that a tap shows instead of the line's page or drawer */
  refuses?: (line: L) => string | undefined
}

/** What a tab of a form shows: all fields or all files that no tab names, the approval records, or the named field. */
export type Pane<R> = 'fields' | 'files' | 'approval' | Key<R>
export type Tabs<R> = Record<string, Pane<R> | Pane<R>[]>

/** Something that a form offers besides saving and approval. */
export interface Action<R, P> {
  visible?: When<[record: R, at: At<P>]>
  /** in the menu behind the round button with this icon; without one, a button in the foot */
  icon?: string
  /** `leave` goes back to the lists, which follow; `reload` reads the record again; `valid` runs the field rules */
  run(record: R, at: At<P> & { leave(): void; reload(): Promise<void>; valid(): Promise<boolean> }): unknown
}

export interface Form<R, P = object, A extends unknown[] = [record: R, at: At<P>]> {
  /** the query keys that may hold the record's id, first come first taken: ["id", "dataId"] */
  ids?: string[]
  /** also asked, with an empty id, when a page that adds nothing was handed a row instead of an id */
  getObj?: (id: string, at: At) => Promise<unknown>
  /** false: a look-up document, nothing can be stored */
  saveOrUpdate?: false | ((record: R) => Promise<unknown>)
  /** fills a new record; functions that fill fields assign them, so that a misspelt name does not compile */
  start?: (record: R, at: At) => Loose<void>
  /** fills what a draft lacks, for whoever may store it: it shows at once, and is a change of one that is stored */
  defaults?: (record: R, at: At) => void
  /**
   * What belongs to the record and comes from elsewhere, such as the most that each line may take. It counts as if it had
   * come with the record. The form does not wait for it, a save does.
   */
  adds?: (record: Query, at: At) => Promise<Query | undefined>
  /**
   * After each load: limits, labels and marks that are no part of the record. The form does not wait for them, a save
   * does. A field shows what stands here under its name before the record's own value. Stands before what reads `at.page`.
   */
  beside?: (record: R, at: At) => Loose<P>
  /** the form opens only with what stands beside it, since its fields would say nothing */
  waits?: true
  /**
   * false: a page opened for viewing can complete the document and start its approval all the same;
   * 'ignored': it can also be filled in
   */
  viewing?: false | 'ignored'
  /** who counts as its creator, instead of whoever wrote it */
  author?: When<A>
  /** the creator may also correct what was sent back to the first node */
  returned?: true
  /** the call that deletes a draft, DELETE "/{id}" or "/ids"; without it nothing is deleted */
  remove?: 'delObj' | 'delObjs'
  /** dictionaries are asked with `operateType` "1" unless viewing: only the entries that new documents still get */
  inUse?: true
  /** whether the form can be edited, instead of the common rule */
  editable?: When<A>
  /** whether "提交" shows, instead of the common rule; it never does on a page opened from a task */
  submit?: When<A>
  /** false: neither "流转" nor the menu of its approval is offered; the approval records stay */
  approves?: When<A>
  /** its creator has no work centre: while it is in approval the page looks for his task, and acts on it */
  findsTask?: true
  actions?: Record<string, Action<R, P>>
  /** `usual` is { 基本信息: 'fields', 附件信息: 'files', 审批记录: 'approval' }, as far as the document has them */
  tabs?: (usual: Tabs<R>, ...args: A) => Tabs<R>
  /**
   * A section starts at a field and reaches to the next one; files belong to none. Its fields show and can be edited
   * as it says, and with an `editable` they are required only while that holds.
   */
  sections?: { [title: string]: Key<R> | ({ from: Key<R> } & Pick<Rule<A>, 'visible' | 'editable'>) }
  /** a key that travels with a field, as the id behind a name or the label beside a code, is marked at that field */
  required?: Key<R>[]
  rules?: { [K in Key<R>]?: Rule<A> }
  /** it is no document: its state, its number and who made it show only where the option table names them */
  bare?: true
  /** what is said when fields are missing or wrong, instead of the common sentence */
  incomplete?: (errors: Record<string, string>, at: At<P>) => string
  /** two dates that bound each other; while both are empty, their wheels begin at `day` or at today */
  periods?: [start: Key<R>, end: Key<R>, message?: string, day?: Key<R>][]
  changes?: {
    [K in Key<R>]?: {
      /** parameters for the picker, or the sentence that refuses it */
      before?: (...args: A) => Loose<Query | string>
      /** sees the record as a pick would leave it; a sentence, or a failure, leaves it as it was */
      refuses?: (...args: [...A, picked: Query]) => Loose<string | void>
      /**
       * Emptied when another choice takes the place of a former one. What stood under that stands again when it is
       * picked again, and what was typed before anything was picked stays.
       */
      clears?: Key<R>[]
      /** fills what follows; `picked` is the row of a picker or the chosen entry. A save waits for it. */
      after?: (...args: [...A, picked: Query]) => Loose<void>
      /** when the user leaves its input; a sentence is shown and empties the field */
      left?: (...args: A) => string | void
    }
  }
  lines?: {
    [K in keyof R as R[K] extends object[] ? K : never]?: R[K] extends (infer L)[] ? Lines<L, R, P> : never
  }
  /** project fields whose project must not be sealed; 'locked': nor its cost locked */
  project?: { [K in Key<R>]?: ProjectCheck }
  /** asks whether to complete the document, instead of the usual question */
  confirm?: (...args: A) => Promise<boolean>
  /** run in order after the field rules, before the completion question */
  checks?: ((...args: A) => Loose<Verdict>)[]
  /** asked in order after the completion question and the project's flags */
  questions?: ((...args: A) => Loose<Verdict>)[]
  /** the same, asked by a plain save, too, once something has changed */
  everySave?: ((...args: A) => Loose<Verdict>)[]
  /**
   * The dates that are today's where a draft has none: `billDate`, unless it says which, or false. They show at once, and
   * are a change of a stored draft.
   */
  dated?: Dated<R> | ((...args: A) => Dated<R>)
  /** these dates are filled in with the next change alone, on the way to the server */
  datedLate?: true
  /** whoever may edit the form stores the record with each save, also where nothing has changed */
  resends?: true
  /** touches up the copy that is sent */
  prepare?: (...args: A) => void
  /** pages to go back after saving: 1 */
  leave?: number | ((at: At<P>) => number)
}
type Dated<R> = boolean | Key<R>[]
/** A text is shown and stops, false stops silently. */
export type Verdict = string | boolean | void
export type ProjectCheck = 'sealed' | 'locked' | { is: 'sealed' | 'locked'; says: string }

export interface Bill<F extends Fields, P = object> {
  /** "/service/Entity" */
  api: string
  /** what its pages other than the list are called, when not as their menu is */
  title?: Title
  /** the entity's name unless said; false: never goes through approval */
  processDefKey?: string | false
  startNodeKey?: string
  objOpt: F
  /** the field that holds the document's state: "billStateId", or "supplierBillStateId" on the supplier's side */
  state?: 'billStateId' | 'supplierBillStateId'
  list?: List<RecordOf<F>>
  form?: Form<RecordOf<F>, P>
  /** further pages of the folder; "index" and "form" may be named, too */
  pages?: { [name: string]: FurtherPage<F> }
}

type Title = string | ((at: At) => string)
export type FurtherPage<F extends Fields> =
  /** the form once more */
  | 'form'
  /** the form of another document */
  | AnyBill
  /** another list of this document, or the list `of` another one */
  | { list: List<RecordOf<F>>; title?: Title }
  | { of: AnyBill; title?: Title }
  /** the line that was handed over */
  | { line: keyof F & string; title?: Title }
  /** gets the definition as `bill` */
  | View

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
  typeof given === 'function' ? given(...args) === true : (given ?? usual)

export const defineBill = <F extends Fields, P = object>(bill: Bill<F, P>): Bill<F, P> => bill
