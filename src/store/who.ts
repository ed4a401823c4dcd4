import type { MenuNode, PsmInfo, UserInfo } from '@/api/types'
import { sameCode } from '@/util/text'
import { useUserStore } from './user'

export const getUserInfo = (): UserInfo => useUserStore().userInfo
export const getUserId = (): string => getUserInfo().id

const postOf = (psmId: string): PsmInfo | undefined => getUserInfo().psmList.find((post) => sameCode(post.psmId, psmId))

/** Nothing when nobody is signed in. */
export const getMainPosPsmInfo = (): PsmInfo | undefined => postOf(getUserInfo().mainPsmId) ?? getUserInfo().psmList[0]

/** The post in which the user acts: the chosen one, else his main post. */
export const getCurrPsmInfo = (): PsmInfo | undefined => postOf(useUserStore().psmId) ?? getMainPosPsmInfo()
export const getCurrPsmId = (): string => getCurrPsmInfo()?.psmId ?? ''

/** An address that names a post is for whoever holds it; an empty one is for nobody. */
export const holdsPost = (psmId: string | undefined): boolean => psmId === undefined || Boolean(postOf(psmId))

/** The user's post with that id; an empty record when it is not his. */
export const getPsmInfo = (psmId: string): Partial<PsmInfo> => postOf(psmId) ?? {}

/** Folders have no path and are never meant. */
export const getMenuObjByMenuPath = (path = ''): MenuNode | undefined =>
  path ? useUserStore().menuAll.find((menu) => menu.path === path) : undefined

/** 0 when the user has no such menu. */
export const getMenuIdByMenuPath = (path?: string): string | 0 => getMenuObjByMenuPath(path)?.id ?? 0

/** The entry of a menu tree for a route such as "views/oa/OaMetting/index"; a child wins over its parent. */
export function getMenuInfoByPath(tree: MenuNode[], route: string): MenuNode | undefined {
  for (const menu of tree) {
    const below = getMenuInfoByPath(menu.children ?? [], route)
    if (below || `views${menu.path}` === route) return below ?? menu
  }
  return undefined
}

/** The menu from whose list a page is reached: "/views/oa/OaMetting/form" belongs to "/oa/OaMetting/index". */
export function menuOfPage(path: string): MenuNode | undefined {
  const own = path.replace(/^\/views/, '')
  return getMenuObjByMenuPath(own) ?? getMenuObjByMenuPath(own.replace(/[^/]+$/, 'index'))
}

/** A page that was opened by its address works under its menu, if the user has that. */
export function enterMenuOfPage(path: string): void {
  const menu = menuOfPage(path)
  if (menu) useUserStore().SET_MENU(menu)
}
