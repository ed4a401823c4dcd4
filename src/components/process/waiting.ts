/*
 * Looks for one task among the newest waiting or done tasks, comparing ids as strings.
 */
import { getDoneTasks, getWaitTasks } from '@/api/activiti/process'
import type { PageResult, ProcessTask } from '@/api/types'
import { sameCode } from '@/util/text'
import { NEWEST } from './startOnce'

const taskIn = ({ records }: PageResult<ProcessTask>, taskId: string): ProcessTask | undefined =>
  records.find((task) => String(task.taskId) === taskId)

/** Whether a task waits for the user; nothing when more wait than were read. */
export async function isWaiting(taskId: string): Promise<boolean | undefined> {
  const waiting = await getWaitTasks(NEWEST)
  if (taskIn(waiting, taskId)) return true
  // Not found counts as false only if the whole list was read: 10 records of 25 leave the answer
  // open.
  return sameCode(waiting.records.length, waiting.total) ? false : undefined
}

export const findDone = async (taskId: string): Promise<ProcessTask | undefined> =>
  taskIn(await getDoneTasks(NEWEST), taskId)
