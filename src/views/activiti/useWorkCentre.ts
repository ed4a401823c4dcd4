import { computed, ref, watch } from 'vue'
import { getDoneTasks, getWaitTasks } from '@/api/activiti/process'
import { getDispatchedTasks, getRiskWarnings } from '@/api/activiti/work'
import { countWork, tellWaiting, waiting } from '@/pages/workBadge'
import { storage } from '@/platform/storage'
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

/** Who comes in through the firm's chat app has only his approvals here. */
const fromChatApp = (): boolean => storage.get('source') === 'WORK_WEIXIN_XIN'

/** What waits for the user, by kind, and how much of it. */
export function useWorkCentre() {
  const shown: Kind[] = fromChatApp()
    ? ['approvalitems', 'mattersReviewed']
    : ['approvalitems', 'task', 'taskCenter', 'risk']
  const tab = ref<Kind>('approvalitems')

  const approvals = useWork(getWaitTasks, {
    event: 'processBack',
    onTotal: (approvalitems) => tellWaiting({ approvalitems }),
  })
  watch(approvals.list.rows, fetchForms)
  const done = useWork(getDoneTasks, { event: 'processBack' })
  const tasks = useWork(getDispatchedTasks, { event: 'taskprocessBack', onTotal: (task) => tellWaiting({ task }) })
  const risks = useWork(getRiskWarnings, { size: 20, event: 'riskBack', onTotal: (risk) => tellWaiting({ risk }) })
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

  /** Work may have come while the user was elsewhere. */
  function follow(): void {
    countWork()
    const { list } = lists[tab.value]
    // What other pages have changed is being read already
    if (list.state.value !== 'loading') void list.refresh()
  }

  return {
    tab,
    kinds: computed(() => shown.map((key) => ({ key, ...kinds[key], num: waiting[key as keyof typeof waiting] }))),
    title: computed(() => kinds[tab.value].name),
    search: computed(() => searched[tab.value]?.search),
    smartVal: computed(() => searched[tab.value]?.smartVal.value),
    reload: () => lists[tab.value].list.reload(),
    approvals,
    done,
    tasks,
    reports,
    risks,
    choose,
    follow,
  }
}
