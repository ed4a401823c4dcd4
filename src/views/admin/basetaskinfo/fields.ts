/*
 * Describes a task's fields once for the forms that give it and those that report on it. objOpt
 * holds what is asked for and outcome what came of it; the two column sets come from objOpt and
 * differ only in how executors are picked. The names in required and smartNames refer to the same
 * fields.
 */
import { IN_WORK } from '@/api/project/PmProjectInfo'
import { columnsOf, type Column } from '@/bill/columns'
import type { OpenPicker } from '@/bill/define'
import { code, date, long, percent, picker, project, shown, time, type UserRow } from '@/bill/kinds'
import { pick } from '@/components/picker/pick'
import { executorsOf } from './tasks'

/**
 * The present executors are passed as the picker's selection, and the dialog's code is loaded only
 * when it is opened.
 */
const executor: OpenPicker = async (_, task) =>
  pick(() => import('@/components/picker/SelectUser.vue'), { selectData: executorsOf(task) })

/** What a task says. */
export const objOpt = {
  parentName: shown('上级任务'),
  taskName: '任务名称',
  taskType: code('任务类型', 'sys_task_type'),
  taskLevel: code('任务级别', 'task_level'),
  projectName: project('项目名称', {}, { state: IN_WORK }),
  content: long('任务内容'),
  demand: long('任务要求'),
  submitUserName: shown('派发人'),
  executeUserName: picker<UserRow>(executor, 'name')('执行人', { executeUserId: 'userId' }),
  pbDate: time('计划开始日期'),
  pfDate: time('计划完成日期'),
}
/** What became of it. */
export const outcome = {
  abDate: date('实际开始日期'),
  afDate: date('实际完成日期'),
  progress: percent('任务进度'),
  submitState: code('提交状态', 'task_submit_state'),
  descriptiion: long('完成情况说明'),
  examineState: code('审核状态', 'task_examine_state_list'),
  examineOpinion: long('整改意见'),
}

export const columns = columnsOf(objOpt)

/**
 * Folds several users into one row shaped like a single user, so the same picker kind serves both
 * column sets.
 */
const executors: OpenPicker = async (_, task) => {
  const selectData = executorsOf(task)
  const users = await pick(() => import('@/components/picker/SelectUsers.vue'), { selectData })
  // Users 甲 with id 3 and 乙 with id 7 become name '甲,乙' and userId '3,7', both in the same order.
  // A falsy answer from the picker is passed on unchanged.
  return users && { name: users.map(({ name }) => name).join(','), userId: users.map(({ userId }) => userId).join(',') }
}
/** The same where a task may go to several users. */
export const columnsForSeveral: Column[] = columnsOf({
  ...objOpt,
  executeUserName: picker<UserRow>(executors, 'name')('执行人', { executeUserId: 'userId' }),
})

/**
 * The satisfies clause makes the compiler refuse a name that is not a key of objOpt.
 */
export const required = [
  'taskName',
  'taskLevel',
  'content',
  'demand',
  'executeUserName',
  'pbDate',
  'pfDate',
] as const satisfies (keyof typeof objOpt)[]

export const smartNames = ['taskName', 'content', 'demand', 'submitUserName', 'executeUserName']
