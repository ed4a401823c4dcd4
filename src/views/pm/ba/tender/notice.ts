/** A tender notice, and what its changes, enrolments and result repeat of it. */
import { entityClient } from '@/api/client'
import { getBidInfoByBidIssueId } from '@/api/pmba/tender'
import type { BillRecord } from '@/api/types'
import type { Amount, At, Form, List } from '@/bill/define'
import { allFixed, amount, code, date, files, hidden, long, number, relabelled, shown, whether } from '@/bill/kinds'

export const subject = {
  bidName: '招标名称',
  projectName: shown('项目名称'),
  province: shown('项目地点'),
  modelLine: shown('项目类别'),
  floorage: shown('建筑面积'),
  makeOgn: shown('发布单位'),
  makeUser: shown('编制人'),
  makeDate: date('编制日期'),
}
export const terms = {
  bidCategory: code('招标类别', 'pm_ba_supplier'),
  purchaseType: code('招采类型', 'purchase_type'),
  bidType: code('招采形式', 'bid_form_type'),
  offerAsk: code('合同计价原则', 'valuation_type'),
  checkAmount: amount('概算金额'),
  payDeposit: whether('是否缴纳保证金'),
  depositAmount: amount('保证金金额'),
  bidNumber: number('拟招标数量'),
  bidContent: long('招标内容'),
}
export const schedule = {
  bidManager: '投标联系人',
  bidManagerPhone: '联系电话',
  startDate: date('报名开始日期'),
  endDate: date('报名截至日期'),
  openDate: date('开标日期'),
  bidIssueId: hidden,
}
export const notice = { ...subject, ...terms, ...schedule }

/** The same for documents that only repeat it. */
export const repeatedNotice = allFixed(notice)

export const publishedNotice = relabelled(repeatedNotice, { bidCategory: '招标类型', endDate: '报名截止日期' })

export const noticeFiles = {
  publictyAttachment: files('招标公式文件'),
  listAttachment: files('招标清单文件'),
  explainAttachment: files('招标说明文件'),
}
export const noticeFileKeys = ['publictyAttachment', 'listAttachment', 'explainAttachment'] as const

export const enrolmentState = code('报名状态', 'bid_sign_up_state')
export const ENROLLED = '0'
export const WITHDRAWN = '1'
export const NOT_ENROLLED = '2'

export const noticeFilters = {
  createTime: 20,
  bidCategory: 30,
  purchaseType: 30,
  currencyId: 30,
  payDeposit: 30,
  bidType: 30,
  offerAsk: 30,
}

export const noticeList = {
  pageSize: 10,
  smartNames: ['projectName'],
  filterTypes: { ...noticeFilters, creditCode: 30, state: 30 },
  card: () => import('./NoticeCard.vue'),
  open: ({ bidIssueId }) => ({ bidIssueId }),
} satisfies List<{ projectName: string; bidIssueId: string }>

/** For `valid`: a tender of nothing is none. */
export const notZero = (value: Amount, label: string): true | string => Number(value) !== 0 || `${label}不能为0`

/** The effective notice names its issuer by his path in the organisation; readers get the levels run together. */
export const issuerOf = (makeOgn: unknown): string => String(makeOgn ?? '').replaceAll('/', '')

const namesNoRecord = ({ query }: At): boolean => !query.id && !query.dataId && Boolean(query.bidIssueId)

/** Without an id of its own a page shows the effective notice. */
export const ownOrEffective = (api: string) =>
  ({
    ids: ['id', 'dataId', 'bidIssueId'],
    getObj: (id, at) =>
      namesNoRecord(at) ? getBidInfoByBidIssueId({ bidIssueId: at.query.bidIssueId }) : entityClient(api).getObj(id),
    beside: ({ makeOgn }, at) => (namesNoRecord(at) ? { makeOgn: issuerOf(makeOgn) } : {}),
  }) satisfies Form<BillRecord & { makeOgn: string }>

/** What the second forms of enrolment and publication have in common: they lie two pages above their list. */
export const secondForm = {
  ids: ['id', 'bidIssueId'],
  viewing: 'ignored',
  dated: false,
  leave: 2,
  incomplete: () => '有必填字段未填写',
} satisfies Form<BillRecord>

export const bidderFiles = { qualifedAttachment: files('资质文件'), achievementAttachment: files('业绩文件') }
