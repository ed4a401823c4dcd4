import { putObj, type TaskDaily } from '@/api/admin/sysbasetaskinfo'
import { bus } from '@/platform/bus'
import { getCurrPsmInfo, getUserInfo } from '@/store/who'
import { now } from '@/util/date'
import { readTask } from '../tasks'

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
export function openDaily(daily: TaskDaily, submitUserId: string): { mode: DailyMode; daily: TaskDaily } {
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

/** A new report may stand among them already, from a save without an answer: writer and time tell it. */
export function withReport(reports: TaskDaily[], daily: TaskDaily): TaskDaily[] {
  if (daily.id) return reports.map((one) => (one.id === daily.id ? daily : one))
  const place = reports.findIndex(
    (one) => String(one.reportPersonId) === String(daily.reportPersonId) && one.reportDate === daily.reportDate,
  )
  if (place < 0) return [...reports, daily]
  const { reportContent, attachment, attachmentUpload } = daily
  return reports.map((one, i) => (i === place ? { ...one, reportContent, attachment, attachmentUpload } : one))
}

/** Changes the reports of the task as it stands now: several people write on it. */
export async function changeReports(
  taskId: string,
  change: (reports: TaskDaily[]) => TaskDaily[],
  progress?: string | number,
): Promise<boolean> {
  const task = await readTask(taskId)
  await putObj({ ...task, progress: progress ?? task.progress, taskDailyList: change(task.taskDailyList ?? []) })
  bus.emit('taskprocessBack')
  return true
}
