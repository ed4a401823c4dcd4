import { defineBill } from '@/bill/define'
import { own, relabelled, shown } from '@/bill/kinds'
import { emptiedByNo, unlessNo } from '@/bill/rules'
import {
  noticeFileKeys,
  noticeFiles,
  noticeList,
  notZero,
  ownOrEffective,
  schedule,
  subject,
  terms,
} from '../tender/notice'
import { enrolled, winners } from './bidders'

const api = '/pmba/PmBaBidInfoIssue'

export default defineBill({
  api,
  objOpt: {
    ...subject,
    links: own('', () => import('./NoticeLinks.vue')),
    ...relabelled(terms, { bidType: '招标方式', offerAsk: '报价要求' }),
    currency: shown('币种'),
    ...schedule,
    ...noticeFiles,
  },
  list: noticeList,
  form: {
    ...ownOrEffective(api),
    returned: true,
    sections: { 招标概况: 'bidCategory', 报名与开标: 'bidManager' },
    required: [
      'makeDate',
      'projectName',
      'bidName',
      'bidContent',
      'bidCategory',
      'purchaseType',
      'checkAmount',
      'payDeposit',
      'bidType',
      'offerAsk',
      'bidManager',
      'bidManagerPhone',
      'startDate',
      'endDate',
      'openDate',
      ...noticeFileKeys,
    ],
    rules: {
      checkAmount: { valid: ({ checkAmount }) => notZero(checkAmount, '概算金额') },
      depositAmount: unlessNo('payDeposit'),
      links: { visible: ({ bidIssueId }, { query }) => Boolean(query.bidIssueId || bidIssueId) },
    },
    prepare: emptiedByNo({ payDeposit: ['depositAmount'] }),
  },
  pages: { enroll: { of: enrolled, title: '报名情况' }, winning: { of: winners, title: '中标信息' } },
})
