import { computed } from 'vue'
import { getProcessList, type ActionName, type ProcessDefinition } from '@/api/activiti/process'
import type { BillRecord, ProcessTask } from '@/api/types'
import { pick } from '@/components/picker/pick'
import { bus } from '@/platform/bus'
import { modal, toast, whileLoading, whileStoring } from '@/platform/dialog'
import { inFront, openPage, type Page } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { getUserId, holdsPost } from '@/store/who'
import { EDITING, PROCESSING, sameNode } from '@/util/states'
import { sameCode } from '@/util/text'
import { billFormMixin } from './billFormMixin'
import { isRead, taskOf } from './pageTask'
import { startOnce } from './startOnce'

/** What the process bar learns from the form before it acts. */
export interface HookAnswer {
  cancel: boolean
  data?: BillRecord
}

export interface ProcessBarProps {
  processDefKey: string
  /** the document */
  dataForm: BillRecord
  /** checks and stores the document before its approval starts */
  start: () => Promise<HookAnswer>
  /** stores what an approver changed before he sends the document on */
  advance: () => Promise<HookAnswer>
  /** whether something was filled in and not stored; only "流转" stores it */
  unsaved?: () => boolean
  /** acts on this task's document instead of the form's */
  task?: ProcessTask
}

/** What the confirmation page gets in memory. */
export interface Handed {
  row: BillRecord
  task?: ProcessTask
  /** the post that has to act, where the form's address names one */
  psmId?: string
}

const actions = [
  { key: 'advance', text: '流转', icon: 'advance' },
  { key: 'back', text: '回退', icon: 'return' },
  { key: 'abort', text: '终止', icon: 'abort' },
  { key: 'transfer', text: '转办', icon: 'transfer' },
  { key: 'chart', text: '查看流程图', icon: 'flow' },
] as const
export type Entry = (typeof actions)[number]['key']

/** Signed in the browser, outside this app. */
const SIGNING = 'CONTRACTSIGN'

/** "/pmproject/PmSubOrder/index" for the form "views/pmproject/PmSubOrder/form" */
const routePath = (route: string): string => `${route.slice(route.indexOf('/'), route.lastIndexOf('/'))}/index`

/** Pages with an action under way. The menu may close meanwhile, and open again. */
const acting = new WeakSet<Page>()

const hasWritten = ({ createUserId }: BillRecord): boolean => sameCode(createUserId, getUserId())

/** `isAuthor` says who may start the approval of a draft. */
export function useProcessBar(props: ProcessBarProps, isAuthor = hasWritten) {
  const page = usePage()
  const { options } = page
  const signing = options.nodeKey === SIGNING
  if (signing) toast('请前往网页端进行电签！')

  const entries = computed(() => {
    const { id, billStateId, createUserId } = props.dataForm
    const { taskId, nodeKey } = taskOf(page)
    const acts = !signing && !isRead(page)
    const decides = acts && billStateId === PROCESSING && Boolean(taskId)
    const starts = acts && billStateId === EDITING && !options.taskId
    const shown: Record<Entry, boolean> = {
      advance: holdsPost(options.psmId) && (decides || (starts && (!createUserId || isAuthor(props.dataForm)))),
      back: holdsPost(options.psmId) && decides && !sameNode(nodeKey, 'userTask1'),
      abort: decides,
      transfer: decides,
      chart: Boolean(id) && billStateId !== EDITING,
    }
    return actions.filter(({ key }) => shown[key])
  })

  async function choose(list: ProcessDefinition[]): Promise<ProcessDefinition | undefined> {
    if (!list.length) toast('没有可用的审批流程，请联系管理员')
    return list.length > 1 ? pick(() => import('./SelectProcess.vue'), { list }) : list[0]
  }

  /** Answers the document as it went into approval, or nothing when it did not. */
  async function begin(): Promise<BillRecord | undefined> {
    const { cancel, data } = await props.start()
    if (cancel) return undefined
    const row = { ...props.dataForm, ...data }
    // The form has found that an earlier start did arrive
    if (taskOf(page).taskId) return row
    await inFront(page)
    if (!(await billFormMixin.busyWaitDialog('审批流程一旦发起不可取消，确认是否发起审批流程?'))) return undefined
    const definition = await choose(await whileLoading('加载中', getProcessList(props.processDefKey)))
    if (!definition) return undefined
    await whileStoring(
      '加载中',
      startOnce(page, {
        processDefKey: props.processDefKey,
        dataId: row.id,
        processDefId: definition.processonDefinitionId,
        taskInfoParams: [{ routePath: routePath(page.route), executors: [] }],
      }),
    )
    bus.emit('processBack', page)
    return row
  }

  const mayLose = (): Promise<boolean> => modal({ content: '您当前编辑的单据未保存,继续后会丢失,是否确定要继续?' })

  async function confirm(advanceType: ActionName): Promise<void> {
    const row = taskOf(page).taskId ? props.dataForm : await begin()
    if (!row) return
    const advances = advanceType === 'advance'
    if (!advances && props.unsaved?.() && !(await mayLose())) return
    const { cancel, data } = advances ? await props.advance() : { cancel: false }
    if (cancel) return
    await inFront(page)
    const { taskId, nodeKey, nodeName } = taskOf(page)
    const { processDefKey, task } = props
    openPage(
      '/components/process/processConfirmation',
      {
        taskId,
        advanceType,
        dataId: row.id,
        nodeKey,
        nodeName,
        processDefKey,
        routePath: routePath(page.route),
        specialGoods: options.specialGoods,
      },
      { row: { ...row, ...data }, task, psmId: options.psmId } satisfies Handed,
    )
  }

  async function act(key: Entry): Promise<void> {
    if (key === 'chart') return openPage('/components/process-design/index', { businessKey: props.dataForm.id })
    if (acting.has(page)) return
    acting.add(page)
    try {
      await confirm(key)
    } finally {
      acting.delete(page)
    }
  }

  return {
    entries,
    /** "流转" is what people come for: it stands in the foot of the page, the others in a menu */
    advances: computed(() => entries.value.some(({ key }) => key === 'advance')),
    others: computed(() => entries.value.filter(({ key }) => key !== 'advance')),
    act,
  }
}
