import { defineBill } from '@/bill/define'
import { date, lines, long, shown } from '@/bill/kinds'
import { everyMeetingNeeds, meeting, meetings } from '../siteRecords/meeting'

export default defineBill({
  api: '/pmproject/PmMettingSupervise',
  objOpt: {
    billDate: date('会议日期'),
    projectName: shown('项目名称'),
    supervise: shown('监理单位'),
    supervisePerson: shown('监理单位负责人'),
    attendConmpanyRange: '参会单位',
    ...meeting,
    overviewLastWeek: long('对上周提出问题整改情况说明'),
    overviewThisWeek: long('本周监理例会主要问题'),
    remark: long('备注'),
    details: lines('会议任务', {
      projectName: '任务名称',
      startDate: date('计划开始时间'),
      endDate: date('计划完成时间'),
      remark: long('任务说明'),
      responsiblePerson: '责任人',
    }),
  },
  list: {
    ...meetings,
    smartNames: ['projectName', 'startDate', 'endDate', 'createUser'],
    card: ['projectName', ['supervise', 'createUser']],
  },
  form: {
    returned: true,
    sections: { 会议内容: 'issue' },
    required: [...everyMeetingNeeds, 'overviewLastWeek', 'overviewThisWeek', 'details'],
  },
})
