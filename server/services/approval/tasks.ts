/*
 * Keeps the tasks that people hand to one another, from sending through starting and reporting to
 * the review. A row carries two codes that move together: state, where "2" and "3" are ended, and
 * submitState, where "1" means that it waits for its dispatcher. Handlers load a row through task,
 * check who is calling, and write through update, which raises the version that change later
 * compares. Sending, and those changes that leave somebody with work to do, end in a chat message.
 * The send function is returned so that other services can create tasks by the same rules.
 */
import type { Context } from '../../core/context'
import { labelOf } from '../dictionaries/data'
import { creator } from '../../core/entities'
import { Failure, list, record, rowsOf, text, type Call, type Row } from '../../core/http'
import { userIdOf } from '../organisation/index'
import { page, selectRows } from '../../core/query'
import { day, idOf, now, type Stored } from '../../core/store'
import { tasks } from './data'
import type { createPeople } from './people'

export const taskBase = '/admin/sysbasetaskinfo'

/** A user by his user name, as records name him. */
export const accounts =
  ({ table }: Pick<Context, 'table'>) =>
  (username: string) => {
    const id = userIdOf(username)
    return { id, name: text(table('/admin/user').get(id)?.name) }
  }

/** Nothing has been done on a new task, whatever record it was copied from. */
const untouched = {
  submitState: '0',
  examineState: '0',
  examineOpinion: '',
  progress: '0',
  descriptiion: '',
  attachmentSummary: '',
  afDate: '',
  taskDailyList: [],
}

export type Send = (given: Row, call: Call) => Stored

