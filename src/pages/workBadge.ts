import { reactive } from 'vue'
import { getWaitTasks } from '@/api/activiti/process'
import { getWait } from '@/api/home'
import { bus } from '@/platform/bus'
import { onAppVisible } from '@/platform/device'
import { atMost99, setTabBadge } from '@/platform/tabBar'
import { useUserStore } from '@/store/user'
import { WORK_CENTRE } from './tabs'

type Waiting = Partial<Record<'approvalitems' | 'task' | 'risk', number>>

/** How much waits for the user in the work centre. Risks are known once their list was opened. */
export const waiting = reactive<Waiting>({})

/** The badge of the work centre's tab is the sum. */
export function tellWaiting(news: Waiting): void {
  // A count may come as a text, or not at all
  for (const [kind, count] of Object.entries(news)) waiting[kind as keyof Waiting] = Number(count) || 0
  setTabBadge(WORK_CENTRE, atMost99(Object.values(waiting).reduce((sum, one) => sum + one, 0)))
}

/** One service may fail without the other. */
async function ask(): Promise<void> {
  const one = { current: 1, size: 1 }
  await Promise.all([
    getWaitTasks(one).then(({ total }) => tellWaiting({ approvalitems: total })),
    getWait(one).then(({ total }) => tellWaiting({ task: total })),
  ])
}

let asking: Promise<void> | undefined
/** Whoever asks while the answer is under way shares it. */
export function countWork(): void {
  if (asking || !useUserStore().access_token) return
  // The request has told the user what went wrong
  const mine = ask()
    .catch(() => {})
    .finally(() => {
      if (asking === mine) asking = undefined
    })
  asking = mine
}

const FIVE_MINUTES = 300_000
let watching = false

/** From now on the badge follows the work of whoever has come in. */
export function watchWork(): void {
  for (const kind of Object.keys(waiting)) delete waiting[kind as keyof Waiting]
  // What the last user has asked for is not answered to the next
  asking = undefined
  countWork()
  if (watching) return
  watching = true
  setInterval(countWork, FIVE_MINUTES)
  onAppVisible((visible) => visible && countWork())
  for (const event of ['processBack', 'taskprocessBack'] as const) bus.on(event, countWork)
}
