import { saveApproval, type TaskConfig } from '@/api/activiti/approval'
import type { DispatchedTask } from '@/api/activiti/work'
import { fetchList } from '@/api/admin/sysbasetaskinfo'
import { createAttempt } from '@/router/attempt'
import { getUserId } from '@/store/who'
import { sameCode } from '@/util/text'
import type { Part } from './keptWith'
import { NEWEST } from './startOnce'

const newestTasks = async () => (await fetchList({ ...NEWEST, orderBy: ['createTime:desc'] })).records

/** Somebody else may give out a task of that name in the same moment. */
const isOf = ({ taskName, submitUserId }: DispatchedTask, { actionName, superviseUserId }: TaskConfig): boolean =>
  taskName === actionName && [getUserId(), superviseUserId].some((giver) => sameCode(giver, submitUserId))

/** What is kept of a try, so that it counts on after a reload. */
export interface Tried {
  /** the newest tasks as they were; tasks do not name the decision that they came from, and remembered ones come again and again */
  before?: string[]
}

/** Gives out the tasks that follow a decision, once. */
export function useGivingOut(kept: Part<Tried>) {
  let tried = kept.read()
  const attempt = createAttempt(Boolean(tried))

  async function giveOut(given: Parameters<typeof saveApproval>[0]): Promise<void> {
    const send = () => saveApproval(given)
    // There is nothing that could be given out later
    if (!given.task.length) return void (await send().catch(() => {}))
    if (!attempt.unanswered.value) {
      tried = await newestTasks().then(
        (tasks) => ({ before: tasks.map(({ id }) => String(id)) }),
        () => ({}),
      )
      kept.write(tried)
    }
    try {
      await attempt.run(send, async () => {
        const tasks = await newestTasks()
        const own = tasks.filter((task) => given.task.some((config) => isOf(task, config)))
        if (own.length && !tried?.before) throw new Error('tasks of these names, but not known to be new')
        return own.find(({ id }) => !tried?.before?.includes(String(id)))
      })
    } finally {
      if (!attempt.unanswered.value) kept.write()
    }
  }

  return { giveOut, unanswered: attempt.unanswered }
}
