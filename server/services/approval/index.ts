/*
 * Registers the HTTP calls of approvals on the given context and leaves the decisions to one
 * engine built from it. The handlers reshape the request, call the engine, and return its answer
 * or a page of it. Opinions are the exception: they are stored and looked up here, in a table of
 * their own. Tasks, reports and follow-ups are installed last with the engine's people, so all of
 * them find persons through the same lookup.
 */
import type { Context } from '../../core/context'
import { creator } from '../../core/entities'
import { Failure, list, record, rowsOf, text, type Call } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { now } from '../../core/store'
import { definitionsOf } from './definitions'
import { createEngine, opinions, type Action, type Choice, type Engine } from './engine'
import { installFollowUps } from './followUps'
import { installReports } from './reports'
import { reviewItems } from './review'
import { installTasks } from './tasks'

const base = '/act/common/process'
/**
 * Serves twice: a POST call is registered for each name, and next-taskNodes accepts no other type.
 */
const actions: Action[] = ['advance', 'back', 'abort', 'transfer', 'special']

const choices = (value: unknown): Choice[] =>
  rowsOf(value).map(({ nodeKey, executors }) => ({ nodeKey: text(nodeKey), executors: list(executors) }))

/** The calls of the approval service and of the opinions that approvers leave. */
export function installApproval(context: Context): Engine {
  const { route, table } = context
  const engine = createEngine(context)

  route(`GET ${base}/list/:key`, ({ params }) =>
    definitionsOf(params.key).map(({ id, key, name }) => ({ processonDefinitionId: id, processDefKey: key, name })),
  )
  // Just the first entry of taskInfoParams is read, for its routePath; a value that is not an
  // array counts as an empty list.
  route(`POST ${base}/start`, (call) => {
    const { processDefKey, dataId, processDefId, taskInfoParams } = record(call.body)
    const [first] = Array.isArray(taskInfoParams) ? taskInfoParams : []
    return engine.start(
      {
        key: text(processDefKey),
        dataId: text(dataId),
        definitionId: text(processDefId),
        routePath: text(record(first).routePath),
      },
      call,
    )
  })
  for (const action of actions) {
    route(`POST ${base}/${action}/:taskId`, (call) => {
      const { taskInfoParams, noticeInfoParams } = record(call.body)
      engine.act(action, call.params.taskId, choices(taskInfoParams), choices(noticeInfoParams), call)
      return true
    })
  }
  route(`GET ${base}/next-taskNodes/:type/:taskId`, ({ params }) => {
    const action = actions.find((name) => name === params.type)
    if (!action) throw new Failure('不支持的审批操作')
    return engine.nextNodes(action, params.taskId)
  })
  route(`GET ${base}/executors/:nodeKey/:property/:taskId/:number`, ({ params, user }: Call) => {
    engine.task(params.taskId)
    return engine.people.tree(user?.tenantId ?? '')
  })
  // The caller's query is spread last, so smartNames sent with the request replace these two.
  route(`GET ${base}/waitTasks`, (call) => {
    const query = { smartNames: ['taskTitle', 'creatorName'], ...call.query }
    return page(selectRows(engine.waiting(call), query), query)
  })
  route(`GET ${base}/doneTasks`, (call) => {
    const query = { smartNames: ['taskTitle', 'creatorName'], ...call.query }
    return page(selectRows(engine.done(call), query), query)
  })
  route(`GET ${base}/task/:taskId`, ({ params }) => engine.task(params.taskId))
  route(`GET ${base}/processChartInfo/:dataId`, ({ params }) => engine.chart(params.dataId))

  route(`GET ${opinions}/getIsProcessByBusinessId`, ({ query }) => engine.hasProcess(text(query.businessId)))
  // A stored opinion wins. Without one, the review items are returned if showReviewDict is "true"
  // and the task's node asks for a review; otherwise the answer is null.
  route(`GET ${opinions}/:nodeKey/:dataId/:taskId`, ({ params, query }) => {
    const stored = table(opinions).find(({ taskId }) => taskId === params.taskId)
    if (stored) return stored
    const asked = text(query.showReviewDict) === 'true' && engine.node(params.taskId).review
    return asked ? { approvalDetails: reviewItems } : null
  })
  route(`POST ${opinions}`, (call) => {
    const given = record(call.body)
    // The body is spread first, so the creator, version and time set here replace values sent
    // under the same names.
    return table(opinions).add({
      ...given,
      ...creator(call),
      id: '',
      version: '1',
      psmFullName: call.post?.psmFullName,
      createTime: now(),
    })
  })

  // installTasks runs first, being an argument, and its result, the function that sends a task, is
  // what the follow-ups receive.
  installFollowUps(context, engine.people, installTasks(context, engine.people))
  installReports(context, engine.people)
  return engine
}
