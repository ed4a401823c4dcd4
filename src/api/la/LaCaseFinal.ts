import { getRows } from '../client'

export interface LaTimeLineEntry {
  holdDate?: string | null
  /** of a major event: begins with its date */
  content?: string | null
  /** the record behind a stage or a major event */
  caseId?: string | null
  /** the minutes, or the execution registration */
  minutesId?: string | null
  /** of a major event: the path of its form below "/views" */
  timestamp?: string | null
}

export const base = '/la/LaCaseFinal'

const timeLine = (name: string) => (caseCode?: string) => getRows<LaTimeLineEntry>(`${base}/${name}`, { caseCode })

export const caseTimeLine = timeLine('caseTimeLine')
export const minutesTimeLine = timeLine('minutesTimeLine')
export const executionTimeLine = timeLine('executionTimeLine')
export const deedsTimeLine = timeLine('deedsTimeLine')
