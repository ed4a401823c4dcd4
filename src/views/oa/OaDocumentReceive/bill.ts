/*
 * Describes a received document, built from its own fields, the shared classification and the
 * shared list settings. The handling section follows a different rule from the rest of the form:
 * `onItsWay` opens it to an approver who holds the post named by `psmId` in the query.
 */
import type { BillRecord } from '@/api/types'
import { defineBill, type At } from '@/bill/define'
import { files, long, user, whether } from '@/bill/kinds'
import { filteredBy, isAtAnyNode } from '@/bill/rules'
import { holdsPost } from '@/store/who'
import { classification, documentList, documentType } from '../office/officialDocument'

/** No approver gets on without an opinion, so each may write it. */
const onItsWay = (record: BillRecord, at: At): boolean =>
  at.editable || (isAtAnyNode(record, at) && holdsPost(at.query.psmId))

/**
 * `opinion` is required and stands after `contractorName`, where the handling section begins.
 * Moved above it, the field would leave that section and `onItsWay` would no longer open it.
 */
export default defineBill({
  api: '/oa/OaDocumentReceive',
  objOpt: {
    path: '收文路径',
    documentTye: documentType('收文类型'),
    open: whether('是否公开'),
    receiveCode: '收文号',
    ...classification,
    title: '收文标题',
    keywords: '关键词',
    dept: '发文单位',
    contractorName: user('承办人', { contractorId: 'userId' }),
    opinion: long('协办意见'),
    attachment: files('附件'),
  },
  list: {
    ...documentList,
    smartNames: ['receiveCode', 'title', 'dept', 'createUser', 'createTime'],
    filterTypes: filteredBy('documentTye', 'open', 'urgency', 'level', 'dept', 'billStateId'),
    tags: ['documentTye', 'receiveCode', 'urgency'],
  },
  form: {
    returned: true,
    sections: { 办理信息: { from: 'contractorName', editable: onItsWay } },
    required: ['path', 'documentTye', 'receiveCode', 'urgency', 'level', 'title', 'dept', 'opinion'],
  },
})
