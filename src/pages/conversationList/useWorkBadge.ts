import { onBeforeUnmount, onMounted } from 'vue'
import { getWaitTasks } from '@/api/activiti/process'
import { getWait } from '@/api/home'
import { WORK_CENTRE } from '@/pages/tabs'
import { bus } from '@/platform/bus'
import { atMost99, setTabBadge } from '@/platform/tabBar'

const FIVE_MINUTES = 300_000
const one = { current: 1, size: 1 }

async function count(): Promise<void> {
  const { total: approvals } = await getWaitTasks(one)
  const all = approvals > 99 ? approvals : approvals + (await getWait(one)).total
  setTabBadge(WORK_CENTRE, atMost99(all))
}

/** Counts what waits for the user in the work centre, which may not have been opened yet. */
export function useWorkBadge(): void {
  // The request has told the user what went wrong
  const recount = (): void => void count().catch(() => {})
  let timer: ReturnType<typeof setInterval> | undefined
  onMounted(() => {
    recount()
    timer = setInterval(recount, FIVE_MINUTES)
    bus.on('processBack', recount)
  })
  onBeforeUnmount(() => {
    clearInterval(timer)
    bus.off('processBack', recount)
  })
}
