import { toastSuccess } from '@/platform/dialog'
import { holdsPost } from '@/store/who'
import { isDecided, keepDecided, keepWaiting } from './pageTask'
import { findDone, isWaiting } from './waiting'

export const DECIDED = '该任务已经处理过了'

/**
 * A chat card still leads to a task that was decided yesterday, on the web, or by a colleague. A page lets go of it only
 * when the server says so: it waits for the post no longer, or is among the done. Answers whether it did.
 */
export async function dropIfDecided(taskId: string, psmId?: string): Promise<boolean> {
  const waits = await isWaiting(taskId)
  if (waits) keepWaiting(taskId)
  if (waits || isDecided(taskId)) return false
  // Whose post it is not learns nothing from his own list
  const gone = waits === false && psmId && holdsPost(psmId)
  if (!gone && !(await findDone(taskId))) return false
  keepDecided(taskId)
  // In the place of a success that still shows: that was of another task
  toastSuccess(DECIDED)
  return true
}
