/*
 * Hands a visitor's session to another seat or ends it. Either way the data in the server's answer
 * decides whether it counts as done.
 */
import { pick } from '@/components/picker/pick'
import { modal, toast, whileStoring } from '@/platform/dialog'
import { leavePage } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { changeSession, closeCsStore, type CsStoreWaiter } from '@/wfc/appServer'
import wfc from '@/wfc/client/wfcManager'

/** What the serving seat can do with a visitor's session. */
export function useSeatSession(groupId: () => string) {
  const page = usePage()

  // Serves as the picker's accept; its answer tells whether the session was handed over.
  async function selectUserHandler(seat: CsStoreWaiter): Promise<boolean> {
    const session = { groupId: groupId(), waiterId: wfc.getUserId(), targetWaiterId: seat.waiterId }
    const { data } = await whileStoring('正在加载...', changeSession(session))
    toast(data ? '转接成功' : '没有转接，请稍后再试')
    return !!data
  }

  return {
    transfer: () => pick(() => import('./SelectKefu.vue'), { accept: selectUserHandler }),
    async close(): Promise<void> {
      // Built before the question is asked, so a different groupId() by the time of the answer
      // does not change which session is closed.
      const session = { groupId: groupId(), waiterId: wfc.getUserId() }
      if (!(await modal({ content: '结束与访客的对话？' }))) return
      const { data } = await whileStoring('正在加载...', closeCsStore(session))
      if (data) leavePage(page)
      else toast('没有结束，请稍后再试')
    },
  }
}
