/*
 * Checks where each sort of menu leads: a page of the app, a web page with or without the grant,
 * or a folder laid over the page in sight. Each test starts from a fresh store and an empty stack,
 * and reads the result from the top page.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { stack, startPages, topPage } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { openMenu } from './openMenu'

const menu = (path: string, name = '菜单') => ({ id: '7', name, path, type: '0' })
const board = menu('驾驶舱|https://board.example/#/site?id=3&all=1', '驾驶舱')

beforeEach(() => {
  setActivePinia(createPinia())
  // The filled list also spares openMenu its wait for the server. It then reaches openPage before
  // any await, which is why the tests can look at the stack right after the call.
  useUserStore().menuAll = [board]
  stack.pages = []
  startPages({
    tabs: [{ path: '/home', text: '', icon: '' }],
    // No page is ever found, so the tests see just the entry on the stack.
    find: () => new Promise(() => {}),
    entered() {},
    allowed: () => true,
  })
})

// In the made-up address the bar is part of the query: what follows it is "2" and no web address,
// so the whole text becomes `src`. In the board's path the bar ends the label, and only the rest
// does.
it.each([
  ['a page of the app', menu('/oa/OaSeal/index'), '/views/oa/OaSeal/index', {}, undefined],
  [
    'a web page behind its label, known to the server',
    board,
    '/views/myiframe/main',
    { name: '驾驶舱', src: 'https://board.example/#/site?id=3&all=1' },
    { granted: true },
  ],
  [
    'a web page that somebody made up',
    menu('https://evil.example/?a=1|2'),
    '/views/myiframe/main',
    { name: '菜单', src: 'https://evil.example/?a=1|2' },
    { granted: false },
  ],
])('opens %s', (_, given, path, options, handed) => {
  openMenu(given)
  expect(topPage()).toMatchObject({ path, options })
  expect(topPage()?.handed).toEqual(handed)
  expect(useUserStore().currentMenu).toEqual(given)
})

// Either sign makes a folder: a missing path, or type "9" even with a path.
it.each([
  ['a folder', { path: '' }],
  ['a folder that has a path', { path: '/oa/seal', type: '9' }],
])('lists %s over the page in sight and leaves the current menu alone', (_, folder) => {
  openMenu(menu('/oa/OaSeal/index'))
  const current = useUserStore().currentMenu
  openMenu({ id: '9', name: '印章管理', ...folder })
  expect(topPage()).toMatchObject({ path: '/views/oa/OaSeal/index', layers: [{ props: { folder: { id: '9' } } }] })
  expect(useUserStore().currentMenu).toEqual(current)
})
