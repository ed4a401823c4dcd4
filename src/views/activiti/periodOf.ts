import dayjs from 'dayjs'
import type { WorkReport } from '@/api/activiti/work'

const OF_A_DAY = '0'
const dayOf = (time: string): string => dayjs(time).format('YYYY年MM月DD日')

/** The time that a report covers, behind the name of its kind. */
export function periodOf({ reportingType, startTime, endTime }: WorkReport, kind: string): string {
  const start = dayOf(startTime)
  if (!reportingType) return start
  return `${kind} — ${start}${String(reportingType) === OF_A_DAY ? '' : `~${dayOf(endTime)}`}`
}
