/*
 * Holds every running or finished process in memory and moves its document from node to node. A
 * process begins with start or resume; nextNodes then offers the targets of an action, and act
 * checks the client's choice against the same targets before it closes tasks, opens new ones and
 * stores the document's state. Tasks live in the maps inside createEngine, while the state stands
 * on the document itself, so both have to change together. Lists, chat notices and the diagram are
 * worked out from these two on each request.
 */
import dayjs, { type Dayjs } from 'dayjs'
import type { Context } from '../../core/context'
import { menus, supplierMenus, type MenuGroup } from '../menus/data'
import { changed } from '../../core/entities'
import { Failure, text, type Call, type Row } from '../../core/http'
import type { Notice } from '../im/contents'
import type { Member } from '../organisation/index'
import { idOf, now } from '../../core/store'
import { chartOf } from './chart'
import { definitionsOf, type Definition, type Node } from './definitions'
import { createPeople } from './people'

export type Action = 'advance' | 'back' | 'abort' | 'transfer' | 'special'

interface Task {
  id: string
  node: Node
  /** The node that the document came from. */
  source: string
  /** The posts that may act; whoever is first decides. */
  executors: string[]
  /**
   * Lists sort by these times as text, so they need a form whose text order is the order in time.
   */
  startTime: string
  /**
   * Empty while the task is open; openTasks and findOpen go by this alone.
   */
  endTime: string
  /** The post that acted; empty on a task that another one closed. */
  handler: string
}

interface Process {
  definition: Definition
  /** Table and id of the document. */
  base: string
  dataId: string
  /** The document's list page below "/views". */
  routePath: string
  /**
   * The post, not the user, that started the process; nodes that depend on the author are resolved
   * from it.
   */
  author: string
  /**
   * In the order of opening. Closed tasks stay, because back, done and chart read them.
   */
  tasks: Task[]
}

/** What a stored document has been through. */
export interface Past {
  key: string
  dataId: string
  routePath: string
  /**
   * Counts the nodes already passed, the author's own first node included.
   */
  decided: number
  ended: boolean
}

interface Decision {
  taskId: string
  node: Node
  approver: Member
  time: string
}

/** A node that a task can go to. */
interface Target {
  node: Node
  /**
   * Number of the alternative, counted from "1"; act accepts targets of a single group.
   */
  group: string
  executors: string[]
}

/** A node as the client chose it, with the posts that shall act there. */
export interface Choice {
  nodeKey: string
  executors: string[]
}

/** The opinions of those who decided. */
export const opinions = '/admin/SysApproval'

export interface Start {
  key: string
  dataId: string
  definitionId: string
  routePath: string
}

const orNull = <T>(items: T[]) => (items.length ? items : null)
const format = (time: Dayjs) => time.format('YYYY-MM-DD HH:mm:ss')

const pages = (group: MenuGroup): [string, string][] =>
  Object.entries(group).flatMap(([name, target]): [string, string][] =>
    typeof target === 'string' ? [[target.toLowerCase(), name]] : pages(target),
  )
/**
 * The later entry wins, so a path that is in both menus gets its name from the main one. Keys are
 * in small letters, as documentName looks them up.
 */
const names = new Map([...pages(supplierMenus), ...pages(menus)])
/** What the menus call the documents of a list page. */
export const documentName = (routePath: string) => names.get(routePath.toLowerCase())

/**
 * The id and the wording that enter writes to the document. Act tests the id and openTasksOf the
 * wording, so a change here must reach both.
 */
const states = { running: ['1', '处理中'], aborted: ['3', '已终止'], completed: ['4', '已完成'] } as const

export type Engine = ReturnType<typeof createEngine>

