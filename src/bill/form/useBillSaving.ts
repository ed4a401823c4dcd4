import { computed, ref, shallowRef } from 'vue'
import { findStartedTask, isStartUnanswered } from '@/components/process/startOnce'
import type { HookAnswer } from '@/components/process/useProcessBar'
import { bus } from '@/platform/bus'
import { modal, toast, whileLoading, whileStoring } from '@/platform/dialog'
import { leaveForGood, leavePage, PageLeft } from '@/platform/pages'
import { onPageUnload, usePage } from '@/platform/usePage'
import request, { RequestError } from '@/router/axios'
import { OUTCOME_UNKNOWN } from '@/router/tellUnanswered'
import { askToComplete, showToast } from '@/util/prompt'
import { address } from '@/util/query'
import { COMPLETED, EDITING, hasState, inState } from '@/util/states'
import type { AnyForm, At } from '../define'
import { copyOf, isBlank, linesIn, textOf, type Draft, type Rec } from './draft'
import { fillDates } from './fillDates'
import type { BillChanges } from './useBillChanges'
import type { BillChecks } from './useBillChecks'
import type { BillLoading } from './useBillLoading'
import type { BillRights } from './useBillRights'
import { COMPLETED_BEFORE, useBillStoring } from './useBillStoring'

/** What became of a save. Approval goes on after 'saved' and 'unchanged'. */
type Outcome = 'saved' | 'unchanged' | 'refused' | 'failed'

type Steps = BillRights & BillChecks & BillLoading & Pick<BillChanges, 'settled' | 'refuses'>

