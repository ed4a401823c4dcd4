/*
 * Installs the routes and sample rows for tasks that one person hands to others. A new task,
 * whether posted directly or made from the follow-ups of an approval, goes through send, which
 * stores it and notifies its executors in the chat. Reports live inside the task's own row in
 * taskDailyList; the daily routes flatten them for reading and write changes back into the row.
 * Rights come from the row too: its executors may start it, and its dispatcher may terminate it. A
 * refused step throws Failure with a sentence.
 */
import type { Context } from '../context'
import { creator } from '../entities'
import { Failure, isRecord, list, record, text, type Call, type Row } from '../http'
import { userIdOf } from '../organisation'
import { page, selectRows } from '../query'
import { day, idOf, now, type Stored } from '../store'
import { followUps, tasks } from './data'
import type { createPeople } from './people'

export const taskBase = '/admin/sysbasetaskinfo'
const configurations = '/pmcommon/basetaskinfoconfig'

export const rowsOf = (value: unknown): Row[] => (Array.isArray(value) ? value.filter(isRecord) : [])

/** A user by his user name, as records name him. */
export const accounts =
  ({ table }: Pick<Context, 'table'>) =>
  (username: string) => {
    const id = userIdOf(username)
    return { id, name: text(table('/admin/user').get(id)?.name) }
  }

