import { defineBill } from '@/bill/define'
import { date, files, lines, long, shown } from '@/bill/kinds'
import { validatenull } from '@/util/validate'
import { everyMeetingNeeds, meeting, meetings } from '../meeting'

const task = (end: string) => ({
  taskName: '任务名称',
  scheduledStartTime: date('计划开始日期'),
  scheduledEndTime: date(end),
  jobContent: long('工作内容'),
  supplierName: '供方单位',
})

interface Progress {
  schedule: string
}
const isDone = ({ schedule }: Progress): boolean => String(schedule) === '100'
const isPercentage = ({ schedule }: Progress): boolean => validatenull(schedule) || /^([1-9]?\d|100)$/.test(schedule)

export default defineBill({
  api: '/pmproject/PmMettingWeek',
  objOpt: {
    billDate: date('单据日期'),
    projectName: shown('项目名称'),
    ...meeting,
    pmCompletionWeekConditionList: lines('本周任务完成情况', {
      ...task('计划完成时间'),
      schedule: '进度(%)',
      practicalStartTime: date('实际开始时间'),
      practicalEndTime: date('实际完成时间'),
      attachment: files('施工映像'),
    }),
    pmConstructionTaskPlanNextWeekList: lines('下周任务计划', task('计划完成日期')),
  },
  list: {
    ...meetings,
    smartNames: ['projectName', 'issue', 'conclusion', 'createUser', 'createTime'],
    card: ['projectName', ['issue', 'createUser']],
  },
  form: {
    editable: false,
    remove: 'delObjs',
    required: [...everyMeetingNeeds],
    lines: {
      pmCompletionWeekConditionList: {
        rules: {
          practicalStartTime: { required: (line) => isDone(line) || Boolean(line.practicalEndTime) },
          practicalEndTime: { required: isDone },
        },
      },
      pmConstructionTaskPlanNextWeekList: {
        required: ['taskName', 'scheduledStartTime', 'scheduledEndTime', 'jobContent', 'supplierName'],
      },
    },
    checks: [
      ({ pmCompletionWeekConditionList: tasks }, { action }) =>
        action !== '提交' || tasks.every(isPercentage) || '进度取值0-100',
    ],
  },
})
