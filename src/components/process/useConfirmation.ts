/** One decision on a document: the opinion, where the document goes, and the tasks that follow. */
import { onBeforeMount, ref } from 'vue'
import type { TaskConfig, TaskSource } from '@/api/activiti/approval'
import { act, type ActionName } from '@/api/activiti/process'
import { entityClient, existing } from '@/api/client'
import type { BillRecord } from '@/api/types'
import { platform } from '@/config'
import { bus } from '@/platform/bus'
import { toast, toastSuccess, whileStoring } from '@/platform/dialog'
import { leavePage } from '@/platform/pages'
import { onPageBack, usePage } from '@/platform/usePage'
import { createAttempt, inTime, type Doubt } from '@/router/attempt'
import { isRefused } from '@/router/axios'
import { reasonOf } from '@/router/tellUnanswered'
import { holdsPost } from '@/store/who'
import { documents } from './documents'
import { DECIDED } from './dropIfDecided'
import { keptWith } from './keptWith'
import { isDecided, isStartedHere, keepDecided } from './pageTask'
import { useFollowUps } from './useFollowUps'
import { useNextNodes, type ChosenNodes } from './useNextNodes'
import { useOpinion, type Written } from './useOpinion'
import type { Handed } from './useProcessBar'
import { findDone, isWaiting } from './waiting'

const titles: Record<ActionName, string> = {
  advance: '流转',
  back: '回退',
  abort: '终止',
  transfer: '转办',
  special: '特批',
}
const isAction = (name: string): name is ActionName => Object.keys(titles).includes(name)

/** The portal has no work centre: there a document itself leads to its task. */
const wayOn = platform === 'app_supplier' ? '可以随时在单据里继续“流转”' : '它在您的“待办”里等待流转'

/** Why a decision has not gone out: what the user is told, or what has failed before it. */
class Unsent extends Error {
  constructor(readonly reason: unknown) {
    super()
  }
}

