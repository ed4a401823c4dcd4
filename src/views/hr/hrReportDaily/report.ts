/*
 * Holds the rules of a work report as functions that return new objects and leave the given ones
 * unchanged. A new report starts from its kind and the current user, and a stored one is first cut
 * down to what its reader may see. Recipients come from two sources: people picked as copies, and
 * people who gave one of the present tasks. `amended` joins these rules when a stored report is
 * saved again: it lays the changes over the stored state, rebuilds the copies if they changed and
 * then adds the dispatchers.
 */
import dayjs, { type Dayjs } from 'dayjs'
import type { HrReportDaily, Recipient, ReportedTask } from '@/api/hr/HrReportDaily'
import type { OrgNode } from '@/api/types'
import { getCurrPsmInfo } from '@/store/who'
import { dateFormatter, timeFormatter } from '@/util/date'
import { unique } from '@/util/list'

/**
 * The same digit means different things by column: these are values of `reportingType`,
 * `publicOrNot`, `recipientUserType` (twice) and `signExamine`, in that order.
 */
const OF_A_DAY = '0'
const PUBLIC = '0'
const COPIED = '0'
const DISPATCHER = '1'
const UNREAD = '1'

/**
 * dayjs counts Sunday as day 0, so `(day + 6) % 7` is the number of days since Monday: 0 on a
 * Monday, 2 on a Wednesday, 6 on a Sunday.
 */
const kinds: Record<string, { present: string; next: string; start(today: Dayjs): Dayjs }> = {
  0: { present: '今日', next: '明日', start: (today) => today },
  1: { present: '本周', next: '下周', start: (today) => today.subtract((today.day() + 6) % 7, 'day') },
  2: { present: '本月', next: '下月', start: (today) => today.startOf('month') },
}

/** What a report calls its period and the one after. */
export const wordsOf = ({ reportingType }: HrReportDaily) => kinds[reportingType] ?? { present: '本期', next: '下期' }
export const isOfADay = ({ reportingType }: HrReportDaily): boolean => String(reportingType) === OF_A_DAY
export const isPublic = ({ publicOrNot }: HrReportDaily): boolean => String(publicOrNot) === PUBLIC

/**
 * The period runs from the start of the day, week or month up to `now`, not to the end of that
 * week or month. For an unknown kind `start` is undefined, and `start && now` then leaves the end
 * undefined as well.
 */
export function newReport(reportingType: string, now = dayjs()): HrReportDaily {
  const start = kinds[reportingType]?.start(now)
  const post = getCurrPsmInfo()
  return {
    id: '',
    reportingType,
    startTime: dateFormatter(start),
    endTime: dateFormatter(start && now),
    todayTaskConditionStatement: '',
    tomorrowTaskConditionStatement: '',
    ...presentTasks([]),
    ...nextTasks([]),
    hrReportDailyDetailList: [],
    recipientUser: '',
    publicOrNot: PUBLIC,
    billStateId: '0',
    billState: '编辑中',
    billDate: '',
    finishedTime: '',
    deptId: '',
    createUserId: post?.userId ?? '',
    createUser: post?.user ?? '',
    createTime: timeFormatter(now),
  }
}

const idsOf = (tasks: ReportedTask[]): string => tasks.map(({ id }) => id).join(',')
/**
 * The list and its joined ids must agree, so both are set together here and in `nextTasks`. Spread
 * the whole result rather than setting one of them.
 */
export const presentTasks = (tasks: ReportedTask[]) => ({
  sysBaseTaskinfoListPresent: tasks,
  currentTaskId: idsOf(tasks),
})
/**
 * The tasks pass through `unique` before the ids are joined, so callers may simply append a task
 * that could already be planned.
 */
export function nextTasks(given: ReportedTask[]) {
  const tasks = unique(given, 'id')
  return { sysBaseTaskinfoListNextTime: tasks, nextTimeTaskId: idsOf(tasks) }
}

