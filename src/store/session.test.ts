import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { describe, expect, it, vi } from 'vitest'
import type { HttpAnswer } from '@/platform/http'
import { useClient } from '../../tests/client'

const client = useClient()
const APPROVED = '/pmproject/PmSubOrder/index'

/** The window outlives the app that a test has started; what listened in it must not. */
let leave = () => {}

/** The app as a start of the browser finds it: nothing in memory, and what the last run has stored. */
async function start(how: 'reload' | 'restart' = 'reload') {
  // A restart loses what belongs to the tab; only what lies in `localStorage` is left, such as the
  // copy for automatic login.
  if (how === 'restart') sessionStorage.clear()
  // Modules imported from here on are new, and so is state like `interrupted` in the session. A
  // static import at the top would still hold the old copies, so tests import what they need after
  // `start`.
  vi.resetModules()
  // Stored logins are read synchronously, so the secrets must be loaded before the user store is
  // created.
  await (await import('@/platform/secrets')).loadSecrets()
  setActivePinia(createPinia())
  const pages = await import('@/platform/pages')
  const session = await import('./session')
  const user = (await import('./user')).useUserStore()
  history.replaceState(null, '', '#')
  // Takes away the listeners of the app started before, or both apps would react to the same
  // window events.
  leave()
  // The spy passes calls on, so the listeners really are added, and it notes them for `leave`.
  const listening = vi.spyOn(window, 'addEventListener')
  pages.startPages({
    tabs: [{ path: '/pages/first', text: '', icon: '' }],
    find: async () => ({}),
    entered: () => {},
    allowed: () => true,
  })
  // Copied first, because restoring the spy may drop its calls.
  const heard = [...listening.mock.calls]
  leave = () => heard.forEach(([event, handler]) => window.removeEventListener(event, handler))
  listening.mockRestore()
  // Begins to load menus and settings if a login was stored; nothing here waits for them.
  session.resumeSession()
  const { getProcessFunction } = await import('./approval')
  const { get } = await import('@/api/client')
  const login = (username: string, automatic = false) =>
    session.LoginByUsername({ username, password: username }, { automatic, remember: false })
  const paths = () => pages.pageStack().map((page) => page.path)
  return { ...session, pages, user, getProcessFunction, get, login, paths }
}

/**
 * Sent calls carry the `/api` prefix that the matches of faults leave out.
 */
const count = (call: string) => client.sent.filter((one) => one.call === call).length

describe('a login', () => {
  it.each([
    ['with automatic login', true, 'restart', 'admin'],
    ['without it', false, 'restart', ''],
    ['without it', false, 'reload', 'admin'],
  ] as const)('%s (%s) after a %s belongs to "%s"', async (_, automatic, how, username) => {
    const before = await start()
    await before.login('admin', automatic)
    // `writeLogin` does not wait for `setSecret`, so a start right away could find no login yet.
    await vi.waitFor(() => expect(sessionStorage.getItem('secret:plenkar-login')).toBeTruthy())
    // The token must not stand readable in either storage.
    expect(JSON.stringify({ ...localStorage, ...sessionStorage })).not.toContain(before.user.access_token)

    const { user } = await start(how)
    expect(user.userInfo.username).toBe(username)
    expect(Boolean(user.access_token)).toBe(Boolean(username))
  })

  it('that is not to be remembered takes the password of the last one away', async () => {
    const { LoginByUsername, rememberedLogin, login } = await start()
    const admin = { username: 'admin', password: 'admin' }
    await LoginByUsername(admin, { automatic: false, remember: true })
    expect(rememberedLogin()).toEqual(admin)
    // Waits for the password to be written; otherwise its absence below would prove nothing.
    await vi.waitFor(() => expect(localStorage.getItem('secret:password')).toBeTruthy())
    // `login` passes `remember: false`, which removes the secret.
    await login('admin')
    expect(localStorage.getItem('secret:password')).toBeNull()
  })

  it('that is refused changes nothing', async () => {
    const { login, user } = await start()
    await login('admin')
    const token = user.access_token
    // The refusal comes before `startSession`, so the login in use is not forgotten.
    await expect(login('nobody')).rejects.toThrow('用户名或密码错误')
    expect(user.access_token).toBe(token)
    expect(user.userInfo.username).toBe('admin')
  })
})

it('lets a user in for whom the server has neither menus nor settings', async () => {
  // These are successful answers without content. A failed request would make the login itself
  // reject.
  for (const match of ['GET /admin/menu', 'GET /admin/SysBusinessConfig/page'])
    client.backend.fault({ match, code: 0, data: null })
  const { login, paths } = await start()
  await login('admin')
  expect(paths()).toEqual(['/pages/first'])
})

