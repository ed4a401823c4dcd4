/*
 * Supplies `useAdding` with what it needs for tasks: how one is added, looked up among the newest,
 * read, compared and amended.
 */
import { addObj, fetchList, getObj, putObj, type BaseTaskInfo } from '@/api/admin/sysbasetaskinfo'
import { byKeys, NEWEST_FIRST, useAdding } from '@/router/useAdding'
import { getUserInfo } from '@/store/who'

/** Gives out the new task of a form, once. */
export const useDispatch = (add: (task: BaseTaskInfo) => Promise<BaseTaskInfo> = addObj) =>
  useAdding<BaseTaskInfo>({
    add,
    async newest({ submitUserId }) {
      // A task made by `partOf` names the parent's executor as its giver, who need not be the
      // signed-in user, so rows of either count. Ids are compared as text.
      const givers = [submitUserId, getUserInfo().id].map(String)
      return (await fetchList(NEWEST_FIRST)).records.filter((row) => givers.includes(String(row.submitUserId)))
    },
    read: getObj,
    differing: byKeys('taskName', 'content', 'demand', 'executeUserId', 'parentId'),
    amend: (changes, stored) => putObj({ ...stored, ...changes }),
  })
