/*
 * Seeds and serves work reports with their comments, and a plain list of risk warnings. Whether a
 * user counts as a reader of a report is decided in one place, receiving, which the page uses to
 * filter and the single read uses to mark the report as read. Changes are made by writing the
 * whole row back. The tasks table is consulted as well, to offer the tasks that fall into a
 * reporting period.
 */
import type { Context } from '../../core/context'
import { creator } from '../../core/entities'
import { Failure, list, record, rowsOf, text, type Call, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { day, idOf, now } from '../../core/store'
import { reports, warnings } from './data'
import type { createPeople } from './people'
import { accounts, taskBase } from './tasks'

const reportBase = '/hr/HrReportDaily'
/**
 * The value of publicOrNot that opens a report to the author's superiors. The seeded reports carry
 * "1", so they reach none but the people copied in.
 */
const PUBLIC = '0'

/** Work reports, which their readers comment on, and risk warnings. */
export function installReports(context: Context, people: ReturnType<typeof createPeople>): void {
  const { route, table, seed } = context
  const accountOf = accounts(context)

  // The hours run 08, 07, 06 and start again, so the fixed 0 in front of the digit holds.
  seed('/pmcommon/basewarninginfo', () =>
    warnings.map(([levelCode, ago, message], i) => ({
      id: idOf(`warning ${message}`),
      message,
      levelCode,
      createDate: `${day(-ago)} 0${8 - (i % 3)}:00:00`,
    })),
  )
  route('GET /pmcommon/basewarninginfo/list', () => table('/pmcommon/basewarninginfo').rows)

  // The period ends ago days before today and spans 1, 7 or 30 days by type: type 1 with ago 3
  // runs from day(-9) to day(-3). The index is the last digit of the minute, so the times are
  // valid for at most ten reports.
  seed(reportBase, () =>
    reports.map(([username, reportingType, ago, today, next, copied], i) => {
      const author = accountOf(username)
      const recipients = copied.map(accountOf)
      return {
        id: idOf(`work report ${i}`),
        version: '1',
        reportingType,
        startTime: day(-ago - { 0: 0, 1: 6, 2: 29 }[reportingType]!),
        endTime: day(-ago),
        todayTaskConditionStatement: `<p>${today}</p>`,
        tomorrowTaskConditionStatement: `<p>${next}</p>`,
        sysBaseTaskinfoListPresent: [],
        currentTaskId: '',
        sysBaseTaskinfoListNextTime: [],
        nextTimeTaskId: '',
        recipientUser: recipients.map(({ name }) => name).join(','),
        publicOrNot: '1',
        billStateId: '0',
        billState: '编辑中',
        createUserId: author.id,
        createUser: author.name,
        createTime: `${day(-ago)} 17:4${i}:00`,
        evaluationContents: [],
        hrReportDailyDetailList: recipients.map(({ id, name }) => ({
          recipientUserId: id,
          recipientUser: name,
          signExamine: '1',
          recipientUserType: '0',
        })),
      }
    }),
  )
  /** A public report goes to whoever leads its author, too. */
  function receiving(row: Row, { user }: Call): Row | undefined {
    const copied = rowsOf(row.hrReportDailyDetailList).find(({ recipientUserId }) => recipientUserId === user?.userId)
    // A function, so that the search for superiors runs just when the cheaper tests below have not
    // settled the matter.
    const leads = () =>
      people.acting('superior', text(row.createPsmId), '').some(({ userId }) => userId === user?.userId)
    if (copied || row.publicOrNot !== PUBLIC || !row.createPsmId || !leads()) return copied
    // This entry is made up for the answer and is not stored until the superior opens the report.
    return { recipientUserId: user?.userId, recipientUser: user?.name, signExamine: '1', recipientUserType: '1' }
  }
  route(`GET ${reportBase}/page`, (call) => {
    const { sign, createDptId: _, ...query } = call.query
    // Sign "1" keeps the user's own reports, "2" those received, and any other value both. An own
    // report is shown with signExamine "0", even if its author is also a recipient.
    const shown = table(reportBase).rows.flatMap((row) => {
      const own = row.createUserId === call.user?.userId
      const received = receiving(row, call)
      if (!(own && text(sign) !== '2') && !(received && text(sign) !== '1')) return []
      return { ...row, signExamine: own ? '0' : text(received?.signExamine) }
    })
    return page(selectRows(shown, { orderBy: ['createTime:desc'], ...query }), query)
  })
  route(`GET ${reportBase}/:id`, (call) => {
    const row = table(reportBase).get(call.params.id)
    if (!row) throw new Failure('工作汇报不存在或已被删除')
    const read = receiving(row, call)
    // The author, unless he is a recipient too, gets the row as it is and nothing is written.
    if (!read) return row
    const details = rowsOf(row.hrReportDailyDetailList)
    const marked = { ...read, signExamine: '0' }
    // The comparison is by identity: the entry of a copied reader is replaced in place, while the
    // one made up for a superior is appended. On his next visit he is found among the copied.
    const hrReportDailyDetailList = details.includes(read)
      ? details.map((one) => (one === read ? marked : one))
      : [...details, marked]
    return table(reportBase).put({ ...row, hrReportDailyDetailList })
  })
  route(`GET ${reportBase}/getTaskByExecuteUserId`, (call) => {
    const [from, to] = [text(call.query.startTime), text(call.query.endTime)]
    // Keeps tasks whose planned days overlap the period, both ends included: a task from the 3rd
    // to the 8th belongs to a period from the 8th to the 10th. In the answer, taskNumber is the
    // count of daily reports.
    return table(taskBase)
      .rows.filter(
        (row) =>
          list(row.executeUserId).includes(call.user?.userId ?? '') &&
          text(row.pbDate).slice(0, 10) <= to &&
          text(row.pfDate).slice(0, 10) >= from,
      )
      .map((row) => ({ ...row, taskNumber: rowsOf(row.taskDailyList).length }))
  })
  route('POST /hr/HrReportDailyEvaluationContent', (call) => {
    const given = record(call.body)
    const row = table(reportBase).get(text(given.mainId))
    if (!row) throw new Failure('工作汇报不存在或已被删除')
    const comment = { ...given, ...creator(call), avatar: call.user?.avatar, id: context.nextId(), createTime: now() }
    const comments = rowsOf(row.evaluationContents)
    // Replies nest one level deep. A parentId of "-1" opens a new thread with an empty reply list;
    // any other is looked up among the top-level comments alone, and if none matches, the comments
    // stay unchanged.
    const evaluationContents =
      text(given.parentId) === '-1'
        ? [...comments, { ...comment, hrReportDailyEvaluationContentList: [] }]
        : comments.map((one) =>
            one.id === given.parentId
              ? {
                  ...one,
                  hrReportDailyEvaluationContentList: [...rowsOf(one.hrReportDailyEvaluationContentList), comment],
                }
              : one,
          )
    table(reportBase).put({ ...row, evaluationContents })
    return true
  })
}
