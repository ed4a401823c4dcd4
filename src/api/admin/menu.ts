import { get } from '../client'
import type { MenuNode, PageQuery, PageResult } from '../types'

/** A row of the menu picker. */
export interface MenuRow {
  id: string
  menuId: string
  name: string
  fullName: string
}

/** The user's menus below a parent; without one, all of them. */
export const getMenu = (parentId?: string, agentFlag?: boolean, clientUserId?: number) =>
  get<MenuNode[]>('/admin/menu', { parentId, agentFlag, clientUserId })

/** "0": documents of the menu go through approval. */
export const getMenuProcessFunctionFlag = (menuId: string) =>
  get<string>('/admin/SysTenantMenu/getMenuProcessFunctionFlag', { menuId })

export const getMenuListByCurrUserId = (query: PageQuery) =>
  get<PageResult<MenuRow>>('/admin/menu/getMenuListByCurrUserId', query)
