/**
 * One document on its form: loaded, filled in, checked, saved, completed, handed to approval.
 * The server's record is kept whole; what the page works out for itself lies beside it.
 */
import { onBeforeMount, ref, shallowRef, watch } from 'vue'
import { getIsProcessByBusinessId } from '@/api/activiti/process'
import { del, entityClient } from '@/api/client'
import { taskOf } from '@/components/process/pageTask'
import { bus } from '@/platform/bus'
import { modal, toast, whileLoading } from '@/platform/dialog'
import { keepThroughReload } from '@/platform/keepThroughReload'
import { leavePage } from '@/platform/pages'
import { onPageBack, usePage } from '@/platform/usePage'
import { RequestError } from '@/router/axios'
import { getProcessFunction } from '@/store/approval'
import { now, today } from '@/util/date'
import { backToast, showToast } from '@/util/prompt'
import { columnsOf, common, type Column } from './columns'
import type { AnyBill, AnyForm, At } from './define'
import { copyOf, linesIn, lineSettings, textOf, type Draft, type Rec } from './draft'
import { COMPLETED, EDITING, states } from './states'
import { useBillChanges } from './useBillChanges'
import { useBillChecks } from './useBillChecks'
import { useBillRights } from './useBillRights'

export type BillForm = ReturnType<typeof useBillForm>

/** What became of a save. Approval goes on after 'saved' and 'unchanged'. */
type Outcome = 'saved' | 'unchanged' | 'refused' | 'failed'

/** What the process bar learns from the form before it acts. */
export interface HookAnswer {
  cancel: boolean
  data?: Rec
}

const COMPLETE = '此操作将完成当前单据的填报，并且数据将不允许再修改, 是否继续?'

/** A state stands in the record as its code and as its word. */
const inState = (key: string, state: string) => ({ [key]: state, [key.replace('Id', '')]: states[state]!.text })

