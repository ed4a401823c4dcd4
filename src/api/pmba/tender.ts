import { get, getPage } from '../client'
import type { BillRecord, PageQuery, SysFile } from '../types'

/** A tender as it stands after its changes. `bidIssueId` ties changes, enrolments and result to it. */
export const effectiveBase = '/pmba/PmBaBidInfoIssueFinal'

export type EffectiveNotice = Record<string, unknown> & {
  /** where the signed-in supplier stands: "0" enrolled, "1" withdrawn, "2" neither */
  state?: string | number | null
  /** "2" while it takes enrolments */
  publicState?: string | number | null
  /** the deadline for enrolments */
  acEndDate?: string | null
  adjusts?: (Record<string, unknown> & Pick<BillRecord, 'id' | 'createTime'>)[] | null
}

/** A supplier who takes part in a tender. */
export interface Bidder {
  bidOgn: string
  supplierManager: string
  supplierManagerPhone: string
  fileDetails: SysFile[] | null
}

export const getBidInfoByBidIssueId = (query: { bidIssueId?: string }) =>
  get<EffectiveNotice | null>(`${effectiveBase}/getBidInfoByBidIssueId`, query)
export const getPmBaBidInfoEnrollPage = (query: PageQuery) =>
  getPage<Bidder>(`${effectiveBase}/getPmBaBidInfoEnrollPage`, query)
export const getPmBaBidInfoPublicDetailPage = (query: PageQuery) =>
  getPage<Bidder>(`${effectiveBase}/getPmBaBidInfoPublicDetailPage`, query)

/** A tender's publication or enrolment. Addresses write "null" for one that has no id yet. */
export const getByBidIssueIdOrId = (base: string, { id, bidIssueId }: { id?: string; bidIssueId?: string }) =>
  get<Record<string, unknown> | null>(`${base}/getByBidIssueIdOrId`, {
    id: id && id !== 'null' ? id : undefined,
    bidIssueId: bidIssueId || undefined,
  })
