import { computed, ref, shallowRef } from 'vue'
import { findStartedTask, isStartUnanswered } from '@/components/process/startOnce'
import { toast, whileLoading } from '@/platform/dialog'
import { usePage } from '@/platform/usePage'
import type { RequestError } from '@/router/axios'
import { OUTCOME_UNKNOWN } from '@/router/tellUnanswered'
import { COMPLETED, EDITING, hasState } from '@/util/states'
import type { At, Query } from '../define'
import { jsonOf, type Draft } from './draft'
import type { BillLoading } from './useBillLoading'
import { COMPLETED_BEFORE } from './useBillStoring'

/** What became of a save. Approval goes on after 'saved' and 'unchanged'. */
export type Outcome = 'saved' | 'unchanged' | 'refused' | 'failed'

/** What a save is on the way to; a plain one has none. */
export type Onward = Exclude<At['action'], '保存'>

interface Saving {
  /** whether what is stored is a try that got no answer */
  isSent(stored: Query): boolean
  /** the lists do not know of it yet */
  arrived(): void
  backToLists(): void
}

/** A save, a completion or the start of an approval to which no answer came, and what became of it. */
export function useEarlierTry({ bill, dataForm }: Draft, steps: BillLoading, { isSent, arrived, backToLists }: Saving) {
  const page = usePage()
  const stateKey = bill.state ?? 'billStateId'
  /** repeats the save that no answer came to */
  const unsent = shallowRef<() => void>()
  /** such a save may have been stored all the same */
  const uncertain = ref(false)
  /** the document as it was when a completion went out to which no answer came */
  let completing: string | undefined

  function answered(): void {
    uncertain.value = false
    completing = undefined
  }

  /** After such a completion the document may be stored for good, and nothing is checked or stored any more. */
  async function isCompleted(leave: boolean): Promise<Outcome | undefined> {
    const { id } = dataForm.value
    if (completing === undefined || !id || hasState(dataForm.value, stateKey, COMPLETED)) return undefined
    const stored = await whileLoading('正在加载...', steps.readWhole(id))
    if (!hasState(stored, stateKey, COMPLETED)) return undefined
    const isLate = completing !== jsonOf(dataForm.value) || !isSent(stored)
    answered()
    arrived()
    if (leave && !isLate) backToLists()
    else await steps.take(stored)
    if (isLate) toast(COMPLETED_BEFORE, 4000)
    return isLate ? 'refused' : 'saved'
  }

  /** After such a start the document may be a draft no longer, and is not stored as one. */
  async function movedOn(action?: Onward): Promise<Outcome | undefined> {
    const { id } = dataForm.value
    if (!hasState(dataForm.value, 'billStateId', EDITING) || !isStartUnanswered(page)) return undefined
    if (hasState(await whileLoading('正在加载...', steps.read(id)), 'billStateId', EDITING)) return undefined
    const changed = steps.differs()
    arrived()
    // With its task the form loads anew by itself
    const task = await findStartedTask(page, id)
    if (task && action === '流转' && !changed) return 'unchanged'
    if (!task) void steps.loadData()
    toast(changed ? '审批已经发起，之后的修改没有保存' : '审批已经发起', 4000)
    return 'refused'
  }

  return {
    unsent,
    /** what is known of that save */
    unsentText: computed(() => `${uncertain.value ? OUTCOME_UNKNOWN : '没有连上服务器'}，填写的内容还在`),
    /** how it ends the next one, where it does */
    outcome: async (leave: boolean, action?: Onward): Promise<Outcome | undefined> =>
      (await isCompleted(leave)) ?? movedOn(action),
    /** `completed` is the document that was to be completed */
    lost({ outcomeUnknown }: RequestError, repeat: () => void, completed?: string): void {
      unsent.value = repeat
      if (!outcomeUnknown) return
      uncertain.value = true
      completing = completed ?? completing
    },
    answered,
  }
}
