import { defineBill } from '@/bill/define'
import { code, date, files, hidden, long, time } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { applicant, deptRule, fromPost, ownOnly } from '../applicant'

export default defineBill({
  api: '/hr/hrleaveapplication',
  processDefKey: 'HrLeaveApplication',
  objOpt: {
    billDate: date('请假日期'),
    ...applicant,
    leaveType: code('请假类型', 'vacation_type'),
    leaveStartTime: time('请假开始时间'),
    leaveEndTime: time('请假结束时间'),
    leaveBackTime: time('销假时间'),
    leaveCause: long('请假原因'),
    visitFamily: code('探亲对象', 'visit_object'),
    attachment: files('附件'),
    leaveTypeId: hidden,
    leaveStatus: hidden,
    dassOff: hidden,
    daysOfReset: hidden,
    journeyVacation: hidden,
  },
  list: {
    pageSize: 10,
    query: ownOnly,
    smartNames: ['leaveCause'],
    filterTypes: filteredBy('billStateId', 'leaveType'),
    card: ['createUser', ['leaveCause', 'createTime']],
    tags: ['leaveType'],
    add: true,
  },
  form: {
    returned: true,
    remove: 'delObjs',
    inUse: true,
    start: fromPost,
    required: ['dept', 'post', 'leaveType', 'leaveStartTime', 'leaveEndTime', 'leaveCause'],
    rules: deptRule,
    periods: [['leaveStartTime', 'leaveEndTime', '请假结束时间不能早于请假开始时间']],
  },
})