/** Tasks that people hand to one another. Answers how to send one. */
export function installTasks(context: Context, people: ReturnType<typeof createPeople>): Send {
  const { route, table, seed, im } = context
  const accountOf = accounts(context)
  const projectOf = (name: string): Row => {
    // An empty name skips the search. An empty or unknown name yields blank project fields.
    const project = name && table('/pmproject/PmProjectInfo').find((row) => row.projectAbbreviation === name)
    if (!project) return { projectName: '', projectId: '' }
    return { projectName: name, projectId: project.id, projectCode: project.projectCode }
  }

  // The blank values come first and are overridden by what the sample says. State "3" adds the
  // finish date and both the submitted and the examined mark; for other states the spread of false
  // adds nothing.
  seed(taskBase, () =>
    tasks.map(([taskName, taskLevel, from, to, project, first, last, state, report]) => {
      const [submitter, executor] = [accountOf(from), accountOf(to)]
      const id = idOf(`task ${taskName}`)
      const reported = { reportDate: `${day(-1)} 17:30:00`, reportPersonId: executor.id, reportPerson: executor.name }
      return {
        ...untouched,
        id,
        version: '1',
        taskNumber: report ? 1 : 0,
        taskName,
        taskType: '0',
        taskLevel,
        ...projectOf(project),
        content: `${taskName}，按计划日期完成。`,
        demand: '完成后在系统中提交总结，并附相关资料。',
        submitUserId: submitter.id,
        submitUserName: submitter.name,
        executeUserId: executor.id,
        executeUserName: executor.name,
        pbDate: `${day(first)} 08:30:00`,
        pfDate: `${day(last)} 17:30:00`,
        abDate: state === '0' ? '' : `${day(first)} 09:00:00`,
        progress: { 0: '0', 1: '60', 3: '100' }[state],
        state,
        ...(state === '3' && {
          afDate: `${day(last)} 16:00:00`,
          submitState: '1',
          examineState: '1',
          descriptiion: report,
        }),
        attachment: '',
        parentId: '-1',
        createTime: `${day(first)} 08:30:00`,
        taskDailyList: report
          ? [{ id: idOf(`report ${taskName}`), mainId: id, reportContent: report, ...reported }]
          : [],
      }
    }),
  )

  // The field can name several executors, so membership is tested and not equality. The dispatcher
  // is a single person.
  const executes = (row: Row, { user }: Call) => list(row.executeUserId).includes(user?.userId ?? '')
  const dispatched = (row: Row, { user }: Call) => row.submitUserId === user?.userId
  const task = (id: string): Stored => {
    const found = table(taskBase).get(id)
    if (!found) throw new Failure('任务不存在或已被删除')
    return found
  }
  const children = (id: string) => table(taskBase).rows.filter(({ parentId }) => parentId === id)
  // A task without parts counts as complete, since every is true for an empty list. A terminated
  // part does not hold up its parent.
  const isComplete = (id: string) => children(id).every(({ state }) => ['2', '3'].includes(text(state)))
  // The id is set after the values, so a change cannot move a row. The version goes from "1" to
  // "2", which makes copies read earlier stale.
  const update = (row: Stored, values: Row) =>
    table(taskBase).put({ ...row, ...values, id: row.id, version: String(Number(row.version) + 1) })
  /** A row of a task list carries its latest report and its parts. */
  const listed = (row: Stored): Row => {
    // The last entry is taken as the latest, so daily reports have to be kept oldest first.
    const latest = rowsOf(row.taskDailyList).at(-1)
    return {
      ...row,
      reportContent: text(latest?.reportContent),
      reportPerson: text(latest?.reportPerson ?? row.executeUserName),
      subTasks: children(row.id).map(({ id, taskName, executeUserName }) => ({ id, taskName, executeUserName })),
    }
  }
  /** Tells people that a task waits for them. */
  function announce(row: Stored, userIds: unknown, why = ''): void {
    // Codes are turned into labels here because the message carries the words to display. The text
    // in why is joined directly to the task's name and brings its own comma.
    const { id, taskName, projectName, submitUserName, content, demand, pbDate, pfDate } = row
    const taskType = labelOf('sys_task_type', text(row.taskType))
    const taskLevel = labelOf('task_level', text(row.taskLevel))
    im.notify(people.chatIds(list(userIds)), {
      title: '待办任务',
      desc: text(taskName) + why,
      exName: '查看任务',
      extra: { id, taskType, projectName, submitUserName, taskLevel, content, demand, pbDate, pfDate },
    })
  }
  const send: Send = (given, call) => {
    // Just a part, a task with a real parent, may be created as already started. A top-level task
    // sent with state "1" still begins at "0".
    const isPart = text(given.parentId || '-1') !== '-1'
    const started = isPart && text(given.state) === '1'
    // The order of the spreads sets the precedence: defaults, then the filled-in values, then the
    // blank progress fields, then what the server sets. Empty strings are dropped first, or they
    // would wipe out the defaults. Given parentId "", taskType "" and progress "60", the row gets
    // "-1", "0" and "0".
    const stored = table(taskBase).add({
      parentId: '-1',
      taskType: '0',
      ...Object.fromEntries(Object.entries(given).filter(([, value]) => value !== '')),
      ...untouched,
      ...creator(call),
      state: started ? '1' : '0',
      abDate: started ? now() : '',
      id: '',
      version: '1',
      taskNumber: 0,
      createTime: now(),
    })
    // Announced after storing, so that the message carries the id of the stored row.
    announce(stored, stored.executeUserId)
    return stored
  }

  /** What a change of the whole record means: forwarded, reported, reviewed, or a word in it corrected. */
  function change(given: Row, call: Call): Stored {
    const before = task(text(given.id))
    // Pairs of state and submitState, before and after. Fields left out of the request keep their
    // stored value, so leaving them out is no change.
    const [from, to] = [before, { ...before, ...given }].map(({ state, submitState }) => [state, submitState].map(text))
    if (!executes(before, call) && !dispatched(before, call)) throw new Failure('只有派发人和执行人才能修改任务')
    if (['2', '3'].includes(from[0])) throw new Failure('任务已结束，不能再修改')
    // Refuses a form that was opened before somebody else's update, which would otherwise be
    // overwritten with old values.
    if (text(given.version) !== before.version) throw new Failure('任务已有更新，请返回后重新打开')

    // From "1","0" to "1","1" is a report. From "1","1" a review goes either to "3","1", accepted,
    // or to "1","0", sent back for rework.
    const reports = to[1] === '1' && from[1] !== '1'
    const reviews = from[1] === '1' && (to[0] === '3' || to[1] !== '1')
    // Reporting needs an executor, a started task and parts that have all ended.
    if (reports && !(executes(before, call) && from[0] === '1' && isComplete(before.id)))
      throw new Failure('任务还不能提交，请先完成子任务')
    if (reviews && !dispatched(before, call)) throw new Failure('只有派发人才能审核任务')
    // Outside a review the state must stay the same; starting and terminating have calls of their
    // own below.
    if (to[0] !== from[0] && !reviews) throw new Failure('任务提交后才能审核')

    // The state codes come from the merged pair, so a request without them does not blank them. A
    // missing examineState becomes "0".
    const after = update(before, {
      ...given,
      state: to[0],
      submitState: to[1],
      examineState: text(given.examineState) || '0',
      // Whoever takes a task over goes on with what was begun
      abDate: before.abDate,
    })
    // At most one message goes out per change. An accepted task falls through to the last test and
    // is announced just if its executor changed as well.
    if (reports) announce(after, after.submitUserId, '，已提交完成，请您审核')
    else if (reviews && to[0] !== '3') announce(after, after.executeUserId, '，需要整改')
    else if (after.executeUserId !== before.executeUserId) announce(after, after.executeUserId)
    return after
  }

  route(`GET ${taskBase}/needTaskPage`, (call) => {
    // Taken out of the query because the field may list several executors and is matched below by
    // membership.
    const { executeUserId, ...query } = call.query
    // A dispatcher sees an open task here once it is submitted and waits for his review; its
    // executors see it the whole time.
    const open = table(taskBase).rows.filter(
      (row) =>
        (row.state === '0' || row.state === '1') &&
        (executes(row, call) || (dispatched(row, call) && row.submitState === '1')) &&
        (!text(executeUserId) || list(row.executeUserId).includes(text(executeUserId))),
    )
    return page(selectRows(open.map(listed), { smartNames: ['taskName', 'content'], ...query }), query)
  })
  route(`GET ${taskBase}/page`, (call) => {
    const own = table(taskBase).rows.filter((row) => executes(row, call) || dispatched(row, call))
    return page(selectRows(own.map(listed), { orderBy: ['createTime:desc'], ...call.query }), call.query)
  })
  route(`GET ${taskBase}/:id`, ({ params }) => table(taskBase).get(params.id))
  route(`POST ${taskBase}`, (call) => send(record(call.body), call))
  route(`PUT ${taskBase}`, (call) => change(record(call.body), call))
  route(`DELETE ${taskBase}/:id`, (call) => {
    const row = task(call.params.id)
    if (!dispatched(row, call)) throw new Failure('只有派发人才能删除任务')
    if (row.state !== '0') throw new Failure('任务已开始，不能删除')
    return table(taskBase).remove(row.id)
  })
  route(`GET ${taskBase}/taskRole/:id`, (call) => {
    const row = task(call.params.id)
    // Somebody who sent a task to himself gets "execute,submit"; a person with no part in it gets
    // null.
    return [executes(row, call) && 'execute', dispatched(row, call) && 'submit'].filter(Boolean).join(',') || null
  })
  // Looking the task up first makes an unknown id fail. Its empty list of parts would otherwise
  // count as complete.
  route(`GET ${taskBase}/isCompletedTask/:id`, ({ params }) => isComplete(task(params.id).id))
  route(`GET ${taskBase}/getChildrenByParentId/:id`, ({ params }) => children(params.id).map(listed))
  route(`GET ${taskBase}/:id/startTask`, (call) => {
    const row = task(call.params.id)
    if (!executes(row, call)) throw new Failure('只有执行人才能开始任务')
    if (row.state !== '0') throw new Failure('任务已开始，请刷新后查看')
    update(row, { state: '1', abDate: now() })
    return true
  })
  route(`GET ${taskBase}/:id/terminateTask`, (call) => {
    const row = task(call.params.id)
    if (!dispatched(row, call)) throw new Failure('只有派发人才能终止任务')
    // A submitted task has to be reviewed before it can be terminated.
    if (row.submitState === '1') throw new Failure('任务已提交，请先审核')
    update(row, { state: '2' })
    return true
  })

  // The task's fields are spread after the entry, so the list shows the present state and
  // progress, not values stored with the report.
  const daily = () =>
    table(taskBase).rows.flatMap((row) =>
      rowsOf(row.taskDailyList).map((entry): Row => ({
        ...entry,
        mainId: row.id,
        taskName: row.taskName,
        state: row.state,
        progress: row.progress,
        submitUserId: row.submitUserId,
        submitUserName: row.submitUserName,
      })),
    )
  route(`GET ${taskBase}/daily/page`, ({ query }) => page(selectRows(daily(), query), query))
  route(`GET ${taskBase}/daily/:id`, ({ params }) => daily().find(({ id }) => id === params.id))
  route(`PUT ${taskBase}/daily`, ({ body }) => {
    const given = record(body)
    const row = task(text(given.mainId))
    const taskDailyList = rowsOf(row.taskDailyList).map((entry) =>
      entry.id === given.id ? { ...entry, ...given } : entry,
    )
    // This raises the version too, so a task form opened before the correction is refused by
    // change.
    update(row, { taskDailyList })
    return true
  })
  return send
}
