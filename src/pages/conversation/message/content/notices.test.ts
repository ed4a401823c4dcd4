/*
 * Clicks notices of several titles and reads from the page stack and the user store what came of
 * it. Both are set up once and shared by the tests, so what one test leaves there is still present
 * in the next unless it is reset.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import type { PsmInfo } from '@/api/types'
import { stack, startPages } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { RichNotificationMessageContent } from '@/wfc/messages'
import { actionOf, onClickRichNotification } from './notices'

beforeAll(() => {
  setActivePinia(createPinia())
  startPages({
    tabs: [{ path: '/home', text: '', icon: '' }],
    // This promise never settles; the tests read only paths and options from the stack.
    find: () => new Promise(() => {}),
    entered() {},
    allowed: () => true,
  })
})

// The address has no taskId, so an approval opens its form without entering a task. Titles such as
// "__proto__" have no opener: the notice's own exName is still shown, but no page opens.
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

test('a task that a risk warning asks for is named in plain words', () => {
  const notice = { title: '风险预警', desc: '<p>成本<b>超支</b></p>' }
  // The stack is not emptied first, so the newest page is the one to look at.
  onClickRichNotification(Object.assign(new RichNotificationMessageContent(), notice))
  expect(stack.pages.at(-1)?.options.data).toBe('成本超支')
})

test.each([
  ['in the post that has to act', '2', '2'],
  ['in his own post when that is none of his', '3', '1'],
])('a document is approved from the chat under its own menu, %s', (_, psmId, acts) => {
  const user = useUserStore()
  // The user holds the posts 1 and 2 and starts in 1. Post 2 is his and takes over; 3 is not, so
  // he stays in 1.
  user.SET_USER_INFO({ ...user.userInfo, psmList: [{ psmId: '1' }, { psmId: '2' }] as PsmInfo[] })
  user.SET_MENU({ routePath: '/hr/HrPersonDeparture/index' })
  user.SET_PSMID('1')
  const exUrl = `/oa/OaSeal/form?dataId=7&taskId=8&psmId=${psmId}`
  onClickRichNotification(Object.assign(new RichNotificationMessageContent(), { title: '审批事项', exUrl }))
  // The last part of "/oa/OaSeal/form" has given way to "index", and this menu replaces the one
  // set above.
  expect(user.currentMenu).toEqual({ routePath: '/oa/OaSeal/index' })
  expect(user.psmId).toBe(acts)
})
