import { shallowReactive } from 'vue'
import type { ProcessTask } from '@/api/types'
import { keptAs } from '@/platform/keepThroughReload'
import type { Page } from '@/platform/pages'

export type PageTask = Pick<ProcessTask, 'taskId' | 'nodeKey' | 'nodeName'>

const kept = keptAs<[page: number, task: PageTask][]>('started')
/** The first tasks of approvals started on a page. They stay with it, so that no document is started twice. */
const started = shallowReactive(new Map(kept.read()))

export function keepTask(page: Page, task: PageTask): void {
  started.set(page.id, { ...task, taskId: String(task.taskId) })
  kept.write([...started])
}
export const isStartedHere = (taskId: string): boolean => [...started.values()].some((task) => task.taskId === taskId)

/** Chat cards and addresses still lead to tasks that the user has decided. */
const decided = shallowReactive(new Set<string>())

export const keepDecided = (taskId: string): void => void decided.add(taskId)
/** Handed on, it may have come back under its own id. */
export const keepWaiting = (taskId: string): void => void decided.delete(taskId)
export const isDecided = (taskId = ''): boolean => decided.has(taskId)

/** The page was opened from the list of what has been decided. */
export const isRead = ({ options }: Page): boolean => options.mode === 'view'

/** The task that a page acts on: the one in its address, else that of the approval started there. */
export function taskOf(page: Page): Partial<PageTask> {
  const task: Partial<PageTask> = page.options.taskId ? page.options : (started.get(page.id) ?? page.options)
  return isDecided(task.taskId) ? {} : task
}
