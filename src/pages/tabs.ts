/*
 * Chooses the bottom tabs once, when the module loads, by the platform in the configuration. The
 * two numbers are positions in the chosen list, so whoever moves an entry must adjust them too.
 */
import { platform } from '@/config'
import type { Tab } from '@/platform/pages'

/** The tab that is the conversation list, or in the portal leads to it. */
export const CONVERSATIONS = platform === 'app_supplier' ? 4 : 0
export const WORK_CENTRE = 2

/**
 * Here position 0 is 消息 and position 2 is 待办, whose badge `tellWaiting` sets.
 */
const staff: Tab[] = [
  { path: '/pages/conversationList/ConversationListView', text: '消息', icon: 'chat' },
  { path: '/pages/saaswork/index', text: '工作台', icon: 'apps' },
  { path: '/views/activiti/waitTask', text: '待办', icon: 'todo' },
  { path: '/views/oa/OaMetting/index', text: '会议', icon: 'meet' },
]

const portal: Tab[] = [
  { path: '/pages/supplier/index', text: '首页', icon: 'news' },
  { path: '/pages/supplier/work/index', text: '工作', icon: 'todo' },
  { path: '/pages/supplier/application/index', text: '应用', icon: 'apps' },
  { path: '/pages/supplier/project/index', text: '项目', icon: 'report' },
  { path: '/pages/supplier/my/index', text: '我的', icon: 'person' },
]

export const tabs = platform === 'app_supplier' ? portal : staff
