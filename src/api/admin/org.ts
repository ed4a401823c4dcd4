import { address, type Query } from '@/util/query'
import { get, getPage, getRows, post, put } from '../client'
import type { OrgNode, PageQuery, PmProjectInfo } from '../types'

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

const base = '/admin/org'

export const getOrgList = (query: OrgQuery) => getRows<OrgNode>(`${base}/getOrgList`, query)
export const getTreeOrgList = (query: OrgQuery) => getRows<OrgNode>(`${base}/getTreeOrgList`, query)
export const getPostListByKeyword = (query: OrgQuery) => getRows<OrgNode>(`${base}/getPostListByKeyword`, query)

/** The organisations in which the user may use a menu. */
export const getOrgIdsByMenuId = (menuId: string) => getRows<string>(`${base}/getOrgIdsByMenuId`, { menuId })

// ---- other ways to read the tree

export const getObj = (id: string) => get<OrgNode>(base + address`/${id}`)
export const initTree = () => get(`${base}/initTree`)
export const getOrgPageList = (query: Query) => get(`${base}/getOrgPageList`, query)
export const getDeletedOrgList = (query: Query) => get(`${base}/getDeletedOrgList`, query)
export const getListByOrgIds = (ids: string[]) => get(`${base}/getListByOrgIds`, { orgIds: ids.join(',') })
export const getListByParentId = (parentId: string) => get(`${base}/getListByParentId`, { parentId })
export const getDptListByParentId = (parentId: string) => get(`${base}/getDptListByParentId`, { parentId })
export const getPosListByParentId = (parentId: string) => get(`${base}/getPosListByParentId`, { parentId })
export const getTreeByParentId = (parentId: string) => get(`${base}/getTreeByParentId`, { parentId })
export const getTreeIncludeOgnAndDept = (parentId: string) =>
  getRows<OrgNode>(`${base}/getTreeIncludeOgnAndDept`, { parentId })
export const getTreeIncludeUserByParentId = (parentId: string) =>
  get(`${base}/getTreeIncludeUserByParentId`, { parentId })
export const getTreeManageOrgListByOrgId = (parentId: string) =>
  get('/admin/syshierachicalorg/getTreeManageOrgList', { parentId })
export const getOrgsByParentId = (id: string, query?: Query) => get(base + address`/getOrgsByParentId/${id}`, query)
export const getOrgsByParentIdAndCondition = (record: object) => post(`${base}/getOrgsByParentIdAndCondition`, record)
export const getOrgInfoByOrgId = (orgId: string) => get(`${base}/getOrgInfoByOrgId`, { orgId })
export const getParentInfoByOrgId = (orgId: string) => get(`${base}/getParentInfoByOrgId`, { orgId })
export const getOrgUserParents = (orgId: string, orgLevels: string) =>
  get(`${base}/getParentsByOrgId`, { orgId, orgLevels })
export const getOrgUserByOrgId = (id: string) => get(`${base}/getOrgUserByOrgId`, { id })
export const getOrgUserDetailInfo = (psmId: string) => get(`${base}/getOrgUserDetailInfo`, { psmId })
export const getListByUserId = (menuId: string) => get(`${base}/getListByUserId`, { menuId })
export const fetchList = (query: PageQuery) => getPage<PmProjectInfo>('/pmproject/pmprojectinfo/page', query)

// ---- maintenance

export const initAdd = (orgType: string) => get(`${base}/initAdd`, { orgType })
export const getOrgCode = (orgLevel: string) => get(`${base}/getOrgCode`, { orgLevel })
export const checkExistName = (query: Query) => get(`${base}/checkExistName`, query)
export const checkExistOrgCode = (query: Query) => get(`${base}/checkExistOrgCode`, query)
export const checkExistUserOrgCode = (orgId: string, orgCode: string) =>
  get(`${base}/checkExistUserOrgCode`, { orgId, orgCode })
export const addObj = (record: object) => post(`${base}/`, record)
export const putObj = (record: object) => put(`${base}/`, record)
export const delObj = (ids: string[]) => get(`${base}/deleteByIds`, { orgIds: ids.join(',') })
export const enable = (orgId: string) => get(`${base}/enable`, { orgId })
export const disable = (orgId: string) => get(`${base}/disable`, { orgId })
export const restore = (orgIds: string[]) => get(`${base}/restore`, { orgIds })
export const clear = (query: Query) => get(`${base}/clear`, query)
export const clearAll = (orgIds: string[]) => get(`${base}/clearAll`, { orgIds })
export const moveObj = (sourceOrgId: string, targetParentOrgId: string) =>
  get(`${base}/move`, { sourceOrgId, targetParentOrgId })
export const saveSort = (idList: string[]) => post(`${base}/saveSort`, { idList })
export const saveByOrgTemplate = (record: object) => post(`${base}/saveByOrgTemplate`, record)
export const saveOrgUser = (record: object) => post(`${base}/saveOrgUser`, record)
export const udpateOrgUser = (record: object) => post(`${base}/udpateOrgUser`, record)
export const distributeUser = (record: object) => post(`${base}/distributeUser`, record)
export const syncWorkWeixin = (orgId: string) => get(`${base}/syncWorkWeixin`, { orgId })