it('knows after a restart that documents need approval, and never guesses', async () => {
  await (await start()).login('admin', true)
  // One refusal for each of the first two calls. A failed load is dropped by `oncePerLogin`, so
  // the third call asks again and gets the menus.
  client.backend.fault({ match: 'GET /admin/menu', times: 2, status: 500, msg: '' })
  const { user, getProcessFunction } = await start('restart')
  user.SET_MENU({ routePath: APPROVED })
  await expect(getProcessFunction()).rejects.toThrow()
  await expect(getProcessFunction()).rejects.toThrow()
  expect(await getProcessFunction()).toBe('0')
  // The menu is known but its flag is null, which counts as -1: no approval.
  client.backend.fault({ match: 'GET */getMenuProcessFunctionFlag', code: 0, data: null })
  expect(await getProcessFunction()).toBe(-1)
  // A path that is in none of his menus gives undefined, not -1.
  user.SET_MENU({ path: '/not/his/index' })
  expect(await getProcessFunction()).toBeUndefined()
})

it('names the menu of a page that a reload brought back', async () => {
  const { login, user } = await start()
  await login('admin')
  // Kept to see when the login has been written again with the new menu; reloading earlier would
  // bring back the old one.
  const before = sessionStorage.getItem('secret:plenkar-login')
  user.SET_MENU({ path: APPROVED })
  await vi.waitFor(() => expect(sessionStorage.getItem('secret:plenkar-login')).not.toBe(before))
  const { get, user: again } = await start()
  // Emptied in place, since the client goes on writing into this same array.
  client.sent.length = 0
  await get('/admin/user/getCurrUserInfo')
  const { id } = again.menuAll.find(({ path }) => path === APPROVED)!
  expect(client.sent.find(({ call }) => call.endsWith('getCurrUserInfo'))!.headers.currMenuId).toBe(id)
})

it('brings menus and settings before the next request, though login and restart have met a bad line', async () => {
  // Late enough for the menus, which must not take the next fault
  client.backend.fault({ match: 'GET /admin/SysBusinessConfig/page', times: 1, drop: true, delay: 300 })
  // The login rejects because the settings got lost, yet `SET_LOGIN` had run by then, so the
  // restart finds a login to go on with.
  await expect((await start()).login('admin', true)).rejects.toThrow()
  await vi.waitFor(() => expect(localStorage.getItem('secret:plenkar-automaticLogin')).toBeTruthy())
  client.sent.length = 0
  client.backend.fault({ match: 'GET /admin/menu', times: 1, status: 500, msg: '' })
  const { get, user } = await start('restart')
  user.SET_MENU({ path: APPROVED })
  // `basics` swallows the failed menu load, so this request still goes out; the next one loads the
  // menus again.
  await get('/admin/user/getCurrUserInfo')
  await get('/admin/user/getCurrUserInfo')
  const { tenantConfig } = await import('@/util/tenant')
  expect(tenantConfig()).toMatchObject({ numberRule: expect.stringMatching(/\d/) })
  const { id } = user.menuAll.find(({ path }) => path === APPROVED)!
  // Only the last of the two requests is sure to name the menu.
  expect(client.sent.findLast(({ call }) => call.endsWith('getCurrUserInfo'))!.headers.currMenuId).toBe(id)
  // One refused and one answered; once loaded, menus are not asked for again.
  expect(count('GET /api/admin/menu')).toBe(2)
})

// The number is how often the settings are asked for. After a lost answer `isRenewed` goes back to
// false and a later request asks again, which makes two; a refusal leaves it at one.
it.each([
  ['a refusal that comes late', { status: 500, msg: '', delay: 60_000 }, 1],
  ['a lost answer', { times: 1, drop: true }, 2],
])('the settings that the phone still has are renewed, and nobody waits for them: %s', async (_, fault, asked) => {
  await (await start()).login('admin', true)
  await vi.waitFor(() => expect(localStorage.getItem('secret:plenkar-automaticLogin')).toBeTruthy())
  client.backend.fault({ match: 'GET /admin/SysBusinessConfig/page', ...fault })
  client.sent.length = 0
  const { get } = await start('restart')
  const { tenantConfig } = await import('@/util/tenant')
  // The stored settings are there right after the start, before any new answer.
  expect(tenantConfig()?.id).toEqual(expect.any(String))
  for (const _ of [1, 2]) await get('/admin/user/getCurrUserInfo')
  // A renewal is set off by a request, so each round of waiting sends one.
  await vi.waitFor(async () => {
    await get('/admin/user/getCurrUserInfo')
    expect(count('GET /api/admin/SysBusinessConfig/page')).toBe(asked)
  })
})

