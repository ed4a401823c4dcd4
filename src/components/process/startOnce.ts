import { getWaitTasks, start } from '@/api/activiti/process'
import type { Page } from '@/platform/pages'
import { createAttempt, type Attempt } from '@/router/attempt'
import { keepTask, type PageTask } from './pageTask'

/** Lists of tasks cannot be asked for one document; what has just happened stands among their newest rows. */
export const NEWEST = { current: 1, size: 100 }

const attempts = new WeakMap<Page, Attempt>()

export const isStartUnanswered = (page: Page): boolean => Boolean(attempts.get(page)?.unanswered.value)

/** The first task of a document's approval waits for its starter. From here on the page acts on it. */
export async function findStartedTask(page: Page, dataId: string): Promise<PageTask | undefined> {
  const task = (await getWaitTasks(NEWEST)).records.find((one) => String(one.dataId) === dataId)
  if (task) keepTask(page, task)
  return task
}

/** Starts the approval of the document on a page, unless a start that got no answer has done so. */
export async function startOnce(page: Page, action: Parameters<typeof start>[0]): Promise<void> {
  const attempt = attempts.get(page) ?? createAttempt()
  attempts.set(page, attempt)
  keepTask(
    page,
    await attempt.run(
      (doubt) => doubt(() => start(action)),
      () => findStartedTask(page, action.dataId),
    ),
  )
}
