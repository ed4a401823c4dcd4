import { saveApproval, type TaskConfig } from '@/api/activiti/approval'
import type { DispatchedTask } from '@/api/activiti/work'
import { fetchList } from '@/api/admin/sysbasetaskinfo'
import { createAttempt } from '@/router/attempt'
import { getUserId } from '@/store/who'
import { sameCode } from '@/util/text'
import { NEWEST } from './startOnce'

const newestTasks = async () => (await fetchList({ ...NEWEST, orderBy: ['createTime:desc'] })).records

/** Somebody else may give out a task of that name in the same moment. */
const isOf = ({ taskName, submitUserId }: DispatchedTask, { actionName, superviseUserId }: TaskConfig): boolean =>
  taskName === actionName && [getUserId(), superviseUserId].some((giver) => sameCode(giver, submitUserId))

/** Gives out the tasks that follow a decision, once. */
export function useGivingOut() {
  const attempt = createAttempt()
  /** Tasks do not name the decision that they came from, and remembered ones come again and again: the new ones count. */
  let before: Set<string> | undefined

  async function giveOut(given: Parameters<typeof saveApproval>[0]): Promise<void> {
    const send = () => saveApproval(given)
    if (!given.task.length) return void (await send())
    if (!attempt.unanswered.value)
      before = await newestTasks().then(
        (tasks) => new Set(tasks.map(({ id }) => String(id))),
        () => undefined,
      )
    await attempt.run(send, async () => {
      const tasks = await newestTasks()
      const own = tasks.filter((task) => given.task.some((config) => isOf(task, config)))
      if (own.length && !before) throw new Error('tasks of these names, but not known to be new')
      return own.find(({ id }) => !before?.has(String(id)))
    })
  }

  return { giveOut, unanswered: attempt.unanswered }
}
