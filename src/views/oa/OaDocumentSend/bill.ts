/*
 * Describes an outgoing document from draft to signature. The choice of reference words depends on
 * both the document type and the user's department, so `referenceLoadOptions` fetches them for
 * that pair, and a change of type clears the word chosen before. The signing section takes its
 * conditions from `handlingStep`.
 */
import { getReferences } from '@/api/oa/oadictreference'
import { defineBill, type At, type Entry, type Query } from '@/bill/define'
import { date, files, lines, long, number, options, org, orStored, user, yesNo } from '@/bill/kinds'
import { filteredBy, handlingStep } from '@/bill/rules'
import { today } from '@/util/date'
import { typedAddressee } from '../office/audience'
import { classification, documentList, documentType } from '../office/officialDocument'

/** The words of the type for the user's department. One that another department chose stays with the document. */
async function referenceLoadOptions(document: Query, { post }: At): Promise<Entry[]> {
  // The fallback keeps a missing type from becoming the text "undefined", which would count as a
  // type below.
  const typeId = String(document.documentTye ?? '')
  // Without a type or a department nothing is requested, and `found` stays undefined.
  const found = await (typeId && post.dptId ? getReferences(post.dptId, typeId) : undefined)
  // Read after the wait, so that choosing a word does not ask for the words again
  const words = new Set([...(found?.records ?? []).map(({ name }) => name), String(document.reference ?? '')])
  // The set holds each word once: with 甲 and 乙 from the server, a stored 乙 gives two entries and a
  // stored 丙 gives three. The filter drops the empty text that stands for a document without a
  // word.
  return [...words].filter(Boolean).map((word) => ({ value: word, label: word }))
}

/**
 * The number is tested when its field is left: "12" passes, while "12a" gets the message.
 */
export default defineBill({
  api: '/oa/OaDocumentSend',
  objOpt: {
    billDate: date('单据日期'),
    documentTye: documentType('发文类型'),
    reference: orStored(options('发文字', referenceLoadOptions)),
    no: '发文号',
    title: '发文标题',
    keywords: '关键词',
    ...classification,
    open: yesNo('是否公开'),
    remark: long('备注'),
    drafterPerson: user('拟稿人', { drafterPersonId: 'userId' }),
    drafterDate: date('拟稿日期'),
    dept: org('发文部门', { deptId: 'orgId' }),
    toMain: '主送',
    toCopy: '抄送',
    toSubmit: '报送',
    oaDocumentRangeList: lines('发文范围', typedAddressee),
    signPerson: '签发人',
    proofread: '校对',
    supervised: '监印',
    number: number('印刷数量', '13-0'),
    attachment: files('附件'),
    textAttachment: files('正文'),
  },
  list: {
    ...documentList,
    smartNames: ['reference', 'title', 'dept', 'createUser', 'createTime'],
    filterTypes: filteredBy('documentTye', 'public', 'urgency', 'level', 'open'),
    tags: ['documentTye', 'no', 'urgency'],
  },
  form: {
    returned: true,
    inUse: true,
    // `void` discards the value of the assignment, so the callback returns nothing.
    start: (document) => void (document.drafterDate = today()),
    sections: { 拟稿信息: 'drafterPerson', 发送对象: 'toMain', 签发信息: { from: 'signPerson', ...handlingStep() } },
    required: ['documentTye', 'reference', 'title', 'level', 'urgency', 'drafterPerson', 'drafterDate', 'toMain'],
    changes: {
      documentTye: { clears: ['reference'] },
      no: { left: ({ no }) => (/^\d+$/.test(no) ? undefined : '发文号只能输入数字') },
    },
  },
})
