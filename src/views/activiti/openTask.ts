import type { ProcessTask } from '@/api/types'
import { enterTask } from '@/components/process/enterTask'
import { keepWaiting } from '@/components/process/pageTask'
import { findPage, openPage } from '@/platform/pages'

const formOf = (routePath: string): string => `/views${routePath.replace(/\/index$/, '/form')}`

/** The code of their forms travels while the user reads the list. */
export function fetchForms(tasks: ProcessTask[]): void {
  for (const { routePath } of tasks) if (routePath) findPage(formOf(routePath)).catch(() => {})
}

/** Opens the document of a waiting task in the post that has to act. */
export function openTask(task: ProcessTask): void {
  const { routePath, executorPsmId, dataId, taskId, nodeKey, nodeName, status, taskTitle, showReviewDict } = task
  keepWaiting(String(taskId))
  enterTask(routePath, executorPsmId)
  openPage(formOf(routePath), {
    dataId,
    taskId,
    nodeKey,
    nodeName,
    status,
    taskTitle,
    psmId: executorPsmId,
    showReviewDict,
  })
}

/** Opens the document of a task that was decided, to be read. */
export const openDone = ({ routePath, dataId }: ProcessTask): void =>
  openPage(formOf(routePath), { dataId, mode: 'view' })
