import type { HookAnswer } from '@/components/process/useProcessBar'
import { bus } from '@/platform/bus'
import { modal, toast, whileLoading, whileStoring } from '@/platform/dialog'
import { leaveForGood, leavePage, PageLeft } from '@/platform/pages'
import { onPageUnload, usePage } from '@/platform/usePage'
import request, { RequestError } from '@/router/axios'
import { askToComplete } from '@/util/prompt'
import { address } from '@/util/query'
import { COMPLETED, EDITING, hasState, inState } from '@/util/states'
import type { AnyForm } from '../define'
import { copyOf, isBlank, jsonOf, linesIn, type Draft, type Rec } from './draft'
import { fillDates } from './fillDates'
import type { BillChanges } from './useBillChanges'
import type { BillChecks } from './useBillChecks'
import type { BillLoading } from './useBillLoading'
import type { BillRights } from './useBillRights'
import { useBillStoring } from './useBillStoring'
import { useEarlierTry, type Onward, type Outcome } from './useEarlierTry'

type Steps = BillRights & BillChecks & BillLoading & Pick<BillChanges, 'settled' | 'refuses'>

/** The one road to the server, for creator and approver alike. */
export function useBillSaving(draft: Draft, steps: Steps) {
  const { bill, columns, dataForm, status, uploading } = draft
  const { at, stores, differs } = steps
  const page = usePage()
  const form: AnyForm = bill.form ?? {}
  const stateKey = bill.state ?? 'billStateId'

  let busy = false
  /** a change is on its way, or is looked up; whoever leaves then may have stored it */
  let storing = false
  /** something was stored of which the lists do not know yet */
  let untold = false
  /** a save on the way into approval is repeated with all that follows it */
  let sendOn: (() => void) | undefined
  const { store, isPartial, isSent } = useBillStoring(draft, steps)
  const earlier = useEarlierTry(draft, steps, { isSent, backToLists, arrived: () => void (untold = true) })

  const resends = (): boolean => form.resends === true && steps.editable.value
  const isChange = (action?: Onward): boolean => action === '提交' || !dataForm.value.id || resends() || differs()

  /** With an action every rule counts; without one only the project's flags do, and what every save asks. */
  async function allowed(action?: Onward): Promise<boolean> {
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

  function prepared(extra: Partial<Rec>, action?: Onward): Rec {
    const copy = { ...copyOf(dataForm.value), ...extra } as Rec
    for (const { key, kind } of columns)
      if (kind.is === 'lines') copy[key] = linesIn(copy, key).filter((line) => !isBlank(line))
    fillDates(draft, steps, copy)
    form.prepare?.(copy, { ...at(), action: action ?? '保存', changed: isChange(action) })
    return copy
  }

  async function takeStored(saved: Rec): Promise<void> {
    if (!saved.id) throw new RequestError('no id', 0, true)
    await steps.take(saved)
    // Nobody goes on with a record of which some lines, or its new version, are not known
    if (isPartial(saved)) await whileLoading('正在加载...', steps.loadData())
  }

  async function save(leave: boolean, action?: Onward, extra: Partial<Rec> = {}): Promise<Outcome> {
    if (busy || steps.refuses() || status.value !== 'ready' || (!stores && action !== '流转')) return 'refused'
    if (uploading.value) {
      toast('附件还没有传完，请稍候或重试')
      return 'refused'
    }
    busy = true
    earlier.unsent.value = undefined
    try {
      if (await steps.losesTask(differs())) return 'refused'
      const state = dataForm.value[stateKey]
      await steps.complete()
      // Somebody has moved the document on, and the form has said so
      if (dataForm.value[stateKey] !== state || status.value !== 'ready') return 'refused'
      await steps.settled()
      const known = await earlier.outcome(leave, action)
      if (known) return known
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

      const sent = steps.outgoing(copy)
      fillDates(draft, steps, sent, true)
      storing = true
      const saved = await store(sent)
      untold = true
      earlier.answered()
      if (leave) backToLists()
      else await takeStored(saved)
      return status.value === 'ready' ? 'saved' : 'failed'
    } catch (error) {
      if (error instanceof PageLeft) return 'refused'
      if (!(error instanceof RequestError)) {
        console.error(error)
        toast('单据没有保存，请稍后重试')
      } else if (!error.status || error.outcomeUnknown) {
        const repeat = (action === '流转' && sendOn) || (() => void save(leave, action, extra))
        earlier.lost(error, repeat, action === '提交' ? jsonOf(dataForm.value) : undefined)
        untold ||= error.outcomeUnknown
      }
      return 'failed'
    } finally {
      busy = storing = false
    }
  }

  /** Every open list of documents follows. */
  function tell(): void {
    untold = false
    bus.emit('formBack', page)
  }
  function backToLists(): void {
    tell()
    const pages = typeof form.leave === 'function' ? form.leave(at()) : form.leave
    // The browser's forward key would bring a record that was handed over back, as another new one
    if (at().mode === 'add' && page.handed) leaveForGood(page, pages ?? 1)
    else leavePage(page, pages)
  }
  onPageUnload(() => (untold || storing) && tell())

  async function deleteHandle(): Promise<void> {
    if (!(await modal({ content: '删除后不能恢复，确定删除吗？' }))) return
    const { id } = dataForm.value
    const call = form.remove === 'delObj' ? { url: bill.api + address`/${id}` } : { url: `${bill.api}/ids`, data: [id] }
    untold = true
    const { data: answer } = await whileStoring('正在删除...', request({ ...call, method: 'delete' }))
    if (answer.data) backToLists()
    else toast(answer.msg || '单据没有删除，请稍后重试')
  }

  /** Before approval starts or goes on, the document is checked and what was changed is stored. */
  async function start(): Promise<HookAnswer> {
    const outcome = await save(false, '流转')
    return outcome === 'saved' || outcome === 'unchanged' ? { cancel: false, data: dataForm.value } : { cancel: true }
  }

  return {
    uploading,
    unsent: earlier.unsent,
    unsentText: earlier.unsentText,
    /** how "流转" begins */
    sendsOnBy: (begin: () => void) => void (sendOn = begin),
    backToLists,
    saveData: (leave: boolean): Promise<Outcome> => save(leave),
    submitHandle: (): Promise<Outcome> => save(true, '提交', inState(stateKey, COMPLETED)),
    deleteHandle,
    start,
    /** A draft has just come this way, when its approval was started. */
    advance: async (): Promise<HookAnswer> =>
      hasState(dataForm.value, 'billStateId', EDITING) ? { cancel: false, data: dataForm.value } : start(),
  }
}
