/** The regular meetings of a site. */
import type { List, RecordOf } from '@/bill/define'
import { fixed, long, number, shown, time } from '@/bill/kinds'

export const meeting = {
  constructionWeeks: fixed(number('施工周数')),
  hostPerson: shown('会议主持人'),
  attendRange: shown('参会人员'),
  startDate: time('会议开始时间'),
  endDate: time('会议结束时间'),
  issue: long('会议议题'),
  conclusion: long('会议结论'),
}
export const everyMeetingNeeds = ['projectName', 'hostPerson', 'attendRange', 'startDate', 'endDate', 'issue'] as const

export const meetings = { pageSize: 20, tags: ['startDate', 'endDate'] } satisfies Partial<
  List<RecordOf<typeof meeting>>
>
