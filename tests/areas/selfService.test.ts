/*
 * Drives the personal pages of the app through a browser: delegation, own records, identity proof,
 * punching, attendance rules and statistics. Each test signs in through the shared app handle,
 * opens a view by its path and works on what top(page) yields, turning to the page itself for
 * dialogs, sheets and messages. Requests are collected by watch or awaited by waitForRequest, and
 * some answers are replaced by page.route, so a test can check what was asked for as well as what
 * is shown. Listeners and routes have to be in place before the step that sends the request.
 */
import dayjs from 'dayjs'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { tabs, top, useApp } from '../app'

const app = useApp()

/**
 * Playwright applies exact to string names and ignores it for a RegExp, so a pattern still matches
 * part of a longer name.
 */
const button = (page: Page, name: string | RegExp) => top(page).getByRole('button', { name, exact: true })
const tab = (page: Page, name: string) => top(page).getByRole('tab', { name }).click()
/**
 * Searches the whole page, since sheets can lie outside top(page), and takes the last match in
 * document order when several are present.
 */
const confirm = (page: Page) => page.getByRole('button', { name: /^确定/ }).last().click()

/** The requests from here on whose address holds the text. */
function watch(page: Page, text: string): URL[] {
  // Returned while still empty and filled by the listener afterwards, so a caller keeps the array
  // and reads it after its steps.
  const seen: URL[] = []
  page.on('request', (request) => request.url().includes(text) && seen.push(new URL(request.url())))
  return seen
}

test('a delegation is drafted, approved and stopped', { timeout: 180_000 }, async () => {
  const page = await app.signedIn('xiayuqing')
  await app.open(page, '/views/admin/SysAgent/index')
  await button(page, '新增').click()

  await top(page).getByText('请选择代理人').click()
  await page.getByRole('dialog').getByText('夏雨晴').click()
  // Choosing the principal herself only brings this message, and the dialog stays open for the
  // next choice.
  await page.getByText('代理人不能和委托人为同一人').waitFor()
  await page.getByRole('dialog').getByText('沈佳怡').click()
  for (const label of ['开始时间', '结束时间']) {
    await top(page).getByText(`请选择${label}`).click()
    await page.getByRole('button', { name: '下一步' }).last().click()
    await confirm(page)
    // The sheet has to be gone before the next round, or .last() could still find the buttons of
    // the closing one.
    await page.locator('.sheet:visible').waitFor({ state: 'hidden' })
  }

  // A role that is lent stays lent once, in its place, whatever is ticked later
  for (const roles of [
    ['行政人员', '印章管理员'],
    ['印章管理员', '普通员工'],
  ]) {
    await button(page, '角色').click()
    // 印章管理员 is clicked in both rounds, yet the payload below must hold it once, in second place:
    // 行政人员, 印章管理员, 普通员工.
    for (const name of roles) await page.getByRole('checkbox', { name }).click()
    await confirm(page)
  }
  await button(page, '功能').click()
  await page.getByRole('checkbox').first().click()
  await confirm(page)
  await top(page).locator('.line', { hasText: '菜单' }).waitFor()
  // Left without await until after the click, so that the listener is in place before the request
  // goes out.
  const saved = page.waitForRequest((request) => request.method() === 'POST' && request.url().endsWith('/SysAgent'))
  await button(page, '保存').click()
  // businessName is unknown because it takes either a fixed name or a matcher. In the list below,
  // roles go with type '1' and the ticked function with '2'.
  const item = (businessName: unknown, businessType: string) => ({
    businessId: expect.any(String),
    businessName,
    businessType,
  })
  // toMatchObject tolerates extra fields but compares arrays by length and order, so detailList
  // must have exactly these four entries.
  expect((await saved).postDataJSON()).toMatchObject({
    clientPsmName: '夏雨晴',
    agentPsmName: '沈佳怡',
    startTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:00$/),
    detailList: [item('行政人员', '1'), item('印章管理员', '1'), item('普通员工', '1'), item(expect.any(String), '2')],
  })

  // A locator is resolved anew at each use, so this one keeps finding the card as its state
  // changes and after the reload below.
  const card = top(page).locator('.card', { hasText: '委托人 : 夏雨晴' }).filter({ hasText: '沈佳怡' }).first()
  await card.click()
  await button(page, '流转').click()
  await confirm(page)
  await button(page, '提交').click()
  // The submission must have gone through before the superior can look for the task.
  await card.getByText('处理中').waitFor()

  const superior = await app.signedIn('hejing')
  await superior.getByRole('navigation').getByText(tabs.todo).click()
  const task = top(superior).locator('.card', { hasText: '代理设置' }).filter({ hasText: '夏雨晴' })
  await task.click()
  await button(superior, '流转').click()
  await button(superior, '提交').click()
  await task.waitFor({ state: 'hidden' })

  // The approval happened in another session, so the list is loaded again to show it.
  await page.reload()
  await card.getByText('已完成').click()
  await button(page, '停用代理').click()
  await confirm(page)
  await top(page).getByText('有效代理').waitFor()
  // A stopped delegation drops out of the list under 有效代理. It is found again, as 已停用, once the
  // filter is set to 查询全部.
  await card.waitFor({ state: 'hidden' })
  await top(page).getByText('有效代理').click()
  await page.getByText('查询全部').click()
  await card.getByText('已停用').waitFor()
})

