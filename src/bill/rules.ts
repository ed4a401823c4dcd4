/** What documents of every area share: rules, which read a record and how its page was opened, and settings of lists. */
import { getPage } from '@/api/client'
import type { BillRecord } from '@/api/types'
import { holdsPost } from '@/store/who'
import { EDITING, PROCESSING, sameNode, states } from '@/util/states'
import type { At, List, Query, Tabs } from './define'
import { NO } from './kinds'

type Written = Pick<BillRecord, 'createUserId' | 'billStateId'>

export const isCreator = (record: Pick<BillRecord, 'createUserId'>, at: At): boolean =>
  record.createUserId === at.post.userId

export const isDraft = ({ billStateId }: Pick<BillRecord, 'billStateId'>): boolean => billStateId === EDITING

/** The creator edits his draft, and what was sent back to the first node. */
export const draftOrReturned =
  (startNodeKey = 'userTask1', isAuthor = isCreator) =>
  (record: Written, at: At): boolean =>
    isAuthor(record, at) &&
    holdsPost(at.query.psmId) &&
    (record.billStateId === EDITING || (record.billStateId === PROCESSING && sameNode(at.node, startNodeKey)))

/** For `dated`: the date is that of a signature, so only a document completed without approval gets one by itself. */
export const withoutApproval = (_: object, { approval }: At): boolean => !approval

/** For `required`: nobody is stopped for what he cannot fill in. */
export const whileEditable = (_: object, { editable }: At): boolean => editable

/** For `tabs`: the approval records stay out of sight. */
export const withoutRecords = <R>({ 审批记录: _records, ...tabs }: Tabs<R>): Tabs<R> => tabs

/** Whether the document lies with whoever handles it at this node. */
export const isFill =
  (node = 'userTask2') =>
  ({ billStateId }: Pick<BillRecord, 'billStateId'>, at: At): boolean =>
    at.approval && billStateId === PROCESSING && sameNode(at.node, node)

/** The same for whichever node it was opened at. */
export const isAtAnyNode = ({ billStateId }: Pick<BillRecord, 'billStateId'>, { node }: At): boolean =>
  billStateId === PROCESSING && Boolean(node)

/** Whether what is filled in on the way shows: at these nodes, and from the list unless its approval lies ahead. */
export const isReply =
  (nodes = ['userTask2']) =>
  ({ billStateId }: Pick<BillRecord, 'billStateId'>, { approval, node }: At): boolean =>
    approval ? billStateId !== EDITING && (!node || nodes.some((one) => sameNode(node, one))) : !node

/** The rule of a section that is filled in at one node of the approval. Only its creator does not see it before. */
export const handlingStep = (node = 'userTask2') => ({
  visible: (record: Written, at: At): boolean => !isCreator(record, at) || isReply([node])(record, at),
  editable: isFill(node),
})

/** What a question asks for is not shown once it was answered with no. */
export const unlessNo = <K extends string>(question: K) => ({
  visible: (record: Record<K, string>): boolean => record[question] !== NO,
})
/**
 * For `prepare`, by question: what it asks for, with the labels and ids that travel along. It stays in the form, should
 * the no be taken back, but is not stored beside it.
 */
export const emptiedByNo =
  (asked: Record<string, string[]>) =>
  (record: object, { editable }: Pick<At, 'editable'>): void => {
    const questions = Object.keys(asked).filter((question) => editable && (record as Query)[question] === NO)
    for (const key of questions.flatMap((question) => asked[question]!)) Object.assign(record, { [key]: '' })
  }

/** Another document with these keys, as the server finds it under its filter for the states 3 and 4. */
export async function anotherOf(api: string, keys: Query): Promise<BillRecord | undefined> {
  const others = await getPage<BillRecord>(`${api}/page`, {
    ...keys,
    filterTypes: JSON.stringify({ billStateId: 31, id: 11 }),
    entityExt: { billStateId: [3, 4] },
    conditionFormat: '',
    customFilters: '',
  })
  return others.records[0]
}

/** For `refuses`: a project has only one document of this kind that is neither terminated nor completed. */
export const oneOpenPerProject =
  (api: string) =>
  async ({ id, projectId }: Pick<BillRecord, 'id' | 'projectId'>): Promise<string | undefined> => {
    const open = await anotherOf(api, { id: id || undefined, projectId })
    return open && `该项目已存在${states[open.billStateId]?.text ?? ''}的单据,请重新选择`
  }

/** For `filterTypes`: columns that are filtered by a choice of codes. */
export const coded = (...keys: string[]): Record<string, number> => Object.fromEntries(keys.map((key) => [key, 30]))

/** The same behind the time of creation, with which most lists begin. */
export const filteredBy = (...keys: string[]): Record<string, number> => ({ createTime: 20, ...coded(...keys) })

/** The list of documents that are known by their project alone. */
export const byProject = {
  pageSize: 20,
  smartNames: ['projectName', 'createUser', 'createTime'],
  card: ['projectName', ['createUser', 'createTime']],
} satisfies List<BillRecord>
