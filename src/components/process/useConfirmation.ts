/** One decision on a document: the opinion, where the document goes, and the tasks that follow. */
import { onBeforeMount, ref, watch } from 'vue'
import {
  addObj,
  getCurrentApproval,
  getTaskConfig,
  initTaskConfig,
  putObj,
  type TaskConfig,
  type TaskSource,
} from '@/api/activiti/approval'
import {
  act,
  getDoneTasks,
  getNextTaskNodes,
  type ActionName,
  type NextNode,
  type NodeParams,
} from '@/api/activiti/process'
import { getLoad } from '@/api/activiti/taskConfig'
import { labelOf } from '@/api/admin/dict'
import { entityClient, existing } from '@/api/client'
import type { BillRecord, SysApproval } from '@/api/types'
import { platform } from '@/config'
import { bus } from '@/platform/bus'
import { toast, toastSuccess, whileLoading, whileStoring } from '@/platform/dialog'
import { keptAs } from '@/platform/keepThroughReload'
import { backPage } from '@/platform/pages'
import { onPageBack, usePage } from '@/platform/usePage'
import { createAttempt } from '@/router/attempt'
import { reasonOf } from '@/router/tellUnanswered'
import { getCurrPsmInfo, getUserId } from '@/store/who'
import { now } from '@/util/date'
import { documents } from './documents'
import { isPerson } from './executors'
import { isStartedHere, keepDecided } from './pageTask'
import { NEWEST } from './startOnce'
import { useGivingOut } from './useGivingOut'
import type { Handed } from './useProcessBar'
import { AGREED, verdicts } from './verdicts'

export const titles: Record<ActionName, string> = {
  advance: '流转',
  back: '回退',
  abort: '终止',
  transfer: '转办',
  special: '特批',
}
const isAction = (name: string): name is ActionName => Object.keys(titles).includes(name)

const withPeople = (node: NextNode): NextNode => ({ ...node, executors: node.executors.filter(isPerson) })

/** The portal has no work centre: there a document itself leads to its task. */
const waysOn =
  platform === 'app_supplier'
    ? { unanswered: '请重新打开单据查看', unsent: '可以随时在单据里继续“流转”' }
    : { unanswered: '请在“待办”里查看', unsent: '它在您的“待办”里等待流转' }

