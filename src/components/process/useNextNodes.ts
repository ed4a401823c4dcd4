import { ref, watch } from 'vue'
import { getNextTaskNodes, type NextNode, type NodeParams } from '@/api/activiti/process'
import { isPerson } from './executors'
import type { Part } from './keptWith'

export interface ChosenNodes {
  /** what the server offered then */
  offered: string
  userTaskInfos: NextNode[]
  noticeInfos: NextNode[]
}

const withPeople = (nodes: NextNode[]): NextNode[] =>
  nodes.map((node) => ({ ...node, executors: node.executors.filter(isPerson) }))

const paramsOf = (nodes: NextNode[], routePath: string): NodeParams[] =>
  nodes
    .filter(({ checked }) => checked)
    .map((node) => ({ ...node, routePath: node.routePath ?? routePath, executors: node.executors.map(({ id }) => id) }))

/** Where a document goes from a task, and who is told of it. */
export function useNextNodes(action: string, taskId: string, kept: Part<ChosenNodes>) {
  const userTaskInfos = ref<NextNode[]>([])
  const noticeInfos = ref<NextNode[]>([])
  /** empty while nothing is the user's own choice */
  let offered = ''

  /** What was chosen stands as long as the server offers the same. */
  async function load(): Promise<void> {
    const next = await getNextTaskNodes(action, taskId)
    const now = JSON.stringify(next)
    if (now === offered) return
    offered = ''
    const left = kept.read()
    const stands = left?.offered === now
    userTaskInfos.value = stands ? left.userTaskInfos : withPeople(next.userTaskInfos)
    noticeInfos.value = stands ? left.noticeInfos : withPeople(next.noticeInfos)
    offered = now
  }

  watch(
    [userTaskInfos, noticeInfos],
    ([userTaskInfos, noticeInfos]) => offered && kept.write({ offered, userTaskInfos, noticeInfos }),
    { deep: true, flush: 'sync' },
  )

  /** Nodes of one group are chosen together, and only one group is. */
  function choose({ group, checked }: NextNode): void {
    for (const node of userTaskInfos.value) node.checked = node.group === group ? !checked : checked
  }

  return {
    userTaskInfos,
    noticeInfos,
    load,
    choose,
    /** Why the document would reach nobody; empty when it would. */
    missing(): string {
      const nodes = userTaskInfos.value
      const deserted = [...nodes, ...noticeInfos.value].find(({ checked, executors }) => checked && !executors.length)
      if (deserted) return `请选择“${deserted.taskTitle}”的处理人`
      return nodes.length && !nodes.some(({ checked }) => checked) ? '请选择下一节点' : ''
    },
    /** The chosen nodes, as an action names them. */
    params: (routePath: string) => ({
      taskInfoParams: paramsOf(userTaskInfos.value, routePath),
      noticeInfoParams: paramsOf(noticeInfos.value, routePath),
    }),
  }
}