/** Tasks that people hand to one another, also those that follow an approval. */
export function installTasks(context: Context, people: ReturnType<typeof createPeople>): void {
  const { route, table, seed, im } = context
  const accountOf = accounts(context)
  const projectOf = (name: string): Row => {
    // The empty name is cut off first, and an unknown one ends the same way, with empty name and
    // id, so a task without a project still gets both fields.
    const project = name && table('/pmproject/PmProjectInfo').find((row) => row.projectAbbreviation === name)
    if (!project) return { projectName: '', projectId: '' }
    return { projectName: name, projectId: project.id, projectCode: project.projectCode }
  }

  // first and last are days counted from today, so the samples stay current. With state 1 a task
  // has a start date and progress 60 but no end date; with state 3 it also has an end date and
  // counts as submitted and examined.
  seed(taskBase, () =>
    tasks.map(([taskName, taskLevel, from, to, project, first, last, state, report], i) => {
      const [submitter, executor] = [accountOf(from), accountOf(to)]
      const id = idOf(`task ${taskName}`)
      const reported = { reportDate: `${day(-1)} 17:30:00`, reportPersonId: executor.id, reportPerson: executor.name }
      return {
        id,
        version: '1',
        taskNumber: `RW${day(first).replaceAll('-', '')}${String(i + 1).padStart(3, '0')}`,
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
        afDate: state === '3' ? `${day(last)} 16:00:00` : '',
        progress: { 0: '0', 1: '60', 3: '100' }[state],
        state,
        submitState: state === '3' ? '1' : '0',
        examineState: state === '3' ? '1' : '0',
        attachment: '',
        attachmentSummary: '',
        parentId: '-1',
        createTime: `${day(first)} 08:30:00`,
        taskDailyList: report
          ? [{ id: idOf(`report ${taskName}`), mainId: id, reportContent: report, ...reported }]
          : [],
      }
    }),
  )

  // executeUserId can name several people, so membership is checked; a task has a single
  // submitUserId.
  const executes = (row: Row, { user }: Call) => list(row.executeUserId).includes(user?.userId ?? '')
  const dispatched = (row: Row, { user }: Call) => row.submitUserId === user?.userId
  const task = (id: string): Stored => {
    const found = table(taskBase).get(id)
    if (!found) throw new Failure('任务不存在或已被删除')
    return found
  }
  const children = (id: string) => table(taskBase).rows.filter(({ parentId }) => parentId === id)
  /** A row of a task list carries its latest report and its parts. */
  const listed = (row: Stored): Row => {
    const latest = rowsOf(row.taskDailyList).at(-1)
    return {
      ...row,
      reportContent: text(latest?.reportContent),
      reportPerson: text(latest?.reportPerson ?? row.executeUserName),
      subTasks: children(row.id).map(({ id, taskName, executeUserName }) => ({ id, taskName, executeUserName })),
    }
  }
  // Later spreads win. Defaults come first, and empty strings are dropped from what was given, so
  // a state of '' ends as '0' while a progress of '60' stays. The creator's fields, id, version,
  // number and time come last, so a caller cannot set them.
  const send = (given: Row, call: Call): Stored => {
    const stored = table(taskBase).add({
      state: '0',
      submitState: '0',
      examineState: '0',
      progress: '0',
      parentId: '-1',
      taskType: '0',
      taskDailyList: [],
      ...Object.fromEntries(Object.entries(given).filter(([, value]) => value !== '')),
      ...creator(call),
      id: '',
      version: '1',
      taskNumber: `RW${now().replace(/\D/g, '').slice(2)}`,
      createTime: now(),
    })
    // Taken from the stored row, because the notice carries the id, which was blank when the row
    // was handed to add.
    const { id, projectName, submitUserName, taskLevel, content, demand, pbDate, pfDate } = stored
    im.notify(people.chatIds(list(stored.executeUserId)), {
      title: '待办任务',
      desc: text(stored.taskName),
      exName: '查看任务',
      extra: { id, taskType: '工作任务', projectName, submitUserName, taskLevel, content, demand, pbDate, pfDate },
    })
    return stored
  }

  route(`GET ${taskBase}/needTaskPage`, (call) => {
    // executeUserId is matched here against the list of executors and kept out of selectRows.
    const { executeUserId, ...query } = call.query
    // Open means state 0 or 1. An executor sees such a task at once, its dispatcher only when
    // submitState is 1.
    const open = table(taskBase).rows.filter(
      (row) =>
        (row.state === '0' || row.state === '1') &&
        (executes(row, call) || (dispatched(row, call) && String(row.submitState) === '1')) &&
        (!text(executeUserId) || list(row.executeUserId).includes(text(executeUserId))),
    )
    return page(selectRows(open.map(listed), { smartNames: ['taskName', 'content'], ...query }), query)
  })
  route(`GET ${taskBase}/page`, (call) => {
    const own = table(taskBase).rows.filter((row) => executes(row, call) || dispatched(row, call))
    return page(selectRows(own.map(listed), call.query), call.query)
  })
  route(`POST ${taskBase}`, (call) => send(record(call.body), call))
  route(`GET ${taskBase}/taskRole/:id`, (call) => {
    const row = task(call.params.id)
    // Gives 'execute', 'submit', 'execute,submit' for somebody who gave himself the task, or null
    // for others.
    return [executes(row, call) && 'execute', dispatched(row, call) && 'submit'].filter(Boolean).join(',') || null
  })
  // terminateTask sets state 2, so a terminated part holds nothing up. A task without parts gives
  // true, and task refuses an unknown id.
  route(`GET ${taskBase}/isCompletedTask/:id`, ({ params }) =>
    children(task(params.id).id).every(({ state }) => ['2', '3'].includes(String(state))),
  )
  route(`GET ${taskBase}/getChildrenByParentId/:id`, ({ params }) => children(params.id).map(listed))
  route(`GET ${taskBase}/:id/startTask`, (call) => {
    const row = task(call.params.id)
    if (!executes(row, call)) throw new Failure('只有执行人才能开始任务')
    if (row.state !== '0') throw new Failure('任务已开始，请刷新后查看')
    table(taskBase).put({ ...row, state: '1', abDate: now() })
    return true
  })
  route(`GET ${taskBase}/:id/terminateTask`, (call) => {
    const row = task(call.params.id)
    if (!dispatched(row, call)) throw new Failure('只有派发人才能终止任务')
    table(taskBase).put({ ...row, state: '2' })
    return true
  })

  // One row per report, with the fields of its task laid over it, so a list can be filtered by
  // either.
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
  route(`GET ${taskBase}/daily/:id`, ({ params }) => {
    // The id may be that of a report or of a task; for a task the last of its reports is found.
    const found = daily().findLast(({ id, mainId }) => id === params.id || mainId === params.id)
    if (!found) throw new Failure('该任务还没有日报')
    return found
  })
  route(`PUT ${taskBase}/daily`, ({ body }) => {
    const given = record(body)
    const row = task(text(given.mainId))
    // given is laid over the report with its id, so fields it leaves out keep their values.
    const taskDailyList = rowsOf(row.taskDailyList).map((entry) =>
      entry.id === given.id ? { ...entry, ...given } : entry,
    )
    table(taskBase).put({ ...row, taskDailyList })
    return true
  })

  seed(configurations, () =>
    followUps.map(([actionName, mainLevel, mainRole]) => ({
      id: idOf(`follow-up ${actionName}`),
      actionName,
      mainLevel,
      mainRole,
      mainUserId: '',
      mainUserName: '',
      superviseUserId: '',
      superviseUserName: '',
    })),
  )
  // Choices by user id, held in memory only, so they are gone after a restart.
  const remembered = new Map<string, Row[]>()
  route(`GET ${configurations}/page`, ({ query }) =>
    table(configurations).rows.filter(({ actionName }) => text(actionName).includes(text(query.keyword).trim())),
  )
  route(`GET ${configurations}/initTaskConfig`, ({ user }) => remembered.get(user?.id ?? '') ?? [])
  route(`POST ${taskBase}/getTaskConfig`, ({ body, user, post }) => {
    const { configs, createPsmFullId } = record(body)
    return rowsOf(configs).map((config) => {
      // A configuration names a post, not a person; who acts in it is looked up with
      // createPsmFullId or, if that is empty, with the caller's own psmFullId. Several people
      // become comma-separated ids and names in the same order.
      const persons = people.acting(
        { post: text(config.mainRole) },
        '',
        text(createPsmFullId) || (post?.psmFullId ?? ''),
      )
      return {
        ...config,
        mainUserId: persons.map(({ userId }) => userId).join(','),
        mainUserName: persons.map(({ name }) => name).join(','),
        superviseUserId: user?.userId,
        superviseUserName: user?.name,
      }
    })
  })
  route('PUT /admin/SysApproval/saveApproval', (call) => {
    const { task, projectId, projectName, businessId, rememberConfigTask } = record(call.body)
    const chosen = rowsOf(task)
    // Only a true boolean is remembered, and then with the entries that have no person.
    if (rememberConfigTask === true) remembered.set(call.user?.id ?? '', chosen)
    for (const { actionName, mainUserId, mainUserName } of chosen) {
      // A follow-up to which nobody was assigned makes no task.
      if (!text(mainUserId)) continue
      const plan = { taskLevel: '20', pbDate: now(), pfDate: `${day(7)} 17:30:00`, demand: '七天内完成' }
      const submitter = { submitUserId: call.user?.userId, submitUserName: call.user?.name }
      const executor = { executeUserId: mainUserId, executeUserName: mainUserName }
      const project = { projectId, projectName, sourceId: businessId }
      send({ taskName: actionName, content: actionName, ...plan, ...submitter, ...executor, ...project }, call)
    }
    return true
  })
}
