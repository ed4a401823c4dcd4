import { getObj, putObj, type BaseTaskInfo } from '@/api/admin/sysbasetaskinfo'
import { RequestError } from '@/router/axios'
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
 * Lays changes over the task as it stands now: several people write on it. A change whose answer was lost may have
 * arrived, and is not made again.
 */
export async function changeTask(
  id: string,
  changes: Partial<BaseTaskInfo>,
  beside: Partial<BaseTaskInfo> = {},
): Promise<BaseTaskInfo | null> {
  const task = await readTask(id)
  const arrived = keysOf(changes).every((key) => sameCode(changes[key], task[key]))
  return arrived ? task : putObj({ ...task, ...changes, ...beside })
}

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
