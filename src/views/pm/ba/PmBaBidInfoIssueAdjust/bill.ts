import { defineBill } from '@/bill/define'
import { own } from '@/bill/kinds'
import {
  noticeFileKeys,
  noticeFiles,
  noticeFilters,
  noticeList,
  notZero,
  ownOrEffective,
  repeatedNotice,
} from '../tender/notice'

const api = '/pmba/PmBaBidInfoIssueAdjust'

const { projectName, makeOgn, bidName, bidContent, bidNumber, startDate, endDate, bidIssueId } = repeatedNotice

export default defineBill({
  api,
  objOpt: {
    text: own('', () => import('./ChangedNotice.vue')),
    projectName,
    makeOgn,
    bidName,
    bidContent,
    bidNumber,
    startDate,
    endDate,
    bidIssueId,
    ...noticeFiles,
  },
  list: { ...noticeList, filterTypes: { ...noticeFilters, billStateId: 30 } },
  form: {
    ...ownOrEffective(api),
    editable: false,
    // The fields are checked, but read only in the text
    tabs: () => ({ 招标变更: 'text' }),
    required: ['projectId', 'startDate', 'endDate', 'bidNumber', 'bidName', 'bidContent', ...noticeFileKeys],
    rules: { bidNumber: { valid: ({ bidNumber }) => notZero(bidNumber, '拟招标数量') } },
  },
})