test('personal lists load when their tab is chosen, keep their search, and show only the own records', async () => {
  const page = await app.signedIn()
  // Both watchers start before the page opens, so the check for empty arrays covers the loading of
  // the page too.
  const [relations, posts] = [watch(page, 'SysMySocialrelation'), watch(page, 'personstation')]
  await app.open(page, '/views/admin/SysMyInform/index')
  // Once the personal data is on screen, the check that no list was requested no longer comes too
  // early.
  await top(page).getByText('汉族').waitFor()
  expect([relations, posts]).toEqual([[], []])

  const names = () => top(page).locator('.card h2').allInnerTexts()
  await tab(page, '社会关系')
  await expect.poll(names).toEqual(['林德昌', '周秀兰'])
  await top(page).getByPlaceholder('请输入搜索内容').fill('秀兰')
  await expect.poll(names, { timeout: 15_000 }).toEqual(['周秀兰'])

  // The call knows no pages, so a larger total must not make the list ask again
  const records = [{ id: '1', ognName: '云岳', isMain: '1', state: '2' }]
  await page.route('**/personstation/getByUserId', (route) =>
    route.fulfill({ json: { code: 0, data: { records, total: 30 } } }),
  )
  await tab(page, '岗位信息')
  await top(page).getByText('新增').waitFor()
  await top(page).getByText('没有更多了').waitFor()
  // The record has isMain '1', but the page must show no 主岗 for it.
  expect(await top(page).getByText('主岗').count()).toBe(0)
  expect(posts).toHaveLength(1)

  await tab(page, '社会关系')
  // The three requests are the first load, the typed search, and the return to the tab with the
  // kept search. The last one follows the click with a delay, hence the poll.
  await expect
    .poll(() => relations.map(({ searchParams }) => searchParams.get('smartVal')))
    .toEqual(['', '秀兰', '秀兰'])
  expect(await top(page).getByPlaceholder('请输入搜索内容').inputValue()).toBe('秀兰')
})

test('a user without a personnel record asks for nobody’s lists', async () => {
  const page = await app.signedIn()
  const asked = watch(page, 'SysMyStudyexperience')
  // The call succeeds but carries null, which differs from a call that fails.
  await page.route('**/getMyInformLogin', (route) => route.fulfill({ json: { code: 0, data: null } }))
  await app.open(page, '/views/admin/SysMyInform/index')
  await tab(page, '学习经历')
  // The empty notice shows that the tab has settled, so an empty array afterwards means that no
  // request was made.
  await top(page).getByText('暂无数据').waitFor()
  expect(asked).toEqual([])
})

test('a lost personnel record is no empty one, on none of its tabs', async () => {
  const page = await app.signedIn()
  // Without a times limit the fault lasts until clearFaults, so the second tab meets it as well.
  app.backend.fault({ match: 'GET /admin/SysMyInform/getMyInformLogin', drop: true })
  await app.open(page, '/views/admin/SysMyInform/index')
  await button(page, '重试').waitFor()
  await tab(page, '社会关系')
  await button(page, '重试').waitFor()
  app.backend.clearFaults()
  // Retrying on the second tab must bring back the record and then its list, since 林德昌 is an entry
  // of 社会关系.
  await button(page, '重试').click()
  await top(page).getByText('林德昌').waitFor()
})

test('an identity is proved on the outside page, and only once', async () => {
  // Two sessions of the same user both load the page as 未认证, so the second still shows the old
  // state after the first has been proved.
  const [page, other] = await Promise.all([app.signedIn('zhoumin'), app.signedIn('zhoumin')])
  for (const phone of [page, other]) {
    await app.open(phone, '/views/admin/SysMyInform/index')
    await top(phone).getByText('未认证').waitFor()
  }
  await top(page).getByText('未认证').click()
  // Content of an iframe can't be reached by locators of the page, so it needs its own frame
  // locator.
  const outside = page.frameLocator('iframe')
  await outside.getByRole('button', { name: '同意并认证' }).click()
  await outside.getByText('认证成功').waitFor()
  await button(page, '返回').click()
  await top(page).getByText('已认证').waitFor()

  // This page is out of date: tapping it must bring the refusal and then the valid state, not a
  // second proof.
  await top(other).getByText('未认证').click()
  await other.getByText('该人员已认证,不可重复认证.').waitFor()
  await top(other).getByText('有效期').waitFor()
})

