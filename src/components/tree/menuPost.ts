import { getOrgIdsByMenuId } from '@/api/admin/org'
import type { MenuNode } from '@/api/types'
import { useUserStore } from '@/store/user'
import { getMainPosPsmInfo } from '@/store/who'

/**
 * From now on the user works under the first of his posts that may use the menu; as somebody's agent, under his main
 * post. False when none of them may.
 */
export async function choosePost({ id, path }: MenuNode): Promise<boolean> {
  const { agentInfo, userInfo, SET_PAGE_POST } = useUserStore()
  let post = getMainPosPsmInfo()
  if (!agentInfo) {
    const allowed = new Set((await getOrgIdsByMenuId(id)).map(String))
    post = userInfo.psmList.find(({ psmId }) => allowed.has(String(psmId)))
  }
  if (post) SET_PAGE_POST({ menuId: id, menuPath: path, orgId: post.psmId })
  return Boolean(post)
}
