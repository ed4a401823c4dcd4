import type { BaseTaskInfo, TaskDaily } from '@/api/admin/sysbasetaskinfo'
import { bus } from '@/platform/bus'
import { RequestError } from '@/router/axios'
import { getCurrPsmInfo, getUserInfo } from '@/store/who'
import { now } from '@/util/date'
import { sameCode } from '@/util/text'
import { changeTask } from '../tasks'

/** "add": a new report; "edit": the dispatcher answers it; "view": it is read, by its writer also corrected. */
export type DailyMode = 'add' | 'edit' | 'view'

function author() {
  const { id, name } = getUserInfo()
  const { userId = id, user = name } = getCurrPsmInfo() ?? {}
  return { userId: String(userId), user }
}

export const newDaily = (mainId: string): TaskDaily => ({
  id: '',
  mainId,
  reportDate: now(),
  reportContent: '',
  attachment: '',
  reportPersonId: author().userId,
  reportPerson: author().user,
  replyDate: '',
  replyContent: '',
  replyPersonId: '',
  replyPerson: '',
  rowStatus: 0,
})

/** How the user opens a report of a task that `submitUserId` has given. */
export function openDaily<D extends TaskDaily>(daily: D, submitUserId: string): { mode: DailyMode; daily: D } {
  const { userId, user } = author()
  if (String(submitUserId) !== userId || daily.replyContent) return { mode: 'view', daily }
  return { mode: 'edit', daily: { ...daily, replyDate: now(), replyPersonId: userId, replyPerson: user } }
}

/** What the user may write into a report. */
export function dailyRights(
  { reportPersonId }: Pick<TaskDaily, 'reportPersonId'>,
  mode: DailyMode,
  me = author().userId,
) {
  const own = String(reportPersonId) === me
  return { report: own || mode === 'add', reply: mode === 'edit', saves: own || mode !== 'view' }
}

interface Written {
  report: boolean
  reply: boolean
}
/** What the user has written into a report. The rest of it is others' affair, and may have changed meanwhile. */
export function writtenIn(daily: TaskDaily, { report, reply }: Written): Partial<TaskDaily> {
  const { reportContent, attachment, attachmentUpload, replyContent, replyDate, replyPersonId, replyPerson } = daily
  return {
    ...(report && { reportContent, attachment, attachmentUpload }),
    ...(reply && { replyContent, replyDate, replyPersonId, replyPerson }),
  }
}

/** A new report may stand among them already, from a save without an answer: writer and time tell it. */
export function withReport(reports: TaskDaily[], daily: TaskDaily, rights: Written): TaskDaily[] {
  const place = reports.findIndex((one) =>
    daily.id
      ? sameCode(one.id, daily.id)
      : sameCode(one.reportPersonId, daily.reportPersonId) && one.reportDate === daily.reportDate,
  )
  if (place >= 0) return reports.map((one, i) => (i === place ? { ...one, ...writtenIn(daily, rights) } : one))
  if (daily.id) throw new RequestError('这条日报已被删除', 200)
  return [...reports, daily]
}

/** Changes the reports of a task, and answers it as it is then. */
export async function changeReports(
  taskId: string,
  change: (reports: TaskDaily[]) => TaskDaily[],
  progress?: string | number,
): Promise<BaseTaskInfo | null> {
  const changed = await changeTask(taskId, (task) => ({
    progress: progress ?? task.progress,
    taskDailyList: change(task.taskDailyList ?? []),
  }))
  bus.emit('taskprocessBack')
  return changed
}
