import { getBidInfoByBidIssueId, type EffectiveNotice } from '@/api/pmba/tender'
import { RequestError } from '@/router/axios'
import { today } from '@/util/date'
import { ENROLLED, issuerOf, NOT_ENROLLED, WITHDRAWN } from '../tender/notice'

/** What the record page is opened for: its `distype`. */
export const ENROL = '1'
export const LOOK = '2'
export const WITHDRAW = '3'

/** The effective notice as suppliers read it. */
export async function readNotice(bidIssueId?: string): Promise<EffectiveNotice> {
  const notice = bidIssueId ? await getBidInfoByBidIssueId({ bidIssueId }) : {}
  if (!notice) throw new RequestError('招标公告不存在或已被删除', 200)
  return { ...notice, makeOgn: issuerOf(notice.makeOgn) }
}

/** What a supplier can do about a tender. With `sign` "false" the list withholds enrolling and looking. */
export function offersOf(notice: EffectiveNotice, sign?: string): { text: string; distype: string }[] {
  const state = String(notice.state)
  const admitted = sign !== 'false'
  const isOpen = String(notice.publicState) === '2' && (notice.acEndDate ?? '').slice(0, 10) > today()
  return [
    state === NOT_ENROLLED && isOpen && admitted && { text: '立即报名', distype: ENROL },
    (state === ENROLLED || state === WITHDRAWN) && admitted && { text: '查看报名/终止情况', distype: LOOK },
    state === ENROLLED && { text: '终止报名', distype: WITHDRAW },
  ].filter((offer) => offer !== false)
}