export function useConfirmation() {
  const page = usePage()
  const { taskId = '', dataId = '', nodeKey = '', nodeName = '', advanceType = '' } = page.options
  const { processDefKey = '', routePath = '', specialGoods } = page.options
  // Only the process bar opens this page with something in memory
  const handed = page.handed as Handed | undefined

  const status = ref<'loading' | 'ready' | 'failed'>('loading')
  /** why nothing can be decided; empty when no answer came */
  const failure = ref('')
  const dataForm = ref<Partial<SysApproval>>({})
  const userTaskInfos = ref<NextNode[]>([])
  const noticeInfos = ref<NextNode[]>([])
  const taskList = ref<TaskConfig[]>([])
  const showTaskList = ref(false)
  const rememberConfigTask = ref(true)
  /** the server has taken the decision; only the tasks may still have to be given out */
  const decided = ref(false)
  let source: TaskSource
  let stored = ''

  /** What the approver has written waits with his task, while he looks at the document again and through a reload. */
  const written = keptAs<Partial<SysApproval>>(`opinion:${getUserId()}:${taskId}`)
  watch(
    dataForm,
    ({ commonWord, approvalOpinion, approvalDetails }) => {
      if (status.value === 'ready') written.write({ commonWord, approvalOpinion, approvalDetails })
    },
    { deep: true, flush: 'sync' },
  )

  // ---- loading

  /** After a reload nothing is left in memory: the document is asked for by its address. */
  async function loadRow(): Promise<Partial<BillRecord>> {
    if (handed) return handed.row
    const api = await documents.apiOf(`/views${routePath}`)
    return api ? existing(entityClient(api).getObj(dataId)) : {}
  }

  async function load(): Promise<void> {
    status.value = 'loading'
    try {
      const [row, opinion, configs, first, next] = await Promise.all([
        loadRow(),
        getCurrentApproval(nodeKey, dataId, taskId, true),
        // Another service keeps these, and one can decide without them
        getLoad().catch(() => null),
        initTaskConfig().catch(() => null),
        getNextTaskNodes(advanceType, taskId),
      ])
      const { createPsmFullId = '', projectId = '', projectName = '' } = row
      const commonWord = String(opinion?.commonWord || AGREED)
      source = { businessId: dataId, createPsmFullId, projectId, projectName }
      dataForm.value = {
        ...opinion,
        approvalDetails: opinion?.approvalDetails ?? [],
        mainId: dataId,
        taskId,
        nodeKey,
        nodeName,
        commonWord,
        approvalOpinion: labelOf(verdicts, commonWord),
        approvalDate: now(),
        user: getCurrPsmInfo()?.user,
        ...written.read(),
      }
      taskList.value = first ?? []
      // No task is given out unseen
      showTaskList.value = Boolean(configs?.length || first?.length)
      userTaskInfos.value = next.userTaskInfos.map(withPeople)
      noticeInfos.value = next.noticeInfos.map(withPeople)
      status.value = 'ready'
    } catch (error) {
      failure.value = reasonOf(error)
      status.value = 'failed'
    }
  }
  onBeforeMount(load)

  // ---- choosing

  const hasOwnWords = (): boolean => dataForm.value.approvalOpinion !== labelOf(verdicts, dataForm.value.commonWord)

  /** The words follow the verdict until the approver has found his own. */
  function judge(commonWord: string): void {
    if (!hasOwnWords()) dataForm.value.approvalOpinion = labelOf(verdicts, commonWord)
    dataForm.value.commonWord = commonWord
  }

  /** Nodes of one group are chosen together, and only one group is. */
  function choose({ group, checked }: NextNode): void {
    for (const node of userTaskInfos.value) node.checked = node.group === group ? !checked : checked
  }

  /** Tasks that were listed stay as they were filled in; new ones are made ready for this document. */
  async function chooseTasks(chosen: TaskConfig[]): Promise<void> {
    const listed = new Set(taskList.value.map(({ id }) => String(id)))
    const ids = new Set(chosen.map(({ id }) => String(id)))
    const configs = chosen.filter(({ id }) => !listed.has(String(id)))
    const more = configs.length ? await whileLoading('加载中', getTaskConfig({ ...source, configs })) : []
    taskList.value = [...taskList.value.filter(({ id }) => ids.has(String(id))), ...more]
  }

  // ---- deciding: a repeated submit repeats only what has not succeeded

  const paramsOf = (nodes: NextNode[]): NodeParams[] =>
    nodes
      .filter(({ checked }) => checked)
      .map((node) => ({
        ...node,
        routePath: node.routePath ?? handed?.task?.routePath ?? routePath,
        executors: node.executors.map(({ id }) => id),
      }))

  const firstOpinion = createAttempt()
  const decision = createAttempt()
  const followUps = useGivingOut()

  /** An opinion that arrived without an answer is written over: the approver may have changed his words since. */
  async function renewOpinion(): Promise<SysApproval | undefined> {
    const found = await getCurrentApproval(nodeKey, dataId, taskId, true)
    if (!found?.id) return undefined
    const opinion = { ...found, ...dataForm.value, id: found.id } as SysApproval
    return { ...opinion, ...(await putObj(opinion)) }
  }

  async function saveOpinion(): Promise<void> {
    const opinion = dataForm.value
    if (JSON.stringify(opinion) === stored) return
    const saved = await (opinion.id ? putObj(opinion) : firstOpinion.run(() => addObj(opinion), renewOpinion))
    dataForm.value = { ...opinion, ...saved }
    stored = JSON.stringify(dataForm.value)
  }

  async function decide(name: ActionName): Promise<void> {
    const action = {
      processDefKey: handed?.task?.processDefId ?? processDefKey,
      dataId,
      taskInfoParams: paramsOf(userTaskInfos.value),
      noticeInfoParams: paramsOf(noticeInfos.value),
    }
    await decision.run(
      () => act(name, taskId, action),
      async () => (await getDoneTasks(NEWEST)).records.find((task) => String(task.taskId) === taskId),
    )
    decided.value = true
    written.write()
    bus.emit('processBack', { taskId })
  }

  let submitting = false
  async function submit(): Promise<void> {
    if (submitting || status.value !== 'ready' || !isAction(advanceType)) return
    submitting = true
    try {
      await whileStoring('加载中', async () => {
        if (!decided.value) {
          await saveOpinion()
          await decide(advanceType)
        }
        await followUps.giveOut({ ...source, rememberConfigTask: rememberConfigTask.value, task: taskList.value })
      })
    } finally {
      submitting = false
    }
    toastSuccess('提交成功')
    leave()
  }

  /** Back to where the user opened the form from; a forwarded form has one more page below it. */
  function leave(): void {
    backPage(specialGoods === 'true' ? 3 : 2)
    keepDecided(taskId)
  }

  onPageBack(() => {
    // Whoever goes back now would not learn what became of his decision
    if (submitting) return false
    if (decided.value) leave()
    else if (decision.unanswered.value) {
      toast(`不确定审批是否已经提交，${waysOn.unanswered}`, 4000)
      bus.emit('processBack', { taskId })
    } else if (isStartedHere(taskId)) toast(`单据还没有送给审批人，${waysOn.unsent}`, 4000)
    return !decided.value
  })

  return {
    taskId,
    title: isAction(advanceType) ? titles[advanceType] : '审批',
    status,
    failure,
    dataForm,
    userTaskInfos,
    noticeInfos,
    taskList,
    showTaskList,
    rememberConfigTask,
    decided,
    /** the tasks may have been given out, though no answer came */
    tasksUnanswered: followUps.unanswered,
    load,
    hasOwnWords,
    judge,
    choose,
    chooseTasks,
    submit,
  }
}
