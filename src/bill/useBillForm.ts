/**
 * One document on its form: loaded, filled in, checked, saved, completed, handed to approval.
 * The server's record is kept whole; what the page works out for itself lies beside it.
 */
import { computed, nextTick, onBeforeMount, reactive, ref, shallowRef, watch, type Ref } from 'vue'
import { getIsProcessByBusinessId } from '@/api/activiti/process'
import { del, entityClient } from '@/api/client'
import type { BillRecord } from '@/api/types'
import { taskOf } from '@/components/process/pageTask'
import { bus } from '@/platform/bus'
import { modal, toast, whileLoading } from '@/platform/dialog'
import { backPage } from '@/platform/pages'
import { onPageBack, usePage } from '@/platform/usePage'
import { RequestError } from '@/router/axios'
import { getProcessFunction } from '@/store/approval'
import { now, today } from '@/util/date'
import { backToast, showToast } from '@/util/prompt'
import { billFormMixin } from './billFormMixin'
import { columnsOf, common, idBehind, type Column } from './columns'
import { applies, type AnyBill, type AnyForm, type AnyLines, type AnyRule, type At, type Query } from './define'
import { findErrors, type Errors } from './findErrors'
import { limitRefusal } from './limits'
import { openPicker } from './pickers'
import { projectRefusal } from './projectMsg'
import { draftOrReturned, isCreator } from './rules'
import { COMPLETED, EDITING, states } from './states'
import { useAt } from './useAt'

export type Rec = BillRecord & Record<string, unknown>
export type Line = Record<string, unknown> & { id?: string }

/** What became of a save. Approval goes on after 'saved' and 'unchanged'. */
export type Outcome = 'saved' | 'unchanged' | 'refused' | 'failed'

/** What the process bar learns from the form before it acts. */
export interface HookAnswer {
  cancel: boolean
  data?: Rec
}

/** A state stands in the record as its code and as its word. */
const inState = (key: string, state: string) => ({ [key]: state, [key.replace('Id', '')]: states[state]!.text })
const copyOf = <T>(value: T): T => JSON.parse(JSON.stringify(value)) as T
const textOf = (value: unknown): string => JSON.stringify(value)

