/*
 * Asks first, then switches the menu off, ends the session and goes to the login page, in that
 * order.
 */
import { modal, whileStoring } from '@/platform/dialog'
import { resetTo } from '@/platform/pages'
import { useMenuStore } from '@/store/menu'
import { endSession } from '@/store/session'

export async function logOut(): Promise<void> {
  if (!(await modal({ content: '是否退出登录?' }))) return
  useMenuStore().changeShowMenu(false)
  // When this rejects, the pages stay as they are.
  await whileStoring('正在退出...', endSession())
  resetTo('/pages/login/index')
}