/** The one road to the server, for creator and approver alike. */
export function useBillSaving(draft: Draft, steps: Steps) {
  const { bill, columns, dataForm, status, uploading } = draft
  const { at, stores, differs } = steps
  const page = usePage()
  const form: AnyForm = bill.form ?? {}
  const stateKey = bill.state ?? 'billStateId'

  let busy = false
  /** something was stored of which the lists do not know yet */
  let untold = false
  /** repeats the save that no answer came to */
  const unsent = shallowRef<() => void>()
  /** a save on the way into approval is repeated with all that follows it */
  let sendOn: (() => void) | undefined
  /** such a save may have been stored all the same */
  const uncertain = ref(false)
  /** the document as it was when a completion went out to which no answer came */
  let completing: string | undefined
  const { store, isSent } = useBillStoring(draft, steps)

  const resends = (): boolean => form.resends === true && steps.editable.value
  const isChange = (action?: At['action']): boolean => action === '提交' || !dataForm.value.id || resends() || differs()

  /** With an action every rule counts; without one only the project's flags do, and what every save asks. */
  async function allowed(action?: At['action']): Promise<boolean> {
    const changed = isChange(action)
    // They may ask the server, and what they have judged must not change meanwhile
    const passes = (own: Parameters<typeof steps.passes>[0]) =>
      whileLoading('正在加载...', steps.passes(own, action ?? '保存', changed))
    if (action && !((await whileLoading('正在加载...', steps.dataFormValid())) && (await passes('checks'))))
      return false
    if (action === '提交' && !(await (form.confirm?.(dataForm.value, at()) ?? askToComplete()))) return false
    if (!(await whileLoading('正在加载...', steps.projectAllows()))) return false
    if (action && !(await passes('questions'))) return false
    return (!action && !changed) || passes('everySave')
  }

  function prepared(extra: Partial<Rec>, action?: At['action']): Rec {
    const copy = { ...copyOf(dataForm.value), ...extra } as Rec
    for (const { key, kind } of columns)
      if (kind.is === 'lines') copy[key] = linesIn(copy, key).filter((line) => !isBlank(line))
    fillDates(draft, steps, copy)
    form.prepare?.(copy, { ...at(), action: action ?? '保存', changed: isChange(action) })
    return copy
  }

  /** After a completion that got no answer the document may be stored for good, and nothing is checked or stored any more. */
  async function isCompleted(leave: boolean): Promise<Outcome | undefined> {
    const { id } = dataForm.value
    if (completing === undefined || !id || hasState(dataForm.value, stateKey, COMPLETED)) return undefined
    const stored = await whileLoading('正在加载...', steps.readWhole(id))
    if (!hasState(stored, stateKey, COMPLETED)) return undefined
    const isLate = completing !== textOf(dataForm.value) || !isSent(stored)
    completing = undefined
    uncertain.value = false
    untold = true
    if (leave && !isLate) left()
    else await steps.take(stored)
    if (isLate) toast(COMPLETED_BEFORE, 4000)
    return isLate ? 'refused' : 'saved'
  }

  /** After a start of its approval that got no answer the document may be a draft no longer, and is not stored as one. */
  async function movedOn(action?: At['action']): Promise<Outcome | undefined> {
    const { id } = dataForm.value
    if (!hasState(dataForm.value, 'billStateId', EDITING) || !isStartUnanswered(page)) return undefined
    if (hasState(await whileLoading('正在加载...', steps.read(id)), 'billStateId', EDITING)) return undefined
    const changed = differs()
    untold = true
    // With its task the form loads anew by itself
    const task = await findStartedTask(page, id)
    if (task && action === '流转' && !changed) return 'unchanged'
    if (!task) void steps.loadData()
    toast(changed ? '审批已经发起，之后的修改没有保存' : '审批已经发起', 4000)
    return 'refused'
  }

  async function save(leave: boolean, action?: At['action'], extra: Partial<Rec> = {}): Promise<Outcome> {
    if (busy || steps.refuses() || status.value !== 'ready' || (!stores && action !== '流转')) return 'refused'
    if (uploading.value) {
      showToast('附件还没有传完，请稍候或重试')
      return 'refused'
    }
    busy = true
    unsent.value = undefined
    let now = ''
    /** whether the lists knew all before this change */
    let wasTold = false
    try {
      if (await steps.losesTask(differs())) return 'refused'
      const state = dataForm.value[stateKey]
      await steps.complete()
      // Somebody has moved the document on, and the form has said so
      if (dataForm.value[stateKey] !== state || status.value !== 'ready') return 'refused'
      await steps.settled()
      const moved = (await isCompleted(leave)) ?? (await movedOn(action))
      if (moved) return moved
      if (!(await allowed(action))) return 'refused'
      const copy = prepared(extra, action)
      // What `prepare` adds is reason enough to store a draft, but no approver writes what he has not touched
      const changed =
        resends() || differs(action === '流转' && !hasState(copy, stateKey, EDITING) ? dataForm.value : copy)
      // A new document is stored as it stands, unless it is merely left
      if (!stores || (!changed && (copy.id || (leave && !action)))) {
        if (leave) toast('数据没有修改, 不需要保存.')
        return 'unchanged'
      }

      now = textOf(dataForm.value)
      const sent = steps.outgoing(copy)
      fillDates(draft, steps, sent, true)
      wasTold = !untold
      untold = true
      const saved = await store(sent)
      uncertain.value = false
      completing = undefined
      if (leave) left()
      else await steps.take(saved)
      return 'saved'
    } catch (error) {
      if (error instanceof PageLeft) return 'refused'
      if (wasTold && !(error instanceof RequestError && error.outcomeUnknown)) untold = false
      if (!(error instanceof RequestError)) {
        console.error(error)
        toast('单据没有保存，请稍后重试')
      } else if (!error.status || error.outcomeUnknown) {
        unsent.value = (action === '流转' && sendOn) || (() => void save(leave, action, extra))
        if (error.outcomeUnknown) uncertain.value = true
        if (error.outcomeUnknown && action === '提交') completing = now
      }
      return 'failed'
    } finally {
      busy = false
    }
  }

  /** Every open list of documents follows. */
  function tell(): void {
    untold = false
    bus.emit('formBack', page)
  }
  function left(): void {
    tell()
    const pages = typeof form.leave === 'function' ? form.leave(at()) : form.leave
    // The browser's forward key would bring a record that was handed over back, as another new one
    if (at().mode === 'add' && page.handed) leaveForGood(page, pages ?? 1)
    else leavePage(page, pages)
  }
  onPageUnload(() => untold && tell())

  async function deleteHandle(): Promise<void> {
    if (!(await modal({ content: '删除后不能恢复，确定删除吗？' }))) return
    const { id } = dataForm.value
    const call = form.remove === 'delObj' ? { url: bill.api + address`/${id}` } : { url: `${bill.api}/ids`, data: [id] }
    untold = true
    const { data: answer } = await whileStoring('正在删除...', request({ ...call, method: 'delete' }))
    if (answer.data) left()
    else toast(answer.msg || '单据没有删除，请稍后重试')
  }

  /** Before approval starts or goes on, the document is checked and what was changed is stored. */
  async function start(): Promise<HookAnswer> {
    const outcome = await save(false, '流转')
    return outcome === 'saved' || outcome === 'unchanged' ? { cancel: false, data: dataForm.value } : { cancel: true }
  }

  return {
    uploading,
    unsent,
    /** what is known of that save */
    unsentText: computed(() => `${uncertain.value ? OUTCOME_UNKNOWN : '没有连上服务器'}，填写的内容还在`),
    /** how "流转" begins */
    sendsOnBy: (begin: () => void) => void (sendOn = begin),
    left,
    saveData: (leave: boolean): Promise<Outcome> => save(leave),
    submitHandle: (): Promise<Outcome> => save(true, '提交', inState(stateKey, COMPLETED)),
    deleteHandle,
    start,
    /** A draft has just come this way, when its approval was started. */
    advance: async (): Promise<HookAnswer> =>
      hasState(dataForm.value, 'billStateId', EDITING) ? { cancel: false, data: dataForm.value } : start(),
  }
}
