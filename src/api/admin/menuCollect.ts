import { get, getRows } from '../client'
import type { MenuNode } from '../types'

/** The menus that the user may open, in their directories. */
export const getTreeDirList = () => getRows<MenuNode>('/admin/menu/getTreeDirList')
/** The menus of one folder. */
export const getMenuList = (parentId: string) => getRows<MenuNode>('/admin/menu/getMenuListByParentId', { parentId })
export const getQueryMenuList = (keyword: string) => getRows<MenuNode>('/admin/menu/queryMenuList', { keyword })

/** The user's favourites. */
export const getSysMenu = () => getRows<MenuNode>('/admin/SysMenuCollect/getList')
/** All menus, each marked when it is a favourite. */
export const getLvl13 = () => getRows<MenuNode>('/admin/SysMenuCollect/getLvl13MenuList')
export const getQueryList = (keyword: string) => getRows<MenuNode>('/admin/SysMenuCollect/getLvl3List', { keyword })
/** Both answer whether it was done. */
export const getMenuAdd = (menuId: string) => get<boolean>('/admin/SysMenuCollect/add', { menuId })
export const getMenuRemove = (menuId: string) => get<boolean>('/admin/SysMenuCollect/remove', { menuId })
