import type { BaseTaskInfo } from '../admin/sysbasetaskinfo'
import { entityClient, getRows, post } from '../client'

export interface ReportedTask extends BaseTaskInfo {
  /** how many daily reports it has */
  taskNumber?: string | number | null
}

export interface Recipient {
  recipientUserId: string
  recipientUser: string
  /** "0": he has read the report */
  signExamine: string
  /** "0" copied by the reporter, "1" has given one of the tasks */
  recipientUserType: string
}

export interface NewComment {
  /** the report */
  mainId: string
  /** the comment under which a reply stands, else "-1" */
  parentId: string
  evaluationContent: string
  replyUserId?: string
  replyUser?: string
  quoteEvaluationContent?: string
}

export interface Comment extends NewComment {
  id: string
  createUserId: string
  createUser: string
  createTime: string
  avatar?: string
  hrReportDailyEvaluationContentList?: Comment[] | null
}

/** What somebody did in a day, a week or a month, and what he will do next. */
export interface HrReportDaily {
  id: string
  /** "0" day, "1" week, "2" month */
  reportingType: string
  startTime: string
  endTime: string
  /** both HTML */
  todayTaskConditionStatement: string
  tomorrowTaskConditionStatement: string
  sysBaseTaskinfoListPresent: ReportedTask[]
  currentTaskId: string
  sysBaseTaskinfoListNextTime: ReportedTask[]
  nextTimeTaskId: string
  hrReportDailyDetailList: Recipient[]
  /** names of the copied persons, joined by "," */
  recipientUser: string
  /** "0": public, so that nobody needs a copy */
  publicOrNot: string
  billStateId: string
  billState: string
  billDate: string
  finishedTime: string
  deptId: string
  createUserId: string
  createUser: string
  createTime: string
  evaluationContents?: Comment[] | null
}

const base = '/hr/HrReportDaily'

export const { getObj, addObj, putObj } = entityClient<HrReportDaily>(base)
/** The tasks that the signed-in user works on in that time. */
export const getTaskByExecuteUserId = (startTime: string, endTime: string) =>
  getRows<ReportedTask>(`${base}/getTaskByExecuteUserId`, { startTime, endTime })
export const hrvaluationContent = (comment: NewComment) => post('/hr/HrReportDailyEvaluationContent', comment)