export function useConfirmation() {
  const page = usePage()
  const { taskId = '', dataId = '', nodeKey = '', nodeName = '', advanceType = '' } = page.options
  const { processDefKey = '', routePath = '', specialGoods } = page.options
  // Only the process bar opens this page with something in memory
  const handed = page.handed as Handed | undefined
  const title = isAction(advanceType) ? titles[advanceType] : '审批'

  const status = ref<'loading' | 'ready' | 'failed'>('loading')
  /** why nothing can be decided; empty when no answer came */
  const failure = ref('')
  /** the server has taken the decision, and the tasks still have to be given out */
  const decided = ref(false)
  let source: TaskSource

  const kept = keptWith(taskId)
  const opinion = useOpinion(
    { mainId: dataId, taskId, nodeKey, nodeName },
    kept.part<Written>(`${advanceType} opinion`),
    kept.part<Written>('answers'),
  )
  const nodes = useNextNodes(advanceType, taskId, kept.part<ChosenNodes>(`${advanceType} nodes`))
  const followUps = useFollowUps(kept, advanceType)
  const { taskList } = followUps

  /** the decision as it went out, until its answer comes */
  const sent = kept.part<string>(`${advanceType} sent`)
  let gone = sent.read()
  let decision = createAttempt(gone !== undefined)

  // ---- loading

  /** After a reload nothing is left in memory: the document is asked for by its address. */
  async function loadRow(): Promise<Partial<BillRecord>> {
    if (handed) return handed.row
    const api = await documents.apiOf(`/views${routePath}`)
    return api ? existing(entityClient(api).getObj(dataId)) : {}
  }

  async function loadSource(): Promise<void> {
    const { createPsmFullId = '', projectId = '', projectName = '' } = await loadRow()
    source = { businessId: dataId, createPsmFullId, projectId, projectName }
  }

  async function load(): Promise<void> {
    status.value = 'loading'
    try {
      // A task that is decided can no longer be asked about
      if (await hasArrived()) {
        await loadSource()
        return resume()
      }
      void followUps.load()
      await Promise.all([opinion.load(), nodes.load(), loadSource()])
      status.value = 'ready'
    } catch (error) {
      failure.value = isRefused(error) && (await waits()) === false ? DECIDED : reasonOf(error)
      status.value = 'failed'
    }
  }
  onBeforeMount(load)

  /** Whether a decision that got no answer did arrive. A task that waits all the same begins anew. */
  async function hasArrived(): Promise<boolean> {
    if (!decision.unanswered.value) return false
    try {
      if (await findDecision()) return true
      decision = createAttempt()
      sent.write()
    } catch {
      // It is looked for again with the next try
    }
    return false
  }

  /** The decision had arrived before the page was opened again. */
  function resume(): void {
    bus.emit('processBack', { taskId })
    followUps.resume()
    if (!taskList.value.length) return finish()
    decided.value = true
    status.value = 'ready'
  }

  // ---- deciding: a repeated submit repeats only what has not succeeded

  /** Handed on, a task may have come back under its own id. */
  const findDecision = async () => ((await isWaiting(taskId)) ? undefined : findDone(taskId))

  /** False when somebody else was first; nothing when it cannot be told, or not in time. */
  async function waits(patient = false): Promise<boolean | undefined> {
    // Whose post it is not learns nothing from his own list
    if (!holdsPost(handed?.psmId)) return undefined
    const reading = isWaiting(taskId)
    const found = await (patient ? reading : inTime(reading)).catch(() => undefined)
    if (found === false) {
      keepDecided(taskId)
      bus.emit('processBack', { taskId })
    }
    return found
  }

  const choices = () => nodes.params(handed?.task?.routePath ?? routePath)
  const asText = (): string => JSON.stringify([opinion.written(), choices()])

  /** An opinion stands in the record for good, so it is stored only where the decision can be made. */
  async function send(name: ActionName, doubt: Doubt): Promise<void> {
    // What a colleague has decided with is not written over
    const mayDecide = await waits(Boolean(opinion.dataForm.value.id))
    if (mayDecide === false) throw new Unsent(DECIDED)
    const missing = nodes.missing()
    if (missing) throw new Unsent(missing)
    await opinion.save(Boolean(decision.unanswered.value)).catch((error: unknown) => {
      throw new Unsent(error)
    })
    gone = asText()
    sent.write(gone)
    followUps.keep()
    const change = () =>
      act(name, taskId, { processDefKey: handed?.task?.processDefId ?? processDefKey, dataId, ...choices() })
    await (mayDecide ? doubt(change) : change())
  }

  async function decide(name: ActionName): Promise<void> {
    try {
      await decision.run<unknown>((doubt) => send(name, doubt), findDecision)
    } catch (error) {
      if (!decision.unanswered.value) sent.write()
      // Whoever decides beside him changes where the document goes
      if (isRefused(error) && (await waits()) !== false) await nodes.load().catch(() => {})
      throw error
    }
  }

  let submitting = false
  let outcome = '提交成功'
  async function submit(): Promise<void> {
    if (submitting || status.value !== 'ready' || !isAction(advanceType)) return
    submitting = true
    try {
      if (!(await followUps.seen())) return toast('请先确认后续任务，再提交')
      await whileStoring('加载中', async () => {
        if (!decided.value) {
          await decide(advanceType)
          if (gone !== asText()) outcome = '审批已经提交，之后的修改没有生效'
          bus.emit('processBack', { taskId })
        }
        await followUps.giveOut(source).catch((error: unknown) => {
          decided.value = true
          throw error
        })
      })
      finish()
    } catch (error) {
      if (!(error instanceof Unsent)) throw error
      if (typeof error.reason !== 'string') throw error.reason
      toast(error.reason)
    } finally {
      submitting = false
    }
  }

  function finish(): void {
    toastSuccess(outcome)
    leave()
  }

  /** Back to where the user opened the form from; a forwarded form has one more page below it. */
  function leave(): void {
    kept.forget()
    leavePage(page, specialGoods === 'true' ? 3 : 2)
    // Handed on, it may come back under its own id
    if (advanceType !== 'transfer') keepDecided(taskId)
  }

  onPageBack(async () => {
    if (decided.value) leave()
    else if (decision.unanswered.value && !isDecided(taskId)) {
      // The tasks that follow a decision can only be given out from here
      if (status.value === 'ready' && (await whileStoring('加载中', inTime(findDecision())).catch(() => {}))) {
        resume()
        return false
      }
      const left = taskList.value.length ? '，后续任务还没有派发' : ''
      toast(`不确定审批是否已经提交${left}，请点“${title}”查看`, 4000)
      bus.emit('processBack', { taskId })
    } else if (isStartedHere(taskId) && !isDecided(taskId)) toast(`单据还没有送给审批人，${wayOn}`, 4000)
    return !decided.value
  })

  return {
    taskId,
    title,
    status,
    failure,
    dataForm: opinion.dataForm,
    userTaskInfos: nodes.userTaskInfos,
    noticeInfos: nodes.noticeInfos,
    followUps,
    taskList,
    decided,
    load,
    hasOwnWords: opinion.hasOwnWords,
    judge: opinion.judge,
    choose: nodes.choose,
    chooseTasks: (chosen: TaskConfig[]) => followUps.choose(chosen, source),
    submit,
  }
}