export function useBillForm(bill: AnyBill) {
  const page = usePage()
  const form: AnyForm = bill.form ?? {}
  const stateKey = bill.state ?? 'billStateId'
  const columns = columnsOf(bill.objOpt)

  const draft: Draft = {
    bill,
    columns,
    dataForm: ref({} as Rec),
    status: ref('loading'),
    approval: ref(),
    beside: shallowRef({}),
  }
  const { dataForm, status, approval, beside } = draft
  const rights = useBillRights(draft)
  const changes = useBillChanges(draft, rights)
  const { errors, missed, dataFormValid, projectAllows, passes } = useBillChecks(draft, rights)
  const { at, stores, canChange } = rights

  /** why the document could not be loaded; empty when no answer came */
  const failure = ref('')
  /** the record as it was last loaded or saved; a new one has none, so that it is always saved */
  let oldValue = ''
  /** the record as the user found it */
  let found = ''
  const isChanged = (): boolean => canChange.value && textOf(dataForm.value) !== found
  /** the record as it was typed before a reload, until it stands here again */
  let typed: Rec | undefined = keepThroughReload(() => typed ?? (isChanged() ? dataForm.value : undefined))

  // ---- loading

  /** Once it is stored a record is known by its own id, whatever the address named. */
  const idOf = (): string | undefined =>
    dataForm.value.id || typed?.id || (form.ids ?? ['id', 'dataId']).map((key) => page.options[key]).find(Boolean)

  /** Who fills in a new record. */
  function author(): Partial<Rec> {
    const { user, userId } = at().post
    return { createUser: user, createUserId: userId }
  }

  async function loadData(): Promise<void> {
    status.value = 'loading'
    try {
      const flag = bill.processDefKey === false ? -1 : await getProcessFunction()
      approval.value = flag === undefined ? undefined : flag === '0'
      const id = idOf()
      await take(id ? await read(id) : await begin())
      await resume()
      status.value = 'ready'
    } catch (error) {
      failure.value = !report(error) && error instanceof RequestError ? error.message : ''
      status.value = 'failed'
    }
  }

  async function read(id: string): Promise<Rec> {
    const record = (await (form.getObj?.(id, at()) ?? entityClient(bill.api).getObj(id))) as Rec | undefined
    if (!record) throw new RequestError('单据不存在或已被删除', 200)
    // One that the server has only prepared becomes the user's with the first save
    return record.id ? record : { ...record, ...author() }
  }

  async function begin(): Promise<Rec> {
    const record = {
      ...emptyRecord(columns),
      billDate: today(),
      createTime: now(),
      ...author(),
      ...inState('billStateId', EDITING),
      ...inState(stateKey, EDITING),
    } as Rec
    await form.start?.(record, at())
    return record
  }

  async function show(record: Rec): Promise<void> {
    dataForm.value = record
    beside.value = (await form.beside?.(dataForm.value, at())) ?? {}
  }

  async function take(record: Rec): Promise<void> {
    if (String(record.billStateId) === COMPLETED && bill.processDefKey !== false)
      record.business = await getIsProcessByBusinessId(record.id)
    await show(record)
    found = textOf(dataForm.value)
    oldValue = record.id ? found : ''
  }

  /** What was typed before a reload stands again, unless somebody has changed the document meanwhile. */
  async function resume(): Promise<void> {
    const left = typed
    typed = undefined
    if (!left || left.version !== dataForm.value.version) return
    await show(left)
    toast('已恢复尚未保存的内容')
  }

  onBeforeMount(loadData)
  // An approval that was started here has moved the document on
  watch(() => taskOf(page).taskId, loadData)

  // ---- saving

  let busy = false
  /** files that the server does not have yet; the record needs their ids */
  const uploading = ref(0)
  /** repeats the save that no answer came to */
  const unsent = shallowRef<() => void>()

  const saveOrUpdate = (record: Rec): Promise<unknown> => {
    const client = entityClient(bill.api)
    return form.saveOrUpdate ? form.saveOrUpdate(record) : record.id ? client.putObj(record) : client.addObj(record)
  }

  /** The one road to the server. With an action every rule counts; without one only the project's flags do. */
  async function save(leave: boolean, action?: At['action'], extra: Partial<Rec> = {}): Promise<Outcome> {
    if (busy || !stores || status.value !== 'ready') return 'refused'
    if (uploading.value) {
      showToast('附件还没有传完，请稍候或重试')
      return 'refused'
    }
    busy = true
    unsent.value = undefined
    try {
      if (action && !(await dataFormValid())) return 'refused'
      if (action === '提交' && !(await modal({ title: '', content: COMPLETE }))) return 'refused'
      if (!(await projectAllows())) return 'refused'
      if (action && !(await passes(action))) return 'refused'

      const copy = { ...copyOf(dataForm.value), ...extra } as Rec
      if (form.prepare) form.prepare(copy, { ...at(), action: action ?? '提交' })
      else copy.billDate ||= today()
      // Leaving a new document that nobody touched makes none
      if (textOf(copy) === (leave && !action ? found : oldValue)) {
        if (leave) toast('数据没有修改, 不需要保存.')
        return 'unchanged'
      }

      const saved = await whileLoading('正在保存...', saveOrUpdate(copy))
      if (leave) left()
      else await take({ ...copy, ...(saved && typeof saved === 'object' ? saved : {}) })
      return 'saved'
    } catch (error) {
      if (report(error)) unsent.value = () => void save(leave, action, extra)
      return 'failed'
    } finally {
      busy = false
    }
  }

  /** Every open list of documents follows. */
  function left(): void {
    bus.emit('formBack')
    leavePage(page, typeof form.leave === 'function' ? form.leave(at()) : form.leave)
  }

  const saveData = (leave: boolean): Promise<Outcome> => save(leave)
  const submitHandle = (): Promise<Outcome> => save(true, '提交', inState(stateKey, COMPLETED))

  async function deleteHandle(): Promise<void> {
    if (!(await modal({ content: '删除后不能恢复，确定删除吗？' }))) return
    await whileLoading('正在删除...', del(`${bill.api}/ids`, [dataForm.value.id]))
    left()
  }

  onPageBack(async () => !canChange.value || (await backToast(found, dataForm.value)))

  // ---- approval: what the process bar asks before it acts

  /** Before the approval starts the document is checked and stored. */
  async function start(): Promise<HookAnswer> {
    const outcome = await save(false, '流转')
    const goes = outcome === 'saved' || outcome === 'unchanged'
    return goes ? { cancel: false, data: dataForm.value } : { cancel: true }
  }

  /**
   * Before an approver sends the document on, what he changed is stored. Where he can change nothing, only the
   * document's own checks count: a contract may have come to cost more than is left since it was written.
   */
  async function advance(): Promise<HookAnswer> {
    if (dataForm.value.billStateId !== EDITING && canChange.value) return start()
    try {
      const goes = dataForm.value.billStateId === EDITING || (await passes('流转'))
      return goes ? { cancel: false, data: dataForm.value } : { cancel: true }
    } catch (error) {
      report(error)
      return { cancel: true }
    }
  }

  return {
    ...rights,
    ...changes,
    bill,
    /** those of the option table, and the attachments that every document has */
    columns: columns.some(({ kind }) => kind.is === 'files')
      ? columns
      : [...columns, ...columnsOf({ attachment: common.attachment! })],
    dataForm,
    beside,
    status,
    failure,
    errors,
    missed,
    uploading,
    unsent,
    settingsOf: (key: string) => lineSettings(bill, key),
    linesOf: (key: string) => linesIn(dataForm.value, key),
    loadData,
    dataFormValid,
    saveData,
    submitHandle,
    deleteHandle,
    start,
    advance,
  }
}

/** Texts are empty at first, and every list is there to be added to. */
const emptyRecord = (columns: Column[]): object =>
  Object.fromEntries([
    ...columns
      .filter(({ kind }) => kind.is !== 'composed' && kind.is !== 'signed')
      .map(({ key, kind }) => [key, kind.is === 'lines' ? [] : kind.is === 'within' ? {} : '']),
    ['id', ''],
    ['attachment', ''],
  ])

/** What the server refused has been shown to the user. True when no answer came. */
function report(error: unknown): boolean {
  if (!(error instanceof RequestError)) console.error(error)
  return error instanceof RequestError && error.status === 0
}
