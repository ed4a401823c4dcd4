import { getOrgList } from '@/api/admin/org'
import type { OrgNode } from '@/api/types'
import { getCurrPsmInfo } from './who'

/** The group or company in which the user works now. */
export async function currentCompany(): Promise<OrgNode | undefined> {
  const parentId = getCurrPsmInfo()?.ognId
  if (!parentId) return undefined
  return (await getOrgList({ parentId, containParentFlag: true, orgTypes: '0,1', states: '1' }))?.[0]
}

/** As `projectDepartmentFullId`, keeps what belongs to the company or below it; the root keeps everything. */
export const scopeOf = ({ fullParentId, orgId }: OrgNode): string => (fullParentId ? `${fullParentId}/${orgId}.` : '')
