import { get } from '../client'
import type { OrgNode } from '../types'

type OrgQuery = {
  /** "0" for the root */
  parentId?: string
  /** node types joined by "," */
  orgTypes?: string
  /** "1": enabled nodes only */
  states?: string
  /** the answer begins with the parent itself */
  containParentFlag?: boolean
  /** all levels below the parent, not only the next one */
  allLevelFlag?: boolean
  /** only what the user may see */
  authFilterFlag?: boolean
  /** persons in their main post only */
  mainFlag?: boolean
  keyword?: string
}

export const getOrgList = (query: OrgQuery) => get<OrgNode[]>('/admin/org/getOrgList', query)
export const getTreeOrgList = (query: OrgQuery) => get<OrgNode[]>('/admin/org/getTreeOrgList', query)
export const getPostListByKeyword = (query: OrgQuery) => get<OrgNode[]>('/admin/org/getPostListByKeyword', query)

/** The organisations in which the user may use a menu. */
export const getOrgIdsByMenuId = (menuId: string) => get<string[]>('/admin/org/getOrgIdsByMenuId', { menuId })
