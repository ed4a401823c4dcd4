import { defineBill } from '@/bill/define'
import { amount, code, date, fillable, fixed, long, project, user, year } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/fi/pmfcreservefund',
  processDefKey: 'PmFcReserveFund',
  objOpt: {
    user: fillable(user('申请人', { userId: 'userId' })),
    alredayApplicationAmount: fixed(amount('已申请金额')),
    alreadyApprovedAmount: fixed(amount('已批复金额')),
    billDate: date('单据日期'),
    year: year('年度'),
    contact: '联系电话',
    applicantCategory: code('借款人类别', 'pm_fc_applicant_category'),
    projectName: project('项目名称'),
    applicationAmount: amount('申请金额'),
    approvedAmount: amount('批复金额'),
    applicationReasons: long('申请原因'),
  },
  list: {
    pageSize: 10,
    smartNames: ['year', 'approvedAmount', 'projectName', 'createTime'],
    filterTypes: filteredBy('applicantCategory', 'billStateId'),
    card: ['projectName', ['applicantCategory', 'createUser']],
    tags: ['year', 'approvedAmount'],
    zeroTags: true,
  },
  form: {
    required: ['year', 'user', 'applicationAmount', 'approvedAmount', 'applicantCategory'],
    rules: { projectName: { required: ({ applicantCategory }) => applicantCategory === '0' } },
  },
})
