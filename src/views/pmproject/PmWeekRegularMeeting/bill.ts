import dayjs from 'dayjs'
import { IN_WORK } from '@/api/project/PmProjectInfo'
import { defineBill, type OpenPicker } from '@/bill/define'
import { date, files, fixed, lines, long, picker, projectOnly, user } from '@/bill/kinds'
import { oneOpenPerProject } from '@/bill/rules'
import { pick } from '@/components/picker/pick'
import { MISSING } from '@/util/prompt'
import { everyMeetingNeeds, meeting, meetings } from '../siteRecords/meeting'

const api = '/pmproject/PmMettingWeek'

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
const isPercentage = ({ schedule }: Progress): boolean => /^([1-9]?\d|100)$/.test(schedule)
const NO_PERCENTAGE = '进度取值0-100'

/** The day on which the works start is in their first week. */
function weekOf(start: string, day: string): number {
  const days = dayjs(day).startOf('day').diff(dayjs(start).startOf('day'), 'day')
  return Math.ceil((days || 1) / 7)
}

/** Only names are kept, so nobody can be ticked beforehand: whoever is chosen is added. */
const moreAttendees: OpenPicker = async (_, { attendRange }) => {
  const users = await pick(() => import('@/components/picker/SelectUsers.vue'), {})
  return users && { names: [attendRange, ...users.map(({ name }) => name)].filter(Boolean).join(',') }
}

export default defineBill({
  api,
  objOpt: {
    billDate: fixed(date('单据日期')),
    projectName: projectOnly('项目名称', { projectId: 'id', province: 'province' }, { state: IN_WORK }),
    ...meeting,
    hostPerson: user('会议主持人', { hostPersonId: 'orgId' }),
    attendRange: picker<{ names: string }>(moreAttendees, 'names')('参会人员'),
    startDate: fixed(meeting.startDate),
    endDate: fixed(meeting.endDate),
    issue: fixed(meeting.issue),
    conclusion: fixed(meeting.conclusion),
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
    remove: 'delObjs',
    required: [...everyMeetingNeeds],
    // Picking only adds to them, so they can be cleared
    rules: { attendRange: { required: ({ attendRange }) => !attendRange, starred: true } },
    changes: {
      projectName: {
        refuses: oneOpenPerProject(api),
        after: (record, _, { startDate }) => {
          if (startDate) record.constructionWeeks = weekOf(String(startDate), record.createTime)
        },
      },
    },
    lines: {
      pmCompletionWeekConditionList: {
        rules: {
          schedule: {
            // Approval takes any progress
            valid: (line, _, { approval }) => approval || isPercentage(line),
            message: NO_PERCENTAGE,
          },
          practicalStartTime: { required: (line) => isDone(line) || Boolean(line.practicalEndTime) },
          practicalEndTime: { required: isDone },
        },
      },
      pmConstructionTaskPlanNextWeekList: {
        required: ['taskName', 'scheduledStartTime', 'scheduledEndTime', 'jobContent', 'supplierName'],
      },
    },
    incomplete: (errors) => (Object.keys(errors).some((key) => key.endsWith('.schedule')) ? NO_PERCENTAGE : MISSING),
  },
})
