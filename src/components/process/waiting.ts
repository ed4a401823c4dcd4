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
  return sameCode(waiting.records.length, waiting.total) ? false : undefined
}

const PATIENCE = 3000
/** For a read that only spares the user a refusal: nothing when it takes longer than he would wait for that. */
export const inTime = <T>(read: Promise<T>): Promise<T | undefined> =>
  Promise.race([read, new Promise<undefined>((pass) => setTimeout(pass, PATIENCE))])

export const findDone = async (taskId: string): Promise<ProcessTask | undefined> =>
  taskIn(await getDoneTasks(NEWEST), taskId)
