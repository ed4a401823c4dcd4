import { address, queryText, type Query } from '@/util/query'
import { ask, get, getPage, getRows, post } from '../client'
import type { PageQuery, ProcessTask } from '../types'

/** A person or unit that may be given a task. */
export type Executor = {
  id: string
  name: string
  /** "4" is a person in a post */
  orgType: string
  fullId?: string
  fullName?: string
  children?: Executor[]
}

/** A node that the document can go to, or that is only told of it. */
export interface NextNode {
  nodeKey: string
  taskTitle: string
  /** nodes of one group are chosen together */
  group: string
  executors: Executor[]
  checked: boolean
  routePath?: string
}

export interface NodeParams extends Omit<Partial<NextNode>, 'executors'> {
  routePath: string
  executors: string[]
}

interface ProcessAction {
  processDefKey: string
  dataId: string
  /** start only */
  processDefId?: string
  variables?: Record<string, unknown>
  taskInfoParams: NodeParams[]
  noticeInfoParams?: NodeParams[]
}

export interface ProcessDefinition {
  processonDefinitionId: string
  name?: string | null
}

export type ActionName = 'advance' | 'back' | 'abort' | 'transfer' | 'special'

const base = '/act/common/process'

export const start = (action: ProcessAction) =>
  post<Pick<ProcessTask, 'taskId' | 'nodeKey' | 'nodeName'>>(`${base}/start`, action)

/** What an approver does with his task. */
export const act = (name: ActionName, taskId: string, action: ProcessAction) =>
  post(base + address`/${name}/${taskId}`, action)

export const withdraw = (taskId: string, body?: object) => post(base + address`/withdraw/${taskId}`, body)

export const getProcessList = (processDefKey: string, initiatorPmsId?: string) =>
  getRows<ProcessDefinition>(base + address`/list/${processDefKey}`, { initiatorPmsId })

/** A node as it arrives: a list without entries may be null. */
type SentNode = Omit<NextNode, 'executors'> & { executors: Executor[] | null }
const nodesOf = (sent?: SentNode[] | null): NextNode[] =>
  (sent ?? []).map((node) => ({ ...node, executors: node.executors ?? [] }))

export async function getNextTaskNodes(type: string, taskId: string) {
  const next = await get<Record<'userTaskInfos' | 'noticeInfos', SentNode[] | null> | null>(
    base + address`/next-taskNodes/${type}/${taskId}`,
  )
  return { userTaskInfos: nodesOf(next?.userTaskInfos), noticeInfos: nodesOf(next?.noticeInfos) }
}

/** Some trees keep what is below a unit under `childData`. */
type SentExecutor = Omit<Executor, 'children'> & { children?: SentExecutor[] | null; childData?: SentExecutor[] | null }
const treeOf = (sent: SentExecutor[] | null): Executor[] =>
  (sent ?? []).map(({ children, childData, ...entry }) => {
    const below = children?.length ? children : childData
    return below?.length ? { ...entry, children: treeOf(below) } : entry
  })

export const getExecutors = async (nodeKey: string, taskId: string, property: string, number = 0) =>
  treeOf(await get(base + address`/executors/${nodeKey}/${property}/${taskId}/${number}`))

export const getWaitTasks = (query: PageQuery) => getPage<ProcessTask>(`${base}/waitTasks`, query)
export const getDoneTasks = (query: PageQuery) => getPage<ProcessTask>(`${base}/doneTasks`, query)
export const getTaskById = (taskId: string) => get<ProcessTask>(base + address`/task/${taskId}`)

export const executeExpression = (record: Query) =>
  ask({
    url: `${base}/executeExpression`,
    method: 'post',
    data: queryText(record),
    headers: { 'Content-Type': 'application/x-www-form-urlencoded;charset=utf-8' },
  })

export interface ProcessChart {
  /** BPMN 2.0; empty for a document without approval */
  xml: string
  /** the way that the document has taken */
  tasks: {
    /** the element that it left */
    sourceNodeKey: string
    /** the node that it reached */
    nodeKey: string
  }[]
}

/** The process diagram of a document, with marks on its tasks. */
export async function processChartInfo(dataId: string): Promise<ProcessChart> {
  const chart = await get<Partial<ProcessChart> | null>(base + address`/processChartInfo/${dataId}`)
  return { xml: chart?.xml ?? '', tasks: chart?.tasks ?? [] }
}

/** Whether a completed document went through approval. */
export const getIsProcessByBusinessId = (businessId: string) =>
  get<boolean>('/admin/SysApproval/getIsProcessByBusinessId', { businessId })
