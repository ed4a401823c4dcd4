import type { SysHomeNotice } from '@/api/home'
import { enterTask } from '@/components/process/enterTask'
import { isDecided } from '@/components/process/pageTask'
import { readExtra } from '@/imStore'
import { openNotice, openNoticePage } from '@/components/list/openNotice'
import { readAddress } from '@/platform/address'
import { openPage } from '@/platform/pages'
import { plainText } from '@/util/plainText'
import type { RichNotificationMessageContent } from '@/wfc/messages'

/** A task as its notice tells of it. */
export interface NotedTask {
  id: string
  taskType: string
  projectName?: string
  submitUserName: string
  taskLevel: string
  content: string
  demand: string
  pbDate: string
  pfDate: string
}
export interface RiskNote {
  id: string
  /** "1" low, "2" medium, "3" high */
  levelCode: string
}

interface Look {
  icon?: string
  ground: string
  words: string
}

/** How the head of a notice looks, by its title. */
export const looks: Record<string, Look> = {
  审批事项: { icon: 'stamp', ground: '#dffffc', words: 'var(--teal)' },
  通知公告: { icon: 'bell', ground: '#eef4fe', words: 'var(--blue)' },
  系统通知: { icon: 'info', ground: '#f2f5ff', words: 'var(--accent-ink)' },
  风险预警: { icon: 'warn', ground: '#fbfbfb', words: 'var(--ink)' },
}
/** The same for tasks, by their kind. */
export const taskLooks: Record<string, Look> = {
  工作任务: { ground: 'var(--violet)', words: '#fff' },
  上级部署: { ground: 'var(--blue)', words: '#fff' },
  项目问题整改: { ground: 'var(--orange)', words: '#fff' },
  协同任务: { ground: 'var(--teal)', words: '#fff' },
}

/** Whether the user has decided what the notice asks him to approve. */
export const isHandled = ({ title, exUrl }: RichNotificationMessageContent): boolean =>
  title === '审批事项' && isDecided(readAddress(exUrl ?? '').options.taskId)

const TASK = '/views/admin/basetaskinfo/formAdd'

function openApproval(exUrl: string): void {
  const { path, options } = readAddress(exUrl)
  if (options.taskId) enterTask(path.replace(/[^/]+$/, 'index'), options.psmId)
  openPage(`/views${exUrl}`)
}

type Opener = (notice: RichNotificationMessageContent) => void
/** A map, since a sender may give his notice any title. */
const openers = new Map<string, Opener>([
  ['审批事项', ({ exUrl }) => exUrl && openApproval(exUrl)],
  [
    '待办任务',
    ({ extra }) => {
      const id = readExtra<NotedTask>(extra)?.id
      if (id) openPage(TASK, { operateType: 'view', mode: 'view', id })
    },
  ],
  [
    '通知公告',
    ({ extra }) => {
      const record = readExtra<SysHomeNotice>(extra)
      // Only a list's path tells where its form is
      if (record?.path?.endsWith('/index')) openNotice(record)
      else if (record) openNoticePage(record)
    },
  ],
  [
    '风险预警',
    ({ extra, desc }) =>
      openPage(TASK, { operateType: 'add', id: readExtra<RiskNote>(extra)?.id, data: plainText(desc) }),
  ],
])

/** Opens the document, task, notice or warning that the notice is about. */
export const onClickRichNotification: Opener = (notice) => openers.get(notice.title)?.(notice)

/** What the button below a notice says; without it the notice leads nowhere. */
export function actionOf(notice: RichNotificationMessageContent): string {
  if (notice.title === '系统通知') return ''
  return (!isHandled(notice) && notice.exName) || (openers.has(notice.title) ? '查看' : '')
}
