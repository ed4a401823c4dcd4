import { computed, reactive, ref, watch } from 'vue'
import { getDoneTasks, getWaitTasks } from '@/api/activiti/process'
import { getDispatchedTasks, getRiskWarnings } from '@/api/activiti/work'
import { getWait } from '@/api/home'
import { WORK_CENTRE } from '@/pages/tabs'
import { storage } from '@/platform/storage'
import { atMost99, setTabBadge } from '@/platform/tabBar'
import { fetchForms } from './openTask'
import { useWork } from './useWork'
import { useWorkReports } from './useWorkReports'

const kinds = {
  approvalitems: { name: '审批事项', icon: 'stamp' },
  task: { name: '待办任务', icon: 'todo' },
  taskCenter: { name: '工作汇报', icon: 'report' },
  risk: { name: '风险预警', icon: 'warn' },
  mattersReviewed: { name: '已审事项', icon: 'check' },
}
type Kind = keyof typeof kinds
type Counted = 'approvalitems' | 'task' | 'risk'

/** Who comes in through the firm's chat app has only his approvals here. */
const fromChatApp = (): boolean => storage.get('source') === 'WORK_WEIXIN_XIN'

/** What waits for the user, by kind, and how much of it. */
export function useWorkCentre() {
  const shown: Kind[] = fromChatApp()
    ? ['approvalitems', 'mattersReviewed']
    : ['approvalitems', 'task', 'taskCenter', 'risk']
  const tab = ref<Kind>('approvalitems')

  const counts = reactive<Partial<Record<Kind, number>>>({})
  const totals: Partial<Record<Counted, number>> = {}
  const onTotal = (kind: Counted) => (total: number) => {
    counts[kind] = totals[kind] = total
    setTabBadge(WORK_CENTRE, atMost99(Object.values(totals).reduce((sum, one) => sum + one, 0)))
  }

  const approvals = useWork(getWaitTasks, { event: 'processBack', onTotal: onTotal('approvalitems') })
  watch(approvals.list.rows, fetchForms)
  const done = useWork(getDoneTasks, { event: 'processBack' })
  const tasks = useWork(getDispatchedTasks, { event: 'taskprocessBack', onTotal: onTotal('task') })
  const risks = useWork(getRiskWarnings, { size: 20, event: 'riskBack', onTotal: onTotal('risk') })
  const reports = useWorkReports()
  const searched = { approvalitems: approvals, mattersReviewed: done, task: tasks, risk: risks, taskCenter: undefined }
  const lists = { ...searched, taskCenter: reports }

  /** A tab opens with its first page and without a search. */
  function choose(kind: Kind): void {
    tab.value = kind
    const work = searched[kind]
    if (work) work.search('')
    else void reports.list.reload()
  }

  /** Work that came while the user was elsewhere. */
  async function count(): Promise<void> {
    const one = { current: 1, size: 1 }
    const { total } = await getWaitTasks(one)
    const isNew = totals.approvalitems !== undefined && totals.approvalitems !== total
    counts.approvalitems = total
    if (isNew && !approvals.smartVal.value) void approvals.list.refresh()
    counts.task = (await getWait(one)).total
  }

  return {
    tab,
    kinds: computed(() => shown.map((key) => ({ key, ...kinds[key], num: counts[key] }))),
    title: computed(() => kinds[tab.value].name),
    search: computed(() => searched[tab.value]?.search),
    reload: () => lists[tab.value].list.reload(),
    approvals,
    done,
    tasks,
    reports,
    risks,
    choose,
    count,
  }
}
