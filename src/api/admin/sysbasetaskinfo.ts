import { address } from '@/util/query'
import type { DispatchedTask } from '../activiti/work'
import { entityClient, get, getPage, getRows, post, put } from '../client'
import type { PageQuery } from '../types'

/** What somebody reports of his work on a task, and what its dispatcher answers. */
export interface TaskDaily {
  id: string
  /** the task */
  mainId: string
  reportDate: string
  reportContent: string
  /** ids of files, joined by "," */
  attachment: string
  /** the same files, as they are shown */
  attachmentUpload?: { id: string; url: string; name: string }[]
  reportPersonId: string
  reportPerson: string
  replyDate: string
  replyContent: string
  replyPersonId: string
  replyPerson: string
  /** 0: new */
  rowStatus?: number
}

/** A report that was asked for by itself tells of its task, too. */
export interface SingleDaily extends TaskDaily {
  taskName: string
  progress: string | number
  submitUserId: string
}

/** A piece of work that one user hands to others. */
export interface BaseTaskInfo {
  id: string
  version: string
  taskName: string
  /** dictionary "sys_task_type" */
  taskType: string
  /** dictionary "task_level" */
  taskLevel: string
  projectName: string
  projectId: string
  projectCode?: string
  parentProjectId: string
  content: string
  demand: string
  submitUserId: string
  submitUserName: string
  /** ids and names are each joined by "," */
  executeUserId: string
  executeUserName: string
  /** planned and actual start and finish */
  pbDate: string
  pfDate: string
  abDate: string
  afDate: string
  progress: string | number
  /** "0" not started, "1" started, "2" terminated, "3" completed */
  state: string | number
  /** "1": reported as complete, the review is due */
  submitState: string | number
  /** what was done, in the server's spelling */
  descriptiion: string
  /** "1" accepted, "3" to be rectified */
  examineState: string | number
  examineOpinion: string
  attachment: string
  /** files that came with the completion */
  attachmentSummary: string
  /** "-1" unless it is a part of another task */
  parentId: string
  parentName: string
  billDate: string
  createTime: string
  billStateId: string
  billState: string
  taskDailyList: TaskDaily[]
}

const base = '/admin/sysbasetaskinfo'

export const addObj = (task: Omit<BaseTaskInfo, 'id'> & { id: string | null }) => post<BaseTaskInfo>(base, task)
export const { putObj, delObj, delObjs } = entityClient<BaseTaskInfo>(base)
export const { fetchList } = entityClient<DispatchedTask>(base)

/** Nothing for an id that is no task's, such as that of a risk warning. */
export const getObj = (id: string) => get<BaseTaskInfo | null>(base + address`/${id}`)

/** What the user is on a task: holds "execute", "submit", both or neither. */
export const getTaskRole = async (id: string) => (await get<string | null>(base + address`/taskRole/${id}`)) ?? ''
/** Whether all parts of the task are done. */
export const getIsComplate = (id: string) => get<boolean>(base + address`/isCompletedTask/${id}`)
export const updateStateObjs = (id: string, action: 'startTask' | 'terminateTask') =>
  get(base + address`/${id}/${action}`)
export const getChildrenObj = (id: string) => getRows<BaseTaskInfo>(base + address`/getChildrenByParentId/${id}`)

export const getTaskObj = (id: string) => get<SingleDaily | null>(base + address`/daily/${id}`)
export const putTaskObj = (daily: TaskDaily) => put(`${base}/daily`, daily)
export const taskDaily = (query: PageQuery) => getPage<TaskDaily>(`${base}/daily/page`, query)
