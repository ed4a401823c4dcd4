import { getDoneTasks, getWaitTasks } from '@/api/activiti/process'
import { toast } from '@/platform/dialog'
import { keepDecided } from './pageTask'
import { NEWEST } from './startOnce'

/**
 * A chat card still leads to a task that was decided yesterday, or on the web. A page lets go of it only when the
 * server says so: it is among the done, and has not come back. Answers whether it did.
 */
export async function dropIfDecided(taskId: string): Promise<boolean> {
  const isAmong = async (ask: typeof getWaitTasks): Promise<boolean> =>
    (await ask(NEWEST)).records.some((task) => String(task.taskId) === taskId)
  if ((await isAmong(getWaitTasks)) || !(await isAmong(getDoneTasks))) return false
  keepDecided(taskId)
  toast('该任务已经处理过了')
  return true
}