export function useBillForm(bill: AnyBill) {
  const page = usePage()
  const form: AnyForm = bill.form ?? {}
  const stateKey = bill.state ?? 'billStateId'
  const startNodeKey = bill.startNodeKey ?? 'userTask1'
  const columns = columnsOf(bill.objOpt)

  const dataForm = ref({}) as Ref<Rec>
  const status = ref<'loading' | 'ready' | 'failed'>('loading')
  /** whether documents of this menu go through approval; undefined: the user has no such menu */
  const approval = ref<boolean>()
  const beside = shallowRef<Record<string, unknown>>({})
  /** the record as it was last loaded or saved; a new one has none, so that it is always saved */
  let oldValue = ''
  /** the record as the user found it */
  let found = ''
  let busy = false

  const at = useAt(() => ({ approval: approval.value === true, editable: editable.value, page: beside.value }))

  // ---- who may do what

  const situation = computed(() => ({
    state: String(dataForm.value.billStateId ?? ''),
    approval: approval.value,
    business: dataForm.value.business === true,
    creator: isCreator(dataForm.value, bareAt()),
  }))
  const bareAt = useAt()
  const viewing = page.options.operateType === 'view'
  const stores = form.saveOrUpdate !== false && (!viewing || form.viewing === false)

  const editable = computed(() => {
    if (viewing || form.saveOrUpdate === false || status.value !== 'ready') return false
    const given = form.editable
    if (typeof given === 'function')
      return given(dataForm.value, { ...bareAt(), approval: approval.value === true, page: beside.value })
    if (given !== undefined) return given
    if (bill.list?.add) return draftOrReturned(startNodeKey)(dataForm.value, bareAt())
    return situation.value.creator && dataForm.value[stateKey] === EDITING
  })

  const ruleOf = (key: string): AnyRule => form.rules?.[key] ?? {}
  const isVisible = (key: string): boolean => applies(ruleOf(key).visible, true, dataForm.value, at())
  const fixed = new Set(columns.flatMap((column) => (column.fixed || column.kind.is === 'shown' ? column.key : [])))
  const isReadOnly = (key?: string): boolean =>
    key
      ? !applies(ruleOf(key).editable, editable.value && !fixed.has(key), dataForm.value, at()) || viewing
      : !editable.value
  const isRequired = (key: string): boolean =>
    applies(
      ruleOf(key).required,
      Boolean(form.required?.includes(key) || idBehind(key, form.required)),
      dataForm.value,
      at(),
    )
  const isMarked = (key: string): boolean => applies(ruleOf(key).marked, false, dataForm.value, at())

  const inApproval = computed(() => bill.processDefKey !== false && billFormMixin.btnState(situation.value))
  const submits = computed(
    () =>
      stores &&
      (form.submit === undefined
        ? billFormMixin.btnIsdis(situation.value)
        : applies(form.submit, true, dataForm.value, at())),
  )
  const approves = computed(() => bill.processDefKey !== false && billFormMixin.processIsdis(situation.value))
  const deletes = computed(
    () => bill.list?.add === true && editable.value && situation.value.state === EDITING && Boolean(dataForm.value.id),
  )

  // ---- loading

  /** Once it is stored a record is known by its own id, whatever the address named. */
  const idOf = (): string =>
    dataForm.value.id || ((form.ids ?? ['id', 'dataId']).map((key) => page.options[key]).find((id) => id) ?? '')

  async function loadData(): Promise<void> {
    status.value = 'loading'
    try {
      const flag = bill.processDefKey === false ? -1 : await getProcessFunction()
      approval.value = flag === undefined ? undefined : flag === '0'
      const id = idOf()
      if (id) {
        const record = await (form.getObj?.(id, bareAt()) ?? entityClient(bill.api).getObj(id))
        if (!record) throw new Error(`no record ${id}`)
        await take(record as Rec)
      } else await begin()
      status.value = 'ready'
    } catch (error) {
      report(error)
      status.value = 'failed'
    }
  }

  async function take(record: Rec): Promise<void> {
    if (String(record.billStateId) === COMPLETED && bill.processDefKey !== false)
      record.business = await getIsProcessByBusinessId(record.id)
    // The server may prepare a new record; it becomes the user's with the first save
    if (!record.id) {
      const { user, userId } = bareAt().post
      Object.assign(record, { createUser: user, createUserId: userId })
    }
    dataForm.value = record
    beside.value = (await form.beside?.(dataForm.value, bareAt())) ?? {}
    found = textOf(dataForm.value)
    oldValue = record.id ? found : ''
  }

  async function begin(): Promise<void> {
    const { post } = bareAt()
    const record = Object.fromEntries(
      columns
        .filter(({ kind }) => kind.is !== 'composed' && kind.is !== 'signed')
        .map(({ key, kind }) => [key, kind.is === 'lines' ? [] : kind.is === 'within' ? {} : '']),
    )
    dataForm.value = {
      ...record,
      id: '',
      attachment: '',
      billDate: today(),
      createTime: now(),
      createUser: post.user,
      createUserId: post.userId,
      ...inState('billStateId', EDITING),
      ...inState(stateKey, EDITING),
    } as Rec
    await form.start?.(dataForm.value, bareAt())
    beside.value = (await form.beside?.(dataForm.value, bareAt())) ?? {}
    oldValue = ''
    found = textOf(dataForm.value)
  }
  onBeforeMount(loadData)
  // An approval that was started here has moved the document on
  watch(() => taskOf(page).taskId, loadData)

  // ---- filling in

  const checked = ref(false)
  const errors = computed<Errors>(() =>
    checked.value ? findErrors(dataForm.value, columns, form, { isVisible, isReadOnly, isRequired }, at()) : {},
  )
  /** the fields that the last check refused */
  const missed = shallowRef<string[]>([])
  /** lines whose sum goes beyond its limit: key of the list, "." and index of the line */
  const refused = reactive<Errors>({})

  const picks: Record<string, number> = {}

  /**
   * Takes a change over together with what follows from it. The rules work on a draft: it is dropped when the same
   * field changed again or was cleared meanwhile, and only what they touched reaches the record.
   */
  async function change(key: string, assign: (draft: Rec) => void, picked: Query = {}): Promise<void> {
    const mine = (picks[key] = (picks[key] ?? 0) + 1)
    const { clears = [], after } = form.changes?.[key] ?? {}
    const before = copyOf(dataForm.value)
    const draft = copyOf(before)
    assign(draft)
    for (const cleared of clears) {
      clear(draft, cleared)
      picks[cleared] = (picks[cleared] ?? 0) + 1
    }
    const refusal = after ? await after(draft, at(), picked) : undefined
    if (mine !== picks[key]) return
    if (refusal) return showToast(refusal)
    for (const name of Object.keys(draft)) {
      if (textOf(draft[name]) !== textOf(before[name])) dataForm.value[name] = draft[name]
    }
  }

  /** Empties a field and what came with it. */
  function clear(draft: Rec, key: string): void {
    const kind = columns.find((column) => column.key === key)?.kind
    draft[key] = kind?.is === 'lines' ? [] : ''
    if (kind?.is === 'pick') for (const name of Object.keys(kind.copy)) draft[name] = ''
  }

  /** A value that was typed or chosen. It shows at once; what follows from it comes when it is known. */
  function setValue(key: string, value: unknown): void {
    dataForm.value[key] = value
    if (form.changes?.[key]) void change(key, () => {})
  }

  async function openPick({ key, kind }: Column): Promise<void> {
    if (kind.is !== 'pick' || isReadOnly(key)) return
    const limits: Query | string | undefined = await form.changes?.[key]?.before?.(dataForm.value, at())
    if (typeof limits === 'string') return showToast(limits)
    const row = await openPicker(kind.picker, { ...kind.with, ...limits }, dataForm.value, kind)
    if (!row) return
    const take = (draft: Rec): void => {
      draft[key] = row[kind.name]
      for (const [name, from] of Object.entries(kind.copy)) draft[name] = row[from] ?? ''
    }
    await change(key, take, row)
  }
  const clearPick = (key: string): Promise<void> => change(key, (draft) => clear(draft, key))

  const linesOf = (key: string): Line[] => (dataForm.value[key] as Line[] | undefined) ?? []
  const settingsOf = (key: string): AnyLines => form.lines?.[key] ?? {}

  /** Whether a cell of a line can be filled in: by its own rule, else with the list. */
  function isTyped(list: string, { key, kind, fixed }: Column, line: Line): boolean {
    const { add, editable: some, rules = {} } = settingsOf(list)
    const usual = !isReadOnly(list) && kind.is !== 'shown' && !fixed && (some?.includes(key) ?? add === true)
    return !viewing && applies((rules as Record<string, AnyRule>)[key]?.editable, usual, line, dataForm.value, at())
  }

  function changeLines(key: string, next: Line[]): void {
    setValue(key, next)
    for (const name of Object.keys(refused)) if (name.startsWith(`${key}.`)) delete refused[name]
  }
  async function addLines(key: string, button?: string): Promise<void> {
    const { add } = settingsOf(key)
    if (add === true || !add || !button) return changeLines(key, [...linesOf(key), {}])
    const draft = copyOf(dataForm.value)
    const more: Line[] | undefined = await add[button]!(draft, at())
    if (more) changeLines(key, [...(draft[key] as Line[]), ...more])
  }

  // ---- checking and saving

  async function dataFormValid(): Promise<boolean> {
    checked.value = true
    for (const name of Object.keys(refused)) delete refused[name]
    if (Object.keys(errors.value).length) {
      missed.value = Object.keys(errors.value)
      showToast()
      void nextTick(() => document.querySelector('.layer:not(.covered) .wrong')?.scrollIntoView({ block: 'center' }))
      return false
    }
    for (const { key, kind } of columns) {
      if (kind.is !== 'lines' || !isVisible(key)) continue
      const refusal = await limitRefusal(linesOf(key), settingsOf(key), dataForm.value, at())
      if (!refusal) continue
      refused[`${key}.${refusal.index}.${refusal.of}`] = refusal.says
      showToast(refusal.says)
      return false
    }
    return true
  }

  async function projectAllows(): Promise<boolean> {
    for (const [key, check] of Object.entries(form.project ?? {})) {
      const id = dataForm.value[key]
      const refusal = id && check ? await projectRefusal(String(id), check) : undefined
      if (refusal) {
        showToast(refusal)
        return false
      }
    }
    return true
  }

  async function passes(action: At['action']): Promise<boolean> {
    for (const check of form.checks ?? []) {
      const answer = await check(dataForm.value, { ...at(), action })
      if (typeof answer === 'string') showToast(answer)
      if (typeof answer === 'string' || answer === false) return false
    }
    return true
  }

  const saveOrUpdate = (record: Rec): Promise<unknown> => {
    const client = entityClient(bill.api)
    return form.saveOrUpdate ? form.saveOrUpdate(record) : record.id ? client.putObj(record) : client.addObj(record)
  }

  /** files that are on their way to the server; the record needs their ids */
  const uploading = ref(0)

  /** repeats the save that no answer came to */
  const unsent = shallowRef<() => void>()

  /** The one road to the server. With an action every rule counts; without one only the project's flags do. */
  async function save(leave: boolean, action?: At['action'], extra: Partial<Rec> = {}): Promise<Outcome> {
    if (busy || !stores || status.value !== 'ready') return 'refused'
    if (uploading.value) {
      showToast('文件还在上传，请稍候')
      return 'refused'
    }
    busy = true
    unsent.value = undefined
    try {
      if (action && !(await dataFormValid())) return 'refused'
      if (action === '提交' && !(await modal({ title: '', content: COMPLETE }))) return 'refused'
      if (!(await projectAllows())) return 'refused'
      if (action && !(await passes(action))) return 'refused'

      const copy: Rec = { ...copyOf(dataForm.value), ...extra } as Rec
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

  function left(): void {
    bus.emit('formBack')
    backPage(typeof form.leave === 'function' ? form.leave(at()) : (form.leave ?? 1))
  }

  const saveData = (leave: boolean): Promise<Outcome> => save(leave)

  const submitHandle = (): Promise<Outcome> => save(true, '提交', inState(stateKey, COMPLETED))

  /** Before the approval starts: the document is checked and stored. */
  async function start(): Promise<HookAnswer> {
    const outcome = await save(false, '流转')
    const goes = outcome === 'saved' || outcome === 'unchanged'
    return goes ? { cancel: false, data: dataForm.value } : { cancel: true }
  }

  /** Before an approver sends the document on: what he changed is stored; where he can change nothing, nothing is. */
  async function advance(): Promise<HookAnswer> {
    const stored = situation.value.state === EDITING || !canChange.value
    return stored ? { cancel: false, data: dataForm.value } : start()
  }
  const canChange = computed(() =>
    columns.some(({ key, kind }) => {
      if (!isReadOnly(key) || kind.is !== 'lines') return !isReadOnly(key)
      const cells = columnsOf(kind.columns)
      return linesOf(key).some((line) => cells.some((cell) => isTyped(key, cell, line)))
    }),
  )

  async function deleteHandle(): Promise<void> {
    if (!(await modal({ content: '删除后不能恢复，确定删除吗？' }))) return
    try {
      await whileLoading('正在删除...', del(`${bill.api}/ids`, [dataForm.value.id]))
      left()
    } catch (error) {
      report(error)
    }
  }

  onPageBack(async () => !editable.value || (await backToast(found, dataForm.value)))

  return {
    bill,
    form,
    columns: [
      ...columns,
      ...(columns.some(({ kind }) => kind.is === 'files') ? [] : columnsOf({ attachment: common.attachment! })),
    ],
    dataForm,
    status,
    beside,
    errors: computed<Errors>(() => ({ ...errors.value, ...refused })),
    at,
    editable,
    inApproval,
    submits,
    approves,
    deletes,
    missed,
    unsent,
    uploading,
    canChange,
    isVisible,
    isReadOnly,
    isRequired,
    isMarked,
    isTyped,
    settingsOf,
    linesOf,
    loadData,
    setValue,
    openPick,
    clearPick,
    changeLines,
    addLines,
    dataFormValid,
    saveData,
    submitHandle,
    start,
    advance,
    deleteHandle,
  }
}

export type BillForm = ReturnType<typeof useBillForm>

/** What the server refused has been shown to the user. True when no answer came. */
function report(error: unknown): boolean {
  if (!(error instanceof RequestError)) console.error(error)
  return error instanceof RequestError && error.status === 0
}

const COMPLETE = '此操作将完成当前单据的填报，并且数据将不允许再修改, 是否继续?'
