import { getMenuProcessFunctionFlag } from '@/api/admin/menu'
import { sameCode } from '@/util/text'
import { GetAllRouter } from './session'
import { useUserStore } from './user'
import { getMenuObjByMenuPath } from './who'

/**
 * Whether documents of the current menu go through approval: "0" they do, any other text or -1 they do not.
 * Nothing means that the user has no such menu, so that his documents can neither be completed nor sent on.
 * Rejects when it cannot be known.
 */
export async function getProcessFunction(): Promise<string | -1 | undefined> {
  await GetAllRouter()
  const { currentMenu } = useUserStore()
  const menu = getMenuObjByMenuPath(currentMenu?.path || currentMenu?.routePath)
  if (!menu) return undefined
  return sameCode(menu.fillInAndProcessFlag, '1') ? -1 : ((await getMenuProcessFunctionFlag(menu.id)) ?? -1)
}
