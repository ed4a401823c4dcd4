import { address, type Query } from '@/util/query'
import { get, getPage, getRows, post, put } from '../client'
import type { MenuNode, PageQuery } from '../types'

/** A row of the menu picker. */
export interface MenuRow {
  id: string
  menuId: string
  name: string
  fullName: string
}

const base = '/admin/menu'

/** The user's menus below a parent; without one, all of them. */
export const getMenu = (parentId?: string, agentFlag?: boolean, clientUserId?: number) =>
  getRows<MenuNode>(base, { parentId, agentFlag, clientUserId })

/** "0": documents of the menu go through approval. */
export const getMenuProcessFunctionFlag = (menuId: string) =>
  get<string>('/admin/SysTenantMenu/getMenuProcessFunctionFlag', { menuId })

export const getMenuListByCurrUserId = (query: PageQuery) => getPage<MenuRow>(`${base}/getMenuListByCurrUserId`, query)

// ---- maintenance

export const getTopMenu = () => getRows<MenuNode>(base, { type: 'top' })
export const getMenuByPath = (path: string) => get(`${base}/getMenuByPath`, { path })
export const fetchMenuTree = (lazy: boolean, parentId?: string) => getRows<MenuNode>(`${base}/tree`, { lazy, parentId })
export const getTree = () => getRows<MenuNode>(`${base}/getTree`)
export const getTreeMenuNoBtn = () => getRows<MenuNode>(`${base}/getTreeMenuNoBtn`)
export const getMenuTreeList = (query: Query) => get(`${base}/getMenuTreeList`, query)
export const getTenantMenuTree = () => getRows<MenuNode>(`${base}/getTenantMenuTree`, { btnHaveFlag: false })
export const getTenantTreeMenu = (tenantId: string) => get(`${base}/getTenantTreeMenu`, { tenantId })
export const getCurrTenantHoldAllTypeMenuTree = () => getRows<MenuNode>(`${base}/getCurrTenantHoldAllTypeMenuTree`)
export const getFillInAndProcessMenuList = () => getRows<MenuNode>(`${base}/getFillInAndProcessMenuList`)
export const getTriggerTaskMenuList = (query: Query) => get(`${base}/getTriggerTaskMenuList`, query)
export const getMenuIdsByTenantId = (tenantId: string) => get(`${base}/getMenuIdsByTenantId`, { tenantId })
export const getObj = (id: string) => get<MenuNode>(base + address`/${id}`)
export const addObj = (menu: Partial<MenuNode>) => post(base, menu)
export const putObj = (menu: Partial<MenuNode>) => put(base, menu)
export const delObj = (ids: string[]) => get(`${base}/deleteByIds`, { menuIds: ids.join(',') })