describe('an expired login', () => {
  async function expired() {
    const app = await start()
    await app.login('admin')
    app.pages.openPage('/views/pmproject/PmSubOrder/form')
    app.user.SET_MENU({ path: APPROVED })
    // The last post is chosen so that the tests can tell whether his choice comes back.
    app.user.SET_PSMID(app.user.userInfo.psmList.at(-1)!.psmId)
    // Enough for the three requests and the logout that their refusal brings about.
    client.backend.fault({ match: '*', times: 4, status: 401, msg: '登录已失效' })
    const calls = ['a', 'b', 'c'].map((code) => app.get(`/admin/dict/type/${code}`))
    expect((await Promise.allSettled(calls)).map(({ status }) => status)).toEqual(Array(3).fill('rejected'))
    await vi.waitFor(() => expect(count('DELETE /api/auth/token/logout')).toBe(1))
    // Three refusals open one login page, as `expire` does nothing when it is already on top. The
    // form stays beneath it.
    expect(app.paths()).toEqual(['/pages/first', '/views/pmproject/PmSubOrder/form', '/pages/login/index'])
    expect(app.user.access_token).toBe('')
    client.backend.clearFaults()
    return app
  }

  it('leads to one login page, which only closes when the same user returns', async () => {
    const { login, user, pages, paths } = await expired()
    const form = pages.pageStack()[1]
    await login('admin')
    // `toBe` compares the page object: the form is the very same one, not a new one at the same
    // address.
    expect(pages.topPage()).toBe(form)
    expect(paths()).toHaveLength(2)
    // The logout has cleared menu and post; both come back from `interrupted`, because the user id
    // is the same.
    expect(user.currentMenu).toEqual({ path: APPROVED })
    expect(user.psmId).toBe(user.userInfo.psmList.at(-1)!.psmId)
  })

  it('leaves nothing to another user', async () => {
    const { login, user, pages, paths } = await expired()
    const first = pages.pageStack()[0]
    await login('zhoumin')
    expect(paths()).toEqual(['/pages/first'])
    // The path is the same, but the tab page must be a new one, without the data of the user
    // before.
    expect(pages.topPage()).not.toBe(first)
    expect(user.currentMenu).toBeUndefined()
    expect(user.psmId).toBe('')
  })
})

it('clears the counts of the last user before those of the next arrive', async () => {
  const { login } = await start()
  const { setTabBadge, tabBar } = await import('@/platform/tabBar')
  setTabBadge(0, '7')
  setTabBadge(2, '5')
  // Holds the login open long enough for a badge to arrive in the middle of it.
  client.backend.fault({ match: 'GET /admin/menu', delay: 200 })
  const entered = login('admin')
  // Badges are cleared before the menus are requested, so once this call is seen the clearing is
  // over. The short interval keeps the wait within the 200 ms.
  await vi.waitUntil(() => count('GET /api/admin/menu'), { interval: 1 })
  // The chat does not wait for the menus
  setTabBadge(0, '3')
  await entered
  // 7 and 5 are gone, while the 3 that came during the login stays.
  expect(tabBar.badges).toEqual({ 0: '3' })
})

it('keeps what one user has asked for from the next', async () => {
  const { login, endSession } = await start()
  const { exchange } = await import('@/router/axios')
  await login('admin')
  const answer: HttpAnswer = { statusCode: 200, data: {}, header: {} }
  let arrive = () => {}
  // The answer is held back until `arrive` is called, which is after the next user has signed in.
  const late = exchange({}, () => new Promise<HttpAnswer>((resolve) => (arrive = () => resolve(answer))))
  await endSession()
  await login('zhoumin')
  arrive()
  await expect(late).rejects.toThrow()
})

it('keeps two users in two tabs apart', async () => {
  /** Goes to another tab and answers what the one before holds. */
  const enter = (tab: Record<string, string>) => {
    // A tab is its `sessionStorage`; `localStorage` is left alone, as tabs share it.
    const left = { ...sessionStorage }
    sessionStorage.clear()
    for (const [key, value] of Object.entries(tab)) sessionStorage.setItem(key, value)
    return left
  }
  const stored = () => sessionStorage.getItem('secret:plenkar-login')
  const { login, user } = await start()
  await login('admin')
  await vi.waitFor(() => expect(stored()).toBeTruthy())
  const first = enter({})
  // Automatic login in the second tab leaves a copy on the device that the first tab can see as
  // well.
  await (await start()).login('zhoumin', true)
  await vi.waitFor(() => expect(stored()).toBeTruthy())
  // `user` is still the store of the first tab, which has gone on running.
  const second = enter(first)

  // As the logout of the first tab leaves it
  localStorage.removeItem('basedatainfo')
  const { tenantConfig } = await import('@/util/tenant')
  expect(tenantConfig()).toBeTruthy()

  const before = stored()
  // The change must go into this tab's own login and not build on the copy of the other user.
  user.SET_USER_INFO({ ...user.userInfo, phone: '1' })
  await vi.waitFor(() => expect(stored()).not.toBe(before))
  expect((await start()).user.userInfo).toMatchObject({ username: 'admin', phone: '1' })
  enter(second)
  expect((await start()).user.userInfo.username).toBe('zhoumin')
  // After a restart only the copy counts, and the second user alone has signed in automatically.
  expect((await start('restart')).user.userInfo.username).toBe('zhoumin')
})

it('logs out also when no server answers', async () => {
  const { login, endSession, user } = await start()
  await login('admin', true)
  client.backend.fault({ match: 'DELETE *', drop: true })
  localStorage.setItem('basedatainfo', '{}')
  await endSession()
  // Both are texts, so the sum is empty only if each of them is.
  expect(user.access_token + user.userInfo.id).toBe('')
  expect(localStorage.getItem('basedatainfo')).toBeNull()
  // The login was automatic, so its copy on the device must be gone too, or the restart would sign
  // him in again.
  expect((await start('restart')).user.access_token).toBe('')
})
