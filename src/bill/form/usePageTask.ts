import { dropIfDecided } from '@/components/process/dropIfDecided'
import { isRead, taskOf } from '@/components/process/pageTask'
import { findStartedTask } from '@/components/process/startOnce'
import { whileLoading } from '@/platform/dialog'
import { usePage } from '@/platform/usePage'
import { inTime } from '@/router/attempt'
import { hasState, PROCESSING } from '@/util/states'
import type { AnyForm, Query } from '../define'
import type { Draft } from './draft'
import type { BillRights } from './useBillRights'

/** The task on which the page of a document acts: found where its creator has no work centre, dropped once it is decided. */
export function usePageTask({ bill, dataForm }: Draft, { isAuthor }: BillRights) {
  const form: AnyForm = bill.form ?? {}
  const page = usePage()

  /** With a task that it did not have the form loads anew by itself. */
  async function finds(record: Query): Promise<boolean> {
    const mayWait =
      hasState(record, 'billStateId', PROCESSING) && isAuthor({ createUserId: String(record.createUserId) })
    if (!form.findsTask || !mayWait || page.options.taskId || taskOf(page).taskId) return false
    await findStartedTask(page, String(record.id)).catch(() => {})
    return Boolean(taskOf(page).taskId)
  }

  let asking: Promise<boolean> | undefined
  /** The server refuses a second decision, but not a save. The page opens meanwhile. */
  function ask(): void {
    const { taskId, psmId } = page.options
    if (!taskId || isRead(page)) return
    // The tasks of a paused document wait unlisted
    const isListed = hasState(dataForm.value, 'billStateId', PROCESSING)
    asking = dropIfDecided(taskId, isListed ? psmId : undefined)
      .catch(() => false)
      .finally(() => (asking = undefined))
  }

  return {
    finds,
    ask,
    /** Before a save: whether the task was decided elsewhere. Who stores nothing is not held up by a slow answer. */
    async losesTask(changed: boolean): Promise<boolean> {
      const known = changed ? asking : asking && inTime(asking)
      return Boolean(known && (await whileLoading('正在加载...', known)))
    },
  }
}
