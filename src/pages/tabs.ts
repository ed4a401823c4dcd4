import type { Tab } from '@/platform/pages'

export const CONVERSATIONS = 0
export const WORK_CENTRE = 2

export const tabs: Tab[] = [
  { path: '/pages/conversationList/ConversationListView', text: '消息', icon: 'chat' },
  { path: '/pages/saaswork/index', text: '工作台', icon: 'apps' },
  { path: '/views/activiti/waitTask', text: '待办', icon: 'todo' },
  { path: '/views/oa/OaMetting/index', text: '会议', icon: 'meet' },
]
