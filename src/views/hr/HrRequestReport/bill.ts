import { defineBill } from '@/bill/define'
import { code, date, files, hidden, long, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/hr/HrRequestReport',
  // It shares the process of the weekly meetings
  processDefKey: 'PmMettingWeek',
  objOpt: {
    org: shown('请示单位'),
    orgId: hidden,
    userName: shown('请示人'),
    userId: hidden,
    name: '请示标题',
    billDate: date('单据日期'),
    leaveId: code('请示层级', 'hr_request_report_leave'),
    leaveName: hidden,
    content: long('请示内容'),
    attachment: files('附件'),
  },
  list: {
    pageSize: 10,
    smartNames: ['name', 'createUser'],
    filterTypes: filteredBy('billStateId', 'leaveId'),
    card: ['name', ['createUser', 'createTime']],
    tags: ['leaveId'],
    add: true,
  },
  form: {
    returned: true,
    remove: 'delObjs',
    start(record, { post }) {
      record.org = post.dptFullName
      record.orgId = post.dptId
      record.userName = post.user
      record.userId = post.userId
    },
    required: ['name', 'leaveId', 'content'],
  },
})
