import { getObj, putObj, type BaseTaskInfo } from '@/api/admin/sysbasetaskinfo'
import { toast } from '@/platform/dialog'
import { isRefused, RequestError, toldTo } from '@/router/axios'
import { getUserInfo } from '@/store/who'
import { now, today } from '@/util/date'
import { keysOf } from '@/util/list'
import { sameCode } from '@/util/text'

export const folder = '/views/admin/basetaskinfo'

/** The id in the address of a task's page. */
export const idIn = ({ id, dataId }: Readonly<Record<string, string>>): string => id || dataId || ''

export const executorsOf = ({ executeUserId }: { executeUserId?: unknown }): string[] =>
  String(executeUserId ?? '')
    .split(',')
    .filter(Boolean)

export async function readTask(id: string): Promise<BaseTaskInfo> {
  const task = await getObj(id)
  if (!task) throw new RequestError('任务不存在或已被删除', 200)
  return task
}

/**
 * Stores what `change` makes of the task as it stands now, since several people write on it: nothing, when it stands so
 * already. Whoever was faster in the same moment is no reason to give up.
 */
export async function changeTask(
  id: string,
  change: (task: BaseTaskInfo) => Partial<BaseTaskInfo> | undefined,
): Promise<BaseTaskInfo | null> {
  let task = await readTask(id)
  for (;;) {
    const changes = change(task)
    if (!changes) return task
    const next = { ...task, ...changes }
    let refusal = ''
    try {
      return await toldTo(
        (message) => (refusal = message),
        () => putObj(next),
      )
    } catch (error) {
      const now = isRefused(error) && (await readTask(id).catch(() => undefined))
      if (!now || sameCode(now.version, task.version)) {
        if (refusal) toast(refusal)
        throw error
      }
      task = now
    }
  }
}

/** `change` for fields of the task. A try whose answer was lost may have arrived, and is not made again. */
export const into =
  (changes: Partial<BaseTaskInfo>, beside: Partial<BaseTaskInfo> = {}) =>
  (task: BaseTaskInfo) =>
    keysOf(changes).some((key) => !sameCode(changes[key], task[key])) ? { ...changes, ...beside } : undefined

/** A task that the user is about to give. */
export function newTask(taskName = ''): BaseTaskInfo {
  const { id, name } = getUserInfo()
  return {
    id: '',
    version: '',
    taskName,
    taskType: '0',
    taskLevel: '',
    projectName: '',
    projectId: '',
    parentProjectId: '',
    content: '',
    demand: '',
    submitUserId: id,
    submitUserName: name,
    executeUserId: '',
    executeUserName: '',
    pbDate: '',
    pfDate: '',
    abDate: '',
    afDate: '',
    progress: '0',
    state: '',
    submitState: '',
    descriptiion: '',
    examineState: '',
    examineOpinion: '',
    attachment: '',
    attachmentSummary: '',
    parentId: '-1',
    parentName: '',
    billDate: today(),
    createTime: now(),
    billStateId: '0',
    billState: '编辑中',
    taskDailyList: [],
  }
}

/** A part of the task, which its executor gives to others. */
export const partOf = (task: BaseTaskInfo): BaseTaskInfo => ({
  ...task,
  id: '',
  abDate: '',
  afDate: '',
  submitUserId: task.executeUserId,
  submitUserName: task.executeUserName,
  executeUserId: '',
  executeUserName: '',
  parentId: task.id,
  parentName: task.taskName,
})
