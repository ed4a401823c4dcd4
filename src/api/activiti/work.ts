import { getPage } from '../client'
import { getRisk, getWait } from '../home'
import type { PageQuery } from '../types'

/** A task that somebody gave to the user. */
export interface DispatchedTask {
  id: string
  /** 0 not started, 1 under way, 2 ended early, 3 done */
  state: string | number
  /** "1": reported as done */
  submitState: string
  /** what became of the report */
  examineState: string
  taskLevel: string
  /** 0: a task of the user's own work, else one assigned from above */
  taskType: string | number
  taskName: string
  submitUserId: string
  reportContent: string
  reportPerson: string
  pbDate: string
  subTasks?: { id: string; taskName: string; executeUserName: string }[]
}

export interface RiskWarning {
  id: string
  message: string
  levelCode: string | number
  createDate: string
}

export interface WorkReport {
  id: string
  createUserId: string
  createUser: string
  /** "0" of a day, "1" of a week, else of a month */
  reportingType: string
  startTime: string
  endTime: string
  /** "0": nothing new for the reader */
  signExamine: string
}

export const getDispatchedTasks = (query: PageQuery) =>
  getWait<DispatchedTask>({
    ...query,
    orderBy: ['createTime:desc'],
    filterTypes: JSON.stringify({ projectName: 40 }),
  })

export const getRiskWarnings = (query: PageQuery) =>
  getRisk<RiskWarning>({ ...query, filterTypes: JSON.stringify({ message: 40 }) })

/** The `sign` of the user's own reports. */
export const SUBMITTED = 1

export const getWorkReports = (query: PageQuery) => getPage<WorkReport>('/hr/HrReportDaily/page', query)
