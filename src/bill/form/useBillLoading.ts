import { onBeforeMount, ref, watch } from 'vue'
import { getIsProcessByBusinessId } from '@/api/activiti/process'
import { entityClient } from '@/api/client'
import { taskOf } from '@/components/process/pageTask'
import { toast } from '@/platform/dialog'
import { keepThroughReload } from '@/platform/keepThroughReload'
import { onPageBack, onPageShow, onStored, usePage } from '@/platform/usePage'
import { RequestError } from '@/router/axios'
import { heldIds } from '@/router/useAdding'
import { getProcessFunction } from '@/store/approval'
import { now, today } from '@/util/date'
import { askToLeave, tellResumed } from '@/util/prompt'
import { topPage } from '@/platform/pages'
import { COMPLETED, EDITING, hasState, inState } from '@/util/states'
import type { AnyForm, Query } from '../define'
import { copyOf, emptied, jsonOf, type Draft, type Rec } from './draft'
import { joined } from './joined'
import { fromServer, toServer } from '../serverRecord'
import { createAside } from './createAside'
import { fillDates } from './fillDates'
import type { BillRights } from './useBillRights'
import { usePageTask } from './usePageTask'

export type BillLoading = ReturnType<typeof useBillLoading>

/** Kinds that are drawn from something else, and are no key of a new record. */
const DRAWN = new Set(['composed', 'signed', 'own'])

