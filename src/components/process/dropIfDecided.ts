import { toast } from '@/platform/dialog'
import { isDecided, keepDecided, keepWaiting } from './pageTask'
import { findDone, isWaiting } from './waiting'

export const DECIDED = '该任务已经处理过了'

/**
 * A chat card still leads to a task that was decided yesterday, or on the web. A page lets go of it only when the
 * server says so: it is among the done, and has not come back. Answers whether it did.
 */
export async function dropIfDecided(taskId: string): Promise<boolean> {
  if (await isWaiting(taskId)) {
    keepWaiting(taskId)
    return false
  }
  if (isDecided(taskId) || !(await findDone(taskId))) return false
  keepDecided(taskId)
  toast(DECIDED)
  return true
}
