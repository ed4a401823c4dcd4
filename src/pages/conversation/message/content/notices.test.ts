import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { stack, startPages } from '@/platform/pages'
import { RichNotificationMessageContent } from '@/wfc/messages'
import { actionOf, onClickRichNotification } from './notices'

beforeAll(() => {
  setActivePinia(createPinia())
  startPages({
    tabs: [{ path: '/home', text: '', icon: '' }],
    find: () => new Promise(() => {}),
    entered() {},
    allowed: () => true,
  })
})

test.each([
  ['审批事项', '前往审批', '前往审批', '/views/oa/OaSeal/form'],
  ['审批事项', '', '查看', '/views/oa/OaSeal/form'],
  ['系统通知', '前往', '', undefined],
  ['__proto__', '前往', '前往', undefined],
  ['constructor', '', '', undefined],
])('a notice titled %s whose action is "%s" offers "%s"', (title, exName, action, path) => {
  stack.pages = []
  const notice = Object.assign(new RichNotificationMessageContent(), {
    title,
    exName,
    exUrl: '/oa/OaSeal/form?dataId=7',
  })
  expect(actionOf(notice)).toBe(action)
  onClickRichNotification(notice)
  expect(stack.pages[0]?.path).toBe(path)
})
