import { ref, watch } from 'vue'
import { addObj, getCurrentApproval, putObj } from '@/api/activiti/approval'
import { labelOf } from '@/api/admin/dict'
import type { SysApproval } from '@/api/types'
import { createAttempt } from '@/router/attempt'
import { getCurrPsmInfo } from '@/store/who'
import { now } from '@/util/date'
import { validatenull } from '@/util/validate'
import type { Part } from './keptWith'
import { AGREED, verdicts } from './verdicts'

type Task = Pick<SysApproval, 'mainId' | 'taskId' | 'nodeKey' | 'nodeName'>
export type Written = Partial<Pick<SysApproval, 'commonWord' | 'approvalOpinion' | 'approvalDetails'>>

const unanswered = { reviewConclusion: '', reviewConclusionId: '', attachment: '' }

/** What an approver says to a document. His answers to its questions hold whatever he then does with it. */
export function useOpinion(task: Task, kept: Part<Written>, answers: Part<Written>) {
  const dataForm = ref<Partial<SysApproval>>({})
  const written = (): Written => {
    const { commonWord, approvalOpinion, approvalDetails } = dataForm.value
    return { commonWord, approvalOpinion, approvalDetails }
  }
  let loaded = false
  function keep(): void {
    const { approvalDetails, ...words } = written()
    kept.write(words)
    answers.write({ approvalDetails })
  }
  watch(dataForm, () => loaded && keep(), { deep: true, flush: 'sync' })

  const read = () => getCurrentApproval(task.nodeKey, task.mainId, task.taskId, true)

  async function load(): Promise<void> {
    const opinion = await read()
    const { user, psmFullName } = getCurrPsmInfo() ?? {}
    // A colleague may have left one at the same task, and not sent it
    const ofAnother = Boolean(opinion?.id) && opinion?.user !== user
    const commonWord = String((!ofAnother && opinion?.commonWord) || AGREED)
    const details = opinion?.approvalDetails ?? []
    loaded = false
    dataForm.value = {
      ...opinion,
      approvalDetails: ofAnother ? details.map((item) => ({ ...item, ...unanswered })) : details,
      ...task,
      commonWord,
      approvalOpinion: labelOf(verdicts, commonWord),
      approvalDate: now(),
      user,
      psmFullName,
      ...kept.read(),
      ...answers.read(),
    }
    loaded = true
  }

  const hasOwnWords = (): boolean => dataForm.value.approvalOpinion !== labelOf(verdicts, dataForm.value.commonWord)

  /** The words follow the verdict until the approver has found his own. */
  function judge(commonWord: string): void {
    if (!hasOwnWords()) dataForm.value.approvalOpinion = labelOf(verdicts, commonWord)
    dataForm.value.commonWord = commonWord
  }

  const first = createAttempt()
  let stored = ''

  /** An opinion that arrived without an answer is written over: the approver may have changed his words since. */
  async function renew(): Promise<SysApproval | undefined> {
    const found = await read()
    if (!found?.id) return undefined
    const opinion = { ...found, ...dataForm.value, id: found.id } as SysApproval
    return { ...opinion, ...(await putObj(opinion)) }
  }

  /** `anew`: a colleague may have written over it since. */
  async function save(anew: boolean): Promise<void> {
    const opinion = dataForm.value
    if (!anew && JSON.stringify(opinion) === stored) return
    const saved = await (opinion.id ? putObj(opinion) : first.run(() => addObj(opinion), renew))
    // A server may answer without the questions, or without anything
    const told = Object.entries(saved ?? {}).filter(([, value]) => !validatenull(value))
    dataForm.value = { ...opinion, ...Object.fromEntries(told) }
    stored = JSON.stringify(dataForm.value)
  }

  return { dataForm, written, load, hasOwnWords, judge, save }
}