/** A stored report as that user reads it: of a closed one, a mere dispatcher sees the tasks that he gave. */
export function asReadBy(userId: string, stored: HrReportDaily): HrReportDaily {
  // Missing lists become empty ones here, because `copiedIn` and `withDispatchers` go through them
  // without a check.
  const recipients = stored.hrReportDailyDetailList ?? []
  const tasks = stored.sysBaseTaskinfoListPresent ?? []
  const is = (id: string) => String(id) === userId
  const roles = recipients.filter((row) => is(row.recipientUserId)).map((row) => String(row.recipientUserType))
  // All four conditions must hold. The reporter, a reader of a public report, anyone who was also
  // copied and anyone without a row of his own get the full list of tasks.
  const restricted =
    !is(stored.createUserId) &&
    String(stored.publicOrNot) === '1' &&
    !roles.includes(COPIED) &&
    roles.includes(DISPATCHER)
  return {
    ...stored,
    hrReportDailyDetailList: recipients,
    sysBaseTaskinfoListPresent: restricted ? tasks.filter((task) => is(task.submitUserId)) : tasks,
    sysBaseTaskinfoListNextTime: stored.sysBaseTaskinfoListNextTime ?? [],
  }
}

export const copiedIn = (report: HrReportDaily): Recipient[] =>
  report.hrReportDailyDetailList.filter(({ recipientUserType }) => String(recipientUserType) === COPIED)

/** Whoever was copied `before` keeps his read mark. */
export const copiedTo = (users: Pick<OrgNode, 'userId' | 'name'>[], before: Recipient[]) => ({
  recipientUser: users.map(({ name }) => name).join(','),
  hrReportDailyDetailList: users.map(({ userId = '', name }) => ({
    recipientUserId: userId,
    recipientUser: name,
    signExamine: before.find((row) => String(row.recipientUserId) === String(userId))?.signExamine ?? UNREAD,
    recipientUserType: COPIED,
  })),
})

/** Whoever gave one of the tasks receives the report, once. */
export function withDispatchers(report: HrReportDaily): HrReportDaily {
  // The check runs against the growing copy, so a second task by the same person finds the row
  // that his first one added. Someone already copied gets no dispatcher row either.
  const rows = [...report.hrReportDailyDetailList]
  for (const { submitUserId, submitUserName } of report.sysBaseTaskinfoListPresent)
    if (!rows.some((row) => String(row.recipientUserId) === String(submitUserId)))
      rows.push({
        recipientUserId: submitUserId,
        recipientUser: submitUserName,
        signExamine: UNREAD,
        recipientUserType: DISPATCHER,
      })
  return { ...report, hrReportDailyDetailList: rows }
}

/** A stored report as its reporter has changed it. Readers have left their comments and marks in it meanwhile. */
export function amended(stored: HrReportDaily, changes: Partial<HrReportDaily>): HrReportDaily {
  const { hrReportDailyDetailList, ...others } = changes
  // Without a change to the recipients `users` stays undefined, the spread adds nothing and the
  // stored rows remain. Otherwise the read marks come from the rows as stored now, not from those
  // the form was opened with.
  const users = hrReportDailyDetailList?.map((row) => ({ userId: row.recipientUserId, name: row.recipientUser }))
  return withDispatchers({ ...stored, ...others, ...(users && copiedTo(users, copiedIn(stored))) })
}

export function overdueTags({ state, pbDate, pfDate, abDate, afDate }: ReportedTask, now = dayjs()) {
  // An empty date never passes, so a task without a planned date gets no tag for it.
  const passed = (date: string) => Boolean(date) && now.isAfter(date)
  return [
    ...(passed(pbDate) && String(state) === '0' ? [{ text: '逾期未开', hue: 'red' }] : []),
    ...(passed(pfDate) && abDate && !afDate ? [{ text: '逾期未完', hue: 'amber' }] : []),
  ]
}
