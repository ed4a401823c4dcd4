import { saveApproval } from '@/api/activiti/approval'
import { fetchList } from '@/api/admin/sysbasetaskinfo'
import { createAttempt } from '@/router/attempt'
import { NEWEST } from './startOnce'

const newestTasks = async () => (await fetchList({ ...NEWEST, orderBy: ['createTime:desc'] })).records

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
        (tasks) => new Set(tasks.map(({ id }) => id)),
        () => undefined,
      )
    await attempt.run(send, async () => {
      const tasks = await newestTasks()
      const named = tasks.filter(({ taskName }) => given.task.some(({ actionName }) => actionName === taskName))
      if (named.length && !before) throw new Error('tasks of these names, but not known to be new')
      return named.find(({ id }) => !before?.has(id))
    })
  }

  return { giveOut, unanswered: attempt.unanswered }
}
