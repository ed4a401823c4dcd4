import { getByBidIssueIdOrId } from '@/api/pmba/tender'
import { defineBill } from '@/bill/define'
import { amount, date, files, hidden, lines, long } from '@/bill/kinds'
import { isCreator, withoutRecords } from '@/bill/rules'
import { now, today } from '@/util/date'
import { COMPLETED, EDITING, inState } from '@/util/states'
import { validatenull } from '@/util/validate'
import { bidderFiles, noticeFilters, publishedNotice, secondForm } from '../tender/notice'

const api = '/pmba/PmBaBidInfoPublic'

const publication = {
  ...publishedNotice,
  publicDate: date('公示日期'),
  publicContent: long('公示内容'),
  details: lines('投标单位', {
    bidOgn: '投标单位',
    creditCode: '社会统一信用代码',
    supplierManager: '投标联系人',
    supplierManagerPhone: '联系方式',
    bidAmount: amount('投标金额'),
    bidRemark: long('定标备注'),
  }),
  publicState: hidden,
}
const sections = { 招标概况: 'bidCategory', 公示信息: 'publicDate' } as const
const start = (record: { publicState: string }): void => void (record.publicState = '3')

const form2 = defineBill({
  api,
  processDefKey: 'PmBaBidInfoEnroll',
  objOpt: { ...publication, ...bidderFiles, enrollDate: hidden },
  form: {
    ...secondForm,
    getObj: (_, { query }) => getByBidIssueIdOrId(api, query),
    start,
    sections,
    editable: ({ billStateId }) => billStateId === EDITING,
    submit: false,
    tabs: (usual, _, { query }) => (query.bidIssueId ? withoutRecords(usual) : usual),
    prepare: (record) => void (record.enrollDate ||= today()),
  },
})

export default defineBill({
  api,
  processDefKey: false,
  objOpt: { ...publication, attachment: files('附件') },
  list: {
    pageSize: 10,
    orderBy: [],
    smartNames: ['publicState', 'projectName'],
    filterTypes: { ...noticeFilters, billStateId: 30, publicState: 30 },
    tabs: { 公示发布: { defaultFlag: true }, 全部: { defaultFlag: false } },
    card: [
      ['projectName', 'makeDate'],
      ['bidName', 'createUser'],
    ],
    tags: ['bidCategory', 'purchaseType', 'bidType'],
    stamp: false,
    open: ({ bidIssueId }) => ({ bidIssueId }),
  },
  form: {
    ids: ['id', 'dataId', 'bidIssueId'],
    async getObj(_, { query: { id, dataId, bidIssueId }, post }) {
      const record = await getByBidIssueIdOrId(api, { id: id || dataId, bidIssueId })
      // What the server has only prepared has neither state nor author yet
      return (
        record && {
          ...record,
          ...(validatenull(record.billStateId) && inState('billStateId', EDITING)),
          createTime: record.createTime || now(),
          ...(!record.createUser && { createUser: post.user, createUserId: record.createUserId || post.userId }),
        }
      )
    },
    start,
    sections,
    required: ['details'],
    dated: ['billDate'],
    submit: (record, at) => isCreator(record, at) && record.billStateId !== COMPLETED,
  },
  pages: { form2 },
})
