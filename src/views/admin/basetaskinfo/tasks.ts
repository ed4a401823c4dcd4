import { getObj, type BaseTaskInfo } from '@/api/admin/sysbasetaskinfo'
import { RequestError } from '@/router/axios'
import { getUserInfo } from '@/store/who'
import { now, today } from '@/util/date'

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
