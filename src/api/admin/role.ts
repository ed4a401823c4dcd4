import { address, type Query } from '@/util/query'
import { entityClient, get, getPage, getRows, put } from '../client'
import type { DictItem, MenuNode, PageQuery } from '../types'

/** A row of the role picker. */
export interface RoleRow {
  id: string
  roleId: string
  roleName: string
}

const base = '/admin/role'

export const getRoleListByCurrUserId = (query: PageQuery) => getPage<RoleRow>(`${base}/getRoleListByCurrUserId`, query)

// ---- maintenance

export const { fetchList, getObj, addObj, putObj } = entityClient<RoleRow>(base)
export const deptRoleList = (query: Query) => get(`${base}/getPageListByCondition`, query)
export const roleList = () => get(`${base}/roleList`)
export const delObj = (query: Query) => get(`${base}/deleteByIds`, query)
export const enable = (query: Query) => get(`${base}/enable`, query)
export const disable = (query: Query) => get(`${base}/disable`, query)
export const permissionUpd = (roleId: string, menuIds: string | string[]) => put(`${base}/menu`, { roleId, menuIds })
export const fetchRoleTree = (roleId: string) => getRows<MenuNode>(address`/admin/menu/tree/${roleId}`)
export const getTree = () => getRows<DictItem>('/admin/dict/type/org_level')
