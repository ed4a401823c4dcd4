import { getOrgIdsByMenuId } from '@/api/admin/org'
import type { MenuNode } from '@/api/types'
import { whileLoading } from '@/platform/dialog'
import { useUserStore } from '@/store/user'
import { getMainPosPsmInfo } from '@/store/who'

/**
 * From now on the user works in this menu, under the first of his posts that may use it; as somebody's agent, under
 * his main post. False when none of them may.
 */
export async function enterMenu(menu: MenuNode): Promise<boolean> {
  const { agentInfo, userInfo, SET_MENU, SET_PAGE_POST } = useUserStore()
  let post = getMainPosPsmInfo()
  if (!agentInfo) {
    const allowed = new Set((await whileLoading('正在加载...', getOrgIdsByMenuId(menu.id))).map(String))
    post = userInfo.psmList.find(({ psmId }) => allowed.has(String(psmId)))
  }
  if (!post) return false
  SET_MENU(menu)
  SET_PAGE_POST({ menuId: menu.id, menuPath: menu.path, orgId: post.psmId })
  return true
}