/** Brings the document onto its form, a stored one or a new one, and knows what has been changed since. */
export function useBillLoading(draft: Draft, rights: BillRights) {
  const { at, canChange, drafts } = rights
  const { bill, columns, dataForm, status, approvalSwitch, beside, taken, uploading } = draft
  const stateKey = bill.state ?? 'billStateId'
  const page = usePage()
  const form: AnyForm = bill.form ?? {}

  /** why the document could not be loaded; empty when no answer came */
  const failure = ref('')
  /** the record as the server sent it last */
  let stored: Query = {}
  /** the record as the user found it, with its defaults */
  let found = ''
  /** a record of the form in the server's own words */
  const outgoing = (record: Rec) => toServer(record, stored, columns) as Rec
  const differs = (record: Rec = dataForm.value): boolean =>
    jsonOf(record) !== taken.value && jsonOf(outgoing(record)) !== jsonOf(stored)
  /** a document that was begun here, and is known by no address */
  const begun = keepThroughReload(() => (at().mode === 'add' && dataForm.value.id) || undefined, 'id')
  /** the record as it was typed before a reload, until it stands here again */
  let typed: Rec | undefined = keepThroughReload(
    () => typed ?? (canChange.value && jsonOf(dataForm.value) !== found && differs() ? dataForm.value : undefined),
  )
  /** files that were on their way when a reload came */
  const lostFiles = keepThroughReload(() => uploading.value || undefined, 'files')

  const task = usePageTask(draft, rights)

  /** Once it is stored a record is known by its own id, whatever the address named. */
  const idOf = (): string | undefined =>
    dataForm.value.id ||
    typed?.id ||
    begun ||
    (form.ids ?? ['id', 'dataId']).map((key) => page.options[key]).find(Boolean)

  /** Who fills in a new record. */
  function author(): Partial<Rec> {
    const { user, userId } = at().post
    return { createUser: user, createUserId: userId }
  }

  async function loadSwitch(): Promise<void> {
    const flag = bill.processDefKey === false ? -1 : await getProcessFunction()
    approvalSwitch.value = flag === undefined ? undefined : String(flag) === '0'
  }

  /** Nothing when it cannot be told. */
  const wentThroughApproval = (id: string): Promise<boolean | undefined> =>
    getIsProcessByBusinessId(id).catch(() => undefined)

  async function loadData(): Promise<void> {
    status.value = 'loading'
    try {
      const id = idOf()
      const overRow = form.getObj && at().row && at().mode !== 'add'
      // Lists open what is completed for viewing, so its past is asked for beside it; a row without a record is "null"
      const viewed =
        id && id === page.options.id && id !== 'null' && at().mode === 'view' && bill.processDefKey !== false
      const past = viewed ? wentThroughApproval(id) : undefined
      const switched = loadSwitch()
      switched.catch(() => {})
      const record = id || overRow ? await read(id ?? '') : undefined
      // Only the buttons of a draft hang on the switch
      if (String(record?.billStateId ?? EDITING) === EDITING) await switched
      if (record) await take(record, String(record.id) === id ? past : undefined)
      else await begin()
      status.value = 'ready'
      fillDefaults()
      task.ask()
      // With a task the form loads anew by itself
      if (record) aside.read(task.finds(record), () => {})
    } catch (error) {
      if (!(error instanceof RequestError)) console.error(error)
      failure.value = error instanceof RequestError && error.status ? error.message : ''
      status.value = 'failed'
    }
  }

  async function read(id: string): Promise<Query> {
    const record = (await (form.getObj ? form.getObj(id, at()) : entityClient(bill.api).getObj(id))) as Query | null
    if (!record) throw new RequestError('单据不存在或已被删除', 200)
    // One that the server has only prepared becomes the user's with the first save
    return record.id ? record : { ...record, ...author() }
  }

  /** The same with what belongs to it and comes from elsewhere, as the form holds it. */
  async function readWhole(id: string): Promise<Query> {
    const record = await read(id)
    return { ...record, ...(await form.adds?.(record, at()).catch(() => undefined)) }
  }

  async function begin(): Promise<void> {
    const blank = {
      ...Object.assign({}, ...columns.filter(({ kind }) => !DRAWN.has(kind.is)).map(emptied)),
      id: '',
      billCode: '',
      attachment: '',
      billDate: today(),
      createTime: now(),
      ...author(),
      ...inState('billStateId', EDITING),
      ...inState(bill.state ?? 'billStateId', EDITING),
    }
    const record = copyOf(blank)
    const started = form.start?.(record, at())
    const drawn = copyOf(record)
    await take(drawn)
    if (!started) return
    const again = async () => {
      const anew = copyOf(blank)
      await form.start!(anew, at())
      return anew
    }
    aside.read(
      started.then(() => record),
      (known) => fillIn(known, drawn),
      again,
    )
  }

  /** What a new record begins with and was not known at once. Whoever has chosen one of its values needs none of the others. */
  function fillIn(record: Query, drawn: Query): void {
    const before = JSON.parse(found) as Rec
    const news = Object.entries(asForm(record)).filter(([key]) => jsonOf(record[key]) !== jsonOf(drawn[key]))
    if (news.some(([key]) => jsonOf(dataForm.value[key]) !== jsonOf(before[key]))) return
    const values = Object.fromEntries(news)
    Object.assign(dataForm.value, values)
    // A project counts as if it had been picked
    if (!values.projectId) found = taken.value = jsonOf({ ...before, ...values })
  }

  const aside = createAside()

  async function show(record: Rec): Promise<void> {
    if (dataForm.value.id !== record.id) beside.value = {}
    dataForm.value = record
    aside.renew()
    const ask = () => form.beside?.(dataForm.value, at())
    const known = ask()
    if (known instanceof Promise && !form.waits)
      aside.read(
        known,
        (rest) => (beside.value = rest ?? {}),
        async () => ask(),
      )
    else beside.value = (await known) ?? {}
  }

  const asForm = (record: Query): Rec => fromServer(JSON.parse(jsonOf(record)) as Query, columns) as Rec

  /** From here on this is the record as the server has it. */
  async function take(record: Query, past?: Promise<boolean | undefined>): Promise<void> {
    if (hasState(record, 'billStateId', COMPLETED) && bill.processDefKey !== false)
      record.business = (await (past ?? wentThroughApproval(String(record.id)))) ?? approvalSwitch.value === true
    // The form works on its own copy, also of the lists that it does not know
    stored = record
    heldIds.add(String(record.id))
    await show(asForm(record))
    found = taken.value = jsonOf(dataForm.value)
    await resume()
    const { adds } = form
    const ask = async () => adds?.(record, at())
    if (adds && record.id) aside.read(ask(), (more) => join({ ...record, ...more }), ask)
  }

  /** The same record with more in it; what was filled in meanwhile stays. */
  function join(record: Query): void {
    const before = JSON.parse(taken.value) as Rec
    const after = asForm(record)
    found = jsonOf(joined(JSON.parse(found), before, after))
    Object.assign(dataForm.value, joined(dataForm.value, before, after))
    stored = record
    taken.value = jsonOf(after)
  }

  function fillDefaults(): void {
    if (jsonOf(dataForm.value) !== found) return
    fillDates(draft, rights, dataForm.value)
    if (drafts.value) form.defaults?.(dataForm.value, at())
    found = jsonOf(dataForm.value)
    // They are no reason to store a record that does not exist yet
    if (!dataForm.value.id) taken.value = found
  }

  /** What was typed before a reload stands again, unless somebody has changed the document meanwhile. */
  async function resume(): Promise<void> {
    const left = typed
    typed = undefined
    if (!left || left.version !== dataForm.value.version || left[stateKey] !== dataForm.value[stateKey]) return
    await show(left)
    tellResumed(Boolean(lostFiles))
  }

  onBeforeMount(loadData)
  // An approval that was started here has moved the document on
  watch(() => taskOf(page).taskId, loadData)
  /** whether something was filled in that would be lost with the page */
  const unsaved = (): boolean =>
    uploading.value > 0 || (canChange.value && differs() && jsonOf(dataForm.value) !== found)
  onPageBack(async () => !unsaved() || askToLeave())

  /** A page over this one may have stored something into its record. */
  let stale = false
  function renew(): void {
    const { id } = dataForm.value
    if (!stale || !id || status.value !== 'ready' || topPage() !== page) return
    stale = false
    const fresh = readWhole(id).catch((error: unknown) => {
      stale = true
      throw error
    })
    aside.read(fresh, async (record) => {
      if (asForm(record)[stateKey] === dataForm.value[stateKey])
        return join({ ...record, business: dataForm.value.business })
      if (unsaved()) toast('单据的状态已有变化，之后的修改没有保存', 4000)
      await loadData()
    })
  }
  onStored((by) => {
    if (by === page) return
    stale = true
    renew()
  })
  onPageShow(() => (status.value === 'failed' ? void loadData() : renew()))

  return {
    failure,
    loadData,
    read,
    readWhole,
    take,
    differs,
    unsaved,
    outgoing,
    losesTask: task.losesTask,
    /** when the record is as it is stored, and all that the rules may ask of `at.page` is known */
    complete(): Promise<unknown> {
      renew()
      return aside.complete()
    },
  }
}
