import type { BaseTaskInfo } from '@/api/admin/sysbasetaskinfo'
import { RequestError } from '@/router/axios'
import { sameCode } from '@/util/text'
import { changeTask, into } from '../tasks'

/** Reports a task as complete. Of several executors the first one does, and the words of no other replace his. */
export function createCompletion(taskId: string) {
  /** the last try, which may have arrived without an answer */
  let tried: ReturnType<typeof into> | undefined

  return (report: Partial<BaseTaskInfo>): Promise<BaseTaskInfo | null> =>
    changeTask(taskId, (task) => {
      const isMine = tried && !tried(task)
      if (sameCode(task.submitState, 1) && !isMine) throw new RequestError('任务已经提交过了，请返回后查看', 200)
      tried = into(report)
      return tried(task)
    })
}
