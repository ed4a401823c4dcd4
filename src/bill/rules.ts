/** Rules that documents share. Each reads a record and how its page was opened. */
import type { BillRecord } from '@/api/types'
import { getUserInfo } from '@/store/who'
import type { At } from './define'
import { EDITING, PROCESSING } from './states'

export const isCreator = (record: Pick<BillRecord, 'createUserId'>, at: At): boolean =>
  record.createUserId === at.post.userId

/** An address that names a post is for whoever holds it; an empty one is for nobody. */
export const holdsPost = ({ query }: At): boolean =>
  query.psmId === undefined || getUserInfo().psmList.some(({ psmId }) => psmId === query.psmId)

/** The creator edits his draft, and what was sent back to the first node. */
export const draftOrReturned =
  (startNodeKey = 'userTask1') =>
  (record: BillRecord, at: At): boolean =>
    isCreator(record, at) &&
    holdsPost(at) &&
    (record.billStateId === EDITING || (record.billStateId === PROCESSING && sameNode(at.node, startNodeKey)))

/** Processes spell the keys of their nodes as they like. */
export const sameNode = (a: string | undefined, b: string): boolean => a?.toLowerCase() === b.toLowerCase()