/** Moves documents through their processes, whatever their kind. */
export function createEngine(context: Context) {
  const { table, baseOf } = context
  const people = createPeople(context)
  const processes = new Map<string, Process>()
  // Entries outlive the task's end, so a closed task can still be shown by its id.
  const byTask = new Map<string, Process>()
  let loaders: (() => void)[] = []

  // Looked up anew on each use, since enter replaces the stored version; undefined once the
  // document is deleted.
  const documentOf = ({ base, dataId }: Process) => table(base).get(dataId)
  const openTasks = ({ tasks }: Process) => tasks.filter((task) => !task.endTime)

  /** Every step is a new version, so that nobody stores over it what he saw before. */
  function enter(process: Process, state: keyof typeof states): void {
    const document = documentOf(process)
    const [billStateId, billState] = states[state]
    if (document) table(process.base).put(changed(document, { billStateId, billState }))
  }

  function open(process: Process, node: Node, source: string, executors: string[], startTime = now()): Task {
    // The count of tasks so far keeps ids apart when a document comes to the same node twice.
    const id = idOf(`task ${process.tasks.length} of ${process.dataId}`)
    const task = { id, node, source, executors, startTime, endTime: '', handler: '' }
    process.tasks.push(task)
    byTask.set(task.id, process)
    return task
  }

  function executorsOf(process: Process, { by }: Pick<Node, 'by'>): string[] {
    const document = documentOf(process)
    const project = table('/pmproject/PmProjectInfo').get(text(document?.projectId))
    // The project's department goes before the author's own unit, so the holder of a post is
    // sought near the project the document belongs to.
    const place = text(project?.projectDepartmentFullId) || text(people.member(process.author)?.fullId)
    return people.acting(by, process.author, place).map((member) => member.psmId)
  }

  // Groups [[userTask4, userTask5], [userTask6]] give the first two targets group "1" and the last
  // one group "2".
  const nodesOf = (process: Process, groups: string[][]): Target[] =>
    groups.flatMap((keys, i) =>
      process.definition.nodes
        .filter((node) => keys.includes(node.key))
        .map((node) => ({ node, group: String(i + 1), executors: executorsOf(process, node) })),
    )

  const targets: Record<Action, (process: Process, task: Task) => Target[]> = {
    // While others still decide at the same stage, the document waits for them.
    advance: (process, task) => (openTasks(process).length > 1 ? [] : nodesOf(process, task.node.next)),
    // Earlier nodes in the order of the definition, nearest first, as far as somebody decided
    // there. Each goes back to the one who decided last, and each has a group of its own, so only
    // one can be chosen.
    back: ({ definition, tasks }, { node }) =>
      definition.nodes
        .slice(0, definition.nodes.indexOf(node))
        .reverse()
        .flatMap((earlier) => tasks.findLast((task) => task.node === earlier && task.handler) ?? [])
        .map(({ node, handler }, i) => ({ node, group: String(i + 1), executors: [handler] })),
    abort: () => [],
    // Stays at the node and proposes nobody; act insists that the client names someone.
    transfer: (_, { node }) => [{ node, group: '1', executors: [] }],
    // Any other node of the process, each as its own group, so that the document jumps to just
    // one.
    special: (process, { node }) =>
      nodesOf(
        process,
        process.definition.nodes.filter(({ key }) => key !== node.key).map(({ key }) => [key]),
      ),
  }

  function find(taskId: string): { process: Process; task: Task } {
    const process = byTask.get(taskId)
    // A task whose document has been deleted counts as missing, so callers of find may rely on the
    // document.
    const task = process?.tasks.find(({ id }) => id === taskId)
    if (!process || !task || !documentOf(process)) throw new Failure('审批任务不存在，单据可能已被删除')
    return { process, task }
  }

  function findOpen(taskId: string): { process: Process; task: Task } {
    const found = find(taskId)
    if (found.task.endTime) throw new Failure('该任务已被处理，请刷新后重试')
    return found
  }

  /** The post in which the user may handle this task. */
  const postFor = ({ user, psmId }: Call, { executors }: Task) =>
    executors.includes(psmId) ? psmId : user?.psmList.find((post) => executors.includes(post.psmId))?.psmId

  function titleOf(process: Process): string {
    const { projectName, contractName, title, name, createUser }: Row = documentOf(process) ?? {}
    // The first of these fields that is filled names the document, the most telling one before the
    // mere creator.
    const subject = [projectName, contractName, title, name, createUser].map(text).find(Boolean)
    return [documentName(process.routePath) ?? process.definition.name, subject].join('-')
  }

  // The caller passes the post that the row is meant for; without it the first executor stands in.
  function describe(process: Process, task: Task, executorPsmId = task.executors[0]): Row {
    const { billState, createTime, createUser, mainPicture }: Row = documentOf(process) ?? {}
    return {
      taskId: task.id,
      dataId: process.dataId,
      nodeKey: task.node.key,
      nodeName: task.node.name,
      processDefId: process.definition.id,
      routePath: process.routePath,
      executorPsmId,
      status: billState,
      taskTitle: titleOf(process),
      showReviewDict: task.node.review,
      mainPicture: text(mainPicture),
      createTime,
      creatorName: createUser,
    }
  }

  function noticeOf(described: Row): Notice {
    const { taskId, dataId, nodeKey, nodeName, status, taskTitle, executorPsmId, showReviewDict } = described
    const query = { dataId, taskId, nodeKey, nodeName, status, taskTitle, psmId: executorPsmId, showReviewDict }
    const { process, task } = find(text(taskId))
    // Only a document sent back counts as returned. The first task has the source "start", and one
    // transferred at the first node has that node itself as its source.
    const returned = task.node === process.definition.nodes[0] && !['start', task.node.key].includes(task.source)
    const values = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
    return {
      title: '审批事项',
      desc: `${text(taskTitle)}，${returned ? '请您修改后重新提交' : `请您办理“${text(nodeName)}”`}`,
      exName: '去审批',
      exUrl: `${text(described.routePath).replace(/\/index$/, '/form')}?${values.join('&')}`,
    }
  }

  // One message for each post, because the link carries the psmId in which the task is to be
  // handled.
  function announce(process: Process, task: Task): void {
    for (const psmId of task.executors)
      context.im.notify(people.chatIds([psmId]), noticeOf(describe(process, task, psmId)))
  }

  /** Open tasks; those of a paused document wait with it. */
  const openTasksOf = (postOf: (task: Task) => string | undefined): Row[] =>
    tasksOf((task) => (task.endTime ? undefined : postOf(task))).filter(({ status }) => status === states.running[1])

  /** What the chat has told a user of the tasks that wait for him, the latest first. */
  const notices = (imOpenId: string): Notice[] =>
    openTasksOf(({ executors }) => executors.find((psmId) => people.member(psmId)?.imOpenid === imOpenId)).map(noticeOf)
  // Passes the function and not a list, so each call sees the tasks open at that time.
  context.im.approvals(notices)

  function inform(process: Process, psmIds: string[]): void {
    const extra = { type: '1', path: process.routePath, sourceId: process.dataId }
    const notice = { title: '通知公告', desc: `${titleOf(process)}，请您知悉`, exName: '查看详情', extra }
    context.im.notify(people.chatIds(psmIds), notice)
  }

  // Makes all checks before anything is stored. The first node is only opened, for the author
  // himself, who still has to advance it.
  function start({ key, dataId, definitionId, routePath }: Start, call: Call): Row {
    const base = baseOf(dataId)
    const document = base && table(base).get(dataId)
    if (!document) throw new Failure('单据不存在，请先保存')
    // Users with a creditCode own the documents that bear the same code; an empty code matches
    // nothing.
    const isHis = call.user?.creditCode && document.creditCode === call.user.creditCode
    if (!isHis && document.createUserId && document.createUserId !== call.user?.userId) {
      throw new Failure('只有填报人才能发起审批')
    }
    // A missing state counts as "0", not yet started. Any other state bars a second process for
    // the document.
    if (text(document.billStateId || '0') !== '0') throw new Failure('该单据已发起过审批，请刷新后查看')
    // The definitions are built again here, so this match needs idOf to give the same id for the
    // same text.
    const definition = definitionsOf(key).find(({ id }) => id === definitionId)
    if (!definition) throw new Failure('审批流程不存在，请重新选择')
    const process: Process = { definition, base, dataId, routePath, author: call.psmId, tasks: [] }
    processes.set(dataId, process)
    const task = open(process, definition.nodes[0], 'start', [call.psmId])
    enter(process, 'running')
    return describe(process, task)
  }

  /**
   * Takes over a document that came here on its way or at its end, after so many decisions, every few hours one.
   * Returns them.
   */
  function resume(base: string, { key, dataId, routePath, decided, ended }: Past): Decision[] {
    const document = table(base).get(dataId)
    const [definition] = definitionsOf(key)
    const author = text(document?.createPsmId)
    const process: Process = { definition, base, dataId, routePath, author, tasks: [] }
    processes.set(dataId, process)
    const way = definition.nodes.slice(0, 1)
    // The loop also visits what it appends. It follows the first node of the last group, so a
    // process with a countersignature goes 1, 2, 3, 6, and it stops at a node without successors.
    for (const { next } of way) {
      const following = next.at(-1)?.[0]
      way.push(...definition.nodes.filter(({ key }) => key === following))
    }
    // Two decisions give two closed tasks if the process has ended, otherwise three tasks with the
    // last one open.
    const reached = way.slice(0, ended ? decided : decided + 1)
    let time = dayjs(text(document?.createTime))
    for (const [i, node] of reached.entries()) {
      const task = open(process, node, way[i - 1]?.key ?? 'start', executorsOf(process, node), format(time))
      if (!ended && i === reached.length - 1) break
      // The gaps grow by 41 minutes: a document of 08:00 is decided at 08:57, then 10:35, then
      // 12:54. Each end is the start of the next task.
      time = time.add(57 + i * 41, 'minute')
      Object.assign(task, { endTime: format(time), handler: task.executors[0] ?? '' })
    }
    // Leaves out tasks whose handler is no known member, the open one among them.
    return process.tasks.flatMap(({ id, node, handler, endTime }) => {
      const approver = people.member(handler)
      return approver ? { taskId: id, node, approver, time: endTime } : []
    })
  }

  /** The nodes that an action can lead to, those of the first group chosen. */
  function nextNodes(action: Action, taskId: string) {
    const { process, task } = findOpen(taskId)
    // Unknown posts drop out, and a list left empty becomes null.
    const shown = (psmIds: string[]) =>
      orNull(
        psmIds.flatMap((id) => {
          const member = people.member(id)
          return member ? people.executor(member) : []
        }),
      )
    const userTaskInfos = targets[action](process, task).map(({ node, group, executors }) => ({
      nodeKey: node.key,
      taskTitle: node.name,
      group,
      checked: group === '1',
      executors: shown(executors),
    }))
    // Notices go out only when the document advances, and none is ticked beforehand.
    const noticeInfos = (action === 'advance' ? task.node.notices : []).map((notice) => ({
      nodeKey: notice.key,
      taskTitle: notice.name,
      group: notice.key,
      checked: false,
      executors: shown(executorsOf(process, notice)),
    }))
    return { userTaskInfos: orNull(userTaskInfos), noticeInfos: orNull(noticeInfos) }
  }

  // Works in a fixed order: check the user, the state and the choice, close tasks, open the next,
  // store the state, then send messages. A failed check leaves everything as it was.
  function act(action: Action, taskId: string, chosen: Choice[], notices: Choice[], call: Call): void {
    const { process, task } = findOpen(taskId)
    const psmId = postFor(call, task)
    if (!psmId) throw new Failure('您不是当前节点的处理人，不能执行该操作')
    if (documentOf(process)?.billStateId !== '1') throw new Failure('单据不在审批中，请刷新后重试')

    // Computed afresh, since a colleague may have decided after the client asked for nextNodes.
    const possible = targets[action](process, task)
    if (action === 'back' && !possible.length) throw new Failure('当前已是首节点，不能回退')
    const next = chosen.map(({ nodeKey, executors }) => {
      const target = possible.find(({ node }) => node.key === nodeKey)
      if (!target) throw new Failure('所选的下一节点无效，请重新选择')
      if (!executors.length) throw new Failure(`请选择“${target.node.name}”的处理人`)
      if (!executors.every(people.member)) throw new Failure(`“${target.node.name}”的处理人不存在`)
      // The client's executors replace the proposed ones.
      return { ...target, executors }
    })
    // An empty list of targets is valid for abort, for the last node and while others still
    // decide; then nothing may be chosen either.
    if (possible.length && !next.length) throw new Failure('请选择下一节点')
    if (new Set(next.map(({ group }) => group)).size > 1) throw new Failure('只能选择同一组的后续节点')

    const stays = action === 'advance' || action === 'transfer'
    // Advancing or transferring closes just this task. Back, abort and special take the document
    // away from everyone, so all open tasks end.
    for (const one of stays ? [task] : openTasks(process)) one.endTime = now()
    // Tasks closed along with this one keep an empty handler, so back does not offer them and done
    // does not list them.
    task.handler = psmId
    const opened = next.map(({ node, executors }) => open(process, node, task.node.key, executors))
    // Must follow the opening of new tasks, because a process with no open task is completed. Of
    // two who countersign, the first leaves one task open and the state running; the second opens
    // userTask6.
    enter(process, action === 'abort' ? 'aborted' : openTasks(process).length ? 'running' : 'completed')

    for (const one of opened) announce(process, one)
    inform(
      process,
      notices.flatMap(({ executors }) => executors),
    )
  }

  /** Tasks of the user's posts, the latest first. */
  function tasksOf(wanted: (task: Task) => string | undefined): Row[] {
    // Emptied before the loaders run, so each runs once, and one that is added meanwhile waits for
    // the next listing.
    const waiting = loaders
    loaders = []
    for (const load of waiting) load()
    const found: { time: string; described: Row }[] = []
    for (const process of processes.values()) {
      for (const task of process.tasks) {
        // The callback both selects the task and names the post that the row is described for.
        const psmId = wanted(task)
        if (!psmId || !documentOf(process)) continue
        // Closed tasks sort by their end, open ones by their start.
        found.push({ time: task.endTime || task.startTime, described: describe(process, task, psmId) })
      }
    }
    return found.sort((a, b) => b.time.localeCompare(a.time)).map(({ described }) => described)
  }

  return {
    start,
    resume,
    /** Runs before tasks are listed: documents that nobody has opened yet may wait for someone. */
    beforeListing: (load: () => void) => void loaders.push(load),
    nextNodes,
    act,
    task: (taskId: string) => {
      const { process, task } = find(taskId)
      return describe(process, task)
    },
    node: (taskId: string) => find(taskId).task.node,
    waiting: (call: Call) => openTasksOf((task) => postFor(call, task)),
    // Goes by the post that acted, so a task decided by another executor does not appear here.
    done: (call: Call) => tasksOf(({ handler }) => call.user?.psmList.find((post) => post.psmId === handler)?.psmId),
    hasProcess: (dataId: string) => processes.has(dataId),
    /** The diagram and the way that the document has taken through it. */
    chart(dataId: string): Row {
      const process = processes.get(dataId)
      if (!process) return {}
      // Keys are the element ids of the diagram, "start" included. A step back gives a pair such
      // as userTask3 to userTask2, for which no line is drawn.
      const steps = process.tasks.map(({ source, node }) => ({ sourceNodeKey: source, nodeKey: node.key }))
      return { xml: chartOf(process.definition), tasks: steps }
    },
    people,
  }
}