test('a place nearby is chosen for a punch out of the office, once the position is allowed', async () => {
  const page = await app.signedIn()
  const searches = watch(page, '/map/places')
  // An empty list grants nothing, so the page has to start without a position.
  await page.context().grantPermissions([])
  await app.open(page, '/views/admin/SysPunch/index')
  await top(page).getByText('不会记录').waitFor()
  await top(page).locator('.punch header', { hasText: '没有定位权限' }).waitFor()
  expect(await top(page).getByText('你已在打卡范围内').count()).toBe(0)
  await tab(page, '外出打卡')
  await button(page, /没有定位权限/).click()
  await top(page).locator('.blank', { hasText: '没有定位权限' }).waitFor()
  // Confirming without a chosen place only gives a message. Up to here no place may have been
  // searched for, as there is no position to search around.
  await confirm(page)
  await page.getByText('请先选择位置.').waitFor()
  expect(searches).toEqual([])

  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 23.1027, longitude: 113.3191 })
  await button(page, '重试').click()
  await expect.poll(() => top(page).getByText('所在位置').count(), { timeout: 15_000 }).toBe(2)
  // The wheel acts where the mouse is, so the pointer is put over the list first. Scrolling then
  // loads page 2, which holds the place chosen next.
  await top(page).getByText('望江路地铁站').hover()
  await page.mouse.wheel(0, 1000)
  await top(page).getByText('滨江消防救援站').click()
  expect(searches.map(({ searchParams }) => searchParams.get('page'))).toEqual(['1', '2'])
  await confirm(page)
  await button(page, '滨江消防救援站').waitFor()

  await tab(page, '上下班打卡')
  await button(page, /下班打卡/).click()
  await top(page).getByText('你已在打卡范围内').waitFor()
})

test('the rules of attendance name users and times', async () => {
  const page = await app.signedIn()
  // The clock is fixed before the page opens, so the page reads 07:00 from its first look at the
  // time.
  await page.clock.setFixedTime('2026-05-02T07:00:00')
  await app.open(page, '/views/admin/SysPunch/index')
  await top(page).getByText('07 : 00').waitFor()
  await button(page, '新增').click()
  await page.getByRole('menuitem', { name: '打卡规则' }).click()
  await button(page, '上下班打卡规则').click()

  for (const [names, display] of [
    [['何静', '夏雨晴'], '何静等2人'],
    [['何静'], '夏雨晴等1人'],
  ] as const) {
    await button(page, /打卡人员/).click()
    // A click toggles. The first round ticks both users, the second unticks 何静 and leaves 夏雨晴
    // alone, hence 等1人.
    for (const name of names) await page.getByRole('checkbox', { name }).click()
    await confirm(page)
    await top(page).getByText(display).waitFor()
  }

  await button(page, '打卡时间').click()
  await button(page, '添加打卡时间').click()
  await button(page, '添加时段').click()
  // nth counts from zero, so this is the second 未设置, and the chosen time appears second among the
  // four fields.
  await top(page).getByText('未设置').nth(1).click()
  await confirm(page)
  // Seven o'clock is too early to be chosen
  await expect.poll(() => top(page).locator('.well').allInnerTexts()).toEqual(['未设置', '09:01', '未设置', '未设置'])
})

test('the statistics mark the days of the tapped month when they are pulled down', async () => {
  const page = await app.signedIn()
  const asked = watch(page, '/sysuserschedule/month')
  // The pull needs raw touch events, which are sent over the DevTools protocol and therefore need
  // a Chromium browser.
  const devtools = await page.context().newCDPSession(page)
  async function pull(): Promise<void> {
    // Without y the list of touch points is empty, as touchEnd requires.
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
      devtools.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] })
    await touch('touchStart', 560)
    // Seven moves of 30 pixels, from 590 to 770, make a gradual drag instead of one jump.
    for (let y = 590; y <= 770; y += 30) await touch('touchMove', y)
    await touch('touchEnd')
  }
  await app.open(page, '/views/admin/SysPunch/PunchStatistic')
  const day = top(page).locator('.track ol:last-child button:not(.is-outside)').first()
  const label = (await day.getAttribute('aria-label'))!
  // Turns a label such as 2026年5月3日 into 2026-5-3, which dayjs then pads to 2026-05-03.
  const date = dayjs(label.replace(/[年月]/g, '-').replace('日', '')).format('YYYY-MM-DD')
  await button(page, '向后').click()
  // The same day is now sought in the panel that is not inert, where it must belong to the month
  // shown. Tapping it alone must not ask for the statistics.
  await top(page).locator(`.track ol:not([inert]) [aria-label="${label}"]:not(.is-outside)`).click()
  expect(asked).toEqual([])

  await page.route('**/sysuserschedule/month*', (route) => route.fulfill({ json: { code: 0, data: [{ date }] } }))
  await pull()
  await top(page).locator('.track ol:not([inert]) .is-marked').waitFor()
  // One pull makes one request, and its month is the first seven characters of the date, for
  // example 2026-05.
  expect(asked.map(({ searchParams }) => searchParams.get('month'))).toEqual([date.slice(0, 7)])
})
