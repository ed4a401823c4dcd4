import { get } from '../client'
import type { PageQuery, PageResult } from '../types'

/** A row of the role picker. */
export interface RoleRow {
  id: string
  roleId: string
  roleName: string
}

export const getRoleListByCurrUserId = (query: PageQuery) =>
  get<PageResult<RoleRow>>('/admin/role/getRoleListByCurrUserId', query)
