import { address } from '@/util/query'
import { entityClient, get, getRows, postRows, put } from '../client'
import type { SysApproval } from '../types'

/** A task that an approval can give to others. */
export interface TaskConfig {
  id: string
  actionName: string
  /** an organisation level, dictionary "org_level" */
  mainLevel: string
  mainRole: string
  /** ids and names are each joined by "," */
  mainUserId: string
  mainUserName: string
  superviseUserId: string
  superviseUserName: string
}

/** The document whose approval gives out tasks. */
export interface TaskSource {
  businessId: string
  createPsmFullId: string
  projectId: string
  projectName: string
}

const base = '/admin/SysApproval'

export const { fetchList, getObj, addObj, putObj, delObj, delObjs } = entityClient<SysApproval>(base)

/** The opinion already stored for a task, or an empty record; on request with the questions to answer. */
export const getCurrentApproval = (nodeKey: string, dataId: string, taskId: string, showReviewDict: boolean) =>
  get<Partial<SysApproval> | null>(base + address`/${nodeKey}/${dataId}/${taskId}`, { showReviewDict })

/** Gives out the chosen tasks. */
export const saveApproval = (tasks: TaskSource & { task: TaskConfig[]; rememberConfigTask: boolean }) =>
  put(`${base}/saveApproval`, tasks)

/** The given tasks, made ready for this document. */
export const getTaskConfig = (tasks: TaskSource & { configs: TaskConfig[] }) =>
  postRows<TaskConfig>('/admin/sysbasetaskinfo/getTaskConfig', tasks)

/** The tasks that an approval starts with. */
export const initTaskConfig = () => getRows<TaskConfig>('/pmcommon/basetaskinfoconfig/initTaskConfig')
