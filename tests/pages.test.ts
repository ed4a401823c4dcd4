/*
 * Drives the whole app in a real browser through Playwright, against a backend that the tests can
 * tell to fail or answer late. The tests cover signing in, the browser history, expired logins,
 * files that fail to load, unsaved input and quick double taps. A single `app` serves them all and
 * hands out the pages, while `bar`, `title` and `top(page)` say which part of the screen is meant.
 * Faults are set after a page is ready and before the action that should meet them, because a
 * pattern catches whatever request comes next.
 */
import { expect, test } from 'vitest'
import type { Locator, Page } from 'playwright-core'
import { login, tabs, top, useApp } from './app'
import { swipe } from './finger'

const app = useApp()
const orders = '/views/pmproject/PmSubOrder/index'
const form = '/views/pmproject/PmSubOrder/form?operateType=add'
const bar = (page: Page) => page.getByRole('navigation')
/**
 * Looks in the topmost page only, so that the heading of a page still lying beneath it in the
 * history does not satisfy a wait.
 */
const title = (page: Page) => top(page).locator('h1')

test('a wrong password shows the sentence of the server and keeps the form', async () => {
  const page = await app.phone()
  await login(page, 'admin', 'wrong')
  await page.getByText('用户名或密码错误').waitFor()
  expect(await page.getByPlaceholder('请输入用户名').inputValue()).toBe('admin')
})

test('the session lasts for the tab of the browser, with "自动登录" beyond it; the password is never readable', async () => {
  // As bookmarks have it
  const home = `${app.backend.url}/#/`
  const page = await app.phone(home)
  await page.getByText('自动登录').click()
  await page.getByText('记住我').click()
  await login(page, 'admin')
  await bar(page).waitFor()
  // Without this wait the check below could read the storage before the password was kept, and
  // would pass having seen nothing.
  await page.waitForFunction(() => localStorage.getItem('secret:password'))
  // Both stores become one JSON string, so a value kept as plain admin would show up in it as
  // "admin" with its quotes, under whatever key it stands.
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))).not.toMatch(
    /"admin"|Bearer/,
  )
  // A new page of the same context shares localStorage but starts with an empty sessionStorage.
  // The navigation showing there without a login means the session was kept beyond the tab.
  const later = await page.context().newPage()
  await later.goto(home)
  await bar(later).waitFor()

  // The counterpart without the ticked option: a reload in the same tab keeps the session, while a
  // second tab of the same context is asked to log in.
  const short = await app.signedIn('zhoumin')
  await short.reload()
  await bar(short).waitFor()
  const other = await short.context().newPage()
  await other.goto(app.backend.url)
  await other.getByPlaceholder('请输入用户名').waitFor()
})

test('back, forward, reload and a copied address do what one expects', async () => {
  const page = await app.signedIn()
  await bar(page).getByText(tabs.work).click()
  await app.open(page, orders)
  await title(page).getByText('分包指令单').waitFor()
  await page.getByRole('button', { name: '新增' }).click()
  await page.getByText('请选择项目名称').waitFor()

  await page.reload()
  await page.getByText('请选择项目名称').waitFor()
  await page.goBack()
  await page.getByPlaceholder('请输入搜索内容').last().waitFor()
  await page.goForward()
  await page.getByText('请选择项目名称').waitFor()
  // The history now holds the work tab, the list and the form. If the button of the page added an
  // entry instead of stepping back, the `goBack` after it would land on the form and not on the
  // work tab.
  await page.getByRole('button', { name: '返回' }).last().click()
  await page.goBack()
  await title(page).getByText(tabs.work).waitFor()

  // The new tab has no session of its own, so the address leads through the login to the list. Its
  // history never held a main page, yet going back must still arrive at one with the navigation.
  const copy = await page.context().newPage()
  await copy.goto(`${app.backend.url}/#${orders}`)
  await login(copy, 'admin')
  await title(copy).getByText('分包指令单').waitFor()
  await copy.goBack()
  await bar(copy).waitFor()
})

test('a search from further down a list shows what it finds from the top', async () => {
  const page = await app.signedIn()
  await app.open(page, orders)
  await top(page).locator('.card').first().waitFor()
  const ground = top(page).locator('.ground')
  await ground.evaluate((list) => list.scrollTo(0, list.scrollHeight))
  // Makes sure the list has really moved. On a list too short to scroll, the later wait for 0
  // would pass without proving anything.
  await expect.poll(() => ground.evaluate((list) => list.scrollTop)).toBeGreaterThan(0)
  await top(page).getByRole('textbox').fill('滨江')
  await expect.poll(() => ground.evaluate((list) => list.scrollTop)).toBe(0)
  await top(page).getByText('没有更多了').waitFor()
})

// The first value only completes the title of the test through `%s`, the second decides whether
// the page is reloaded before the login.
test.each([
  ['', false],
  [', though the phone has ended the app meanwhile', true],
])('when the login has expired one login page opens, and what was typed is still there after it%s', async (_, ends) => {
  const page = await app.signedIn('zhoumin')
  await app.open(page, form)
  await page.getByPlaceholder('请输入签发人').fill('王工')
  // Twenty refusals are enough for several requests to fail, and the two taps that follow can each
  // start some. However many are refused, a single login page may be there.
  app.backend.fault({ match: 'GET /*', times: 20, status: 401, msg: '登录已过期' })
  await page.getByText('请选择分包单位').click()
  await page.getByText('请选择项目名称').click()
  await page.getByPlaceholder('请输入用户名').waitFor()
  expect(await page.locator('.login').count()).toBe(1)
  // Must come before the login: refusals left over from the twenty would otherwise hit the
  // requests made after it.
  app.backend.clearFaults()
  // A reload drops everything held in memory, so in this case the typed text can only come back
  // from what the browser has stored.
  if (ends) await page.reload()
  await login(page, 'zhoumin')
  // The form is read once the login page has left the document, not while it still lies over it.
  await page.getByPlaceholder('请输入用户名').waitFor({ state: 'detached' })
  expect(await page.getByPlaceholder('请输入签发人').inputValue()).toBe('王工')
})

test('the next user cannot go forward to the pages of the last one', async () => {
  const page = await app.signedIn()
  await app.open(page, orders)
  await title(page).getByText('分包指令单').waitFor()
  await app.open(page, '/pages/me/MePage')
  await page.getByText('退出登录').last().click()
  await page.getByRole('button', { name: '确定' }).click()
  await login(page, 'zhoumin')
  await bar(page).waitFor()
  // With nothing ahead in the history this does nothing. Had the entries of the first user
  // survived, it would open one of their pages, which the two checks below would notice.
  await page.goForward()
  await expect.poll(() => page.evaluate(() => location.hash)).toContain('ConversationListView')
  expect(await page.getByText('分包指令单').count()).toBe(0)
})

/** Older browsers never ask again for a file that has failed: there the app offers to be opened anew. */
async function opened(page: Page, name: string): Promise<void> {
  const reopen = page.getByRole('button', { name: '重新打开' })
  // `or` can match both the heading and the button, and a strict locator fails on two matches,
  // hence `first()`.
  await title(page).getByText(name).or(reopen).first().waitFor()
  // `isVisible` answers at once without waiting, which is enough because the line above has waited
  // for one of the two.
  if (await reopen.isVisible()) await reopen.click()
  await title(page).getByText(name).waitFor()
}

test('a page that could not be fetched offers another try', async () => {
  const page = await app.signedIn()
  // Set only after signing in, since the app needs its own scripts to get that far. From here on
  // each script that a page asks for fails.
  await page.route('**/assets/*.js', (route) => route.abort())
  await app.open(page, '/pages/home/index')
  await page.getByText('页面没有打开').waitFor()
  await page.unroute('**/assets/*.js')
  await page.getByRole('button', { name: '重试' }).click()
  await opened(page, '通知')
})

test('a tab that could not be fetched is asked for again when it is shown again', async () => {
  const page = await app.signedIn()
  await page.route('**/assets/*.js', (route) => route.abort())
  await bar(page).getByText(tabs.meeting).click()
  await page.getByText('页面没有打开').waitFor()
  await page.unroute('**/assets/*.js')
  // No retry button is pressed here. Leaving the tab and coming back to it is what has to start
  // the new request.
  await bar(page).getByText(tabs.work).click()
  await bar(page).getByText(tabs.meeting).click()
  await opened(page, '会议')
})

test('a phone hears of a newer release at each start, once somebody is signed in', async () => {
  const page = await app.phone()
  // An init script runs only in documents loaded after it was added, so the reload below is what
  // makes the page see version 0.9.12 and the phone's user agent.
  await page.addInitScript(() => {
    Object.assign(window, { korvaneHost: { version: '0.9.12' } })
    Object.defineProperty(navigator, 'userAgent', { value: 'Android 14; Mobile' })
  })
  await page.reload()
  await login(page, 'admin')
  const news = page.getByRole('alertdialog', { name: '版本更新1.0.0' })
  // The release has no package address, so upgrading only shows a message. The dialog stays open,
  // which lets the next step decline it.
  await news.getByRole('button', { name: '立即升级' }).click()
  await page.getByText('安装包地址为空').waitFor()
  await news.getByRole('button', { name: '暂不升级' }).click()
  await news.waitFor({ state: 'hidden' })
  // The session survives the reload, so no login is needed, and having declined before must not
  // silence the dialog at the next start.
  await page.reload()
  await news.waitFor()
})

test('going back asks before what was typed is lost, and going back once more means no', async () => {
  const page = await app.signedIn('zhoumin')
  await app.open(page, orders)
  await page.getByRole('button', { name: '新增' }).click()
  await page.getByPlaceholder('请输入签发人').fill('王工')
  const question = page.getByText('当前编辑的单据未保存')
  await page.goBack()
  await question.waitFor()
  // The second step back answers the open question with no: it closes, the form stays and the text
  // is kept. The third one further down has to ask anew.
  await page.goBack()
  await question.waitFor({ state: 'hidden' })
  expect(await page.getByPlaceholder('请输入签发人').inputValue()).toBe('王工')
  await page.goBack()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByPlaceholder('请输入签发人').waitFor({ state: 'detached' })
  await title(page).getByText('分包指令单').waitFor()
})

/**
 * Taps the same spot twice and runs `brought` in between, so that the second tap meets whatever
 * the first one has put there. The button is found and measured once, before anything changes.
 */
async function tapTwice(page: Page, name: string, brought: () => Promise<unknown>): Promise<void> {
  // On a busy machine the second tap takes its time
  await page.addStyleTag({ content: '.spent { animation-duration: 60s !important }' })
  const button = top(page).getByRole('button', { name }).first()
  await button.evaluate((one) => one.scrollIntoView({ block: 'center' }))
  const { x, y, width, height } = (await button.boundingBox())!
  // The middle of the button as fixed coordinates: with x 10 and width 80 both taps land at 50,
  // even if the button has moved or is covered by then.
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
  await tap()
  await brought()
  await tap()
}

test('the second of two quick taps neither confirms nor chooses what the first one has brought', async () => {
  const page = await app.signedIn('liguodong')
  await app.open(page, '/views/admin/basetaskinfo/index')
  await tapTwice(page, '新增', () => top(page).getByText('派发任务').waitFor())
  const people = page.getByRole('dialog')
  await tapTwice(page, '执行人', () => people.getByText('欧阳思远').waitFor())
  await people.getByText('陈志远').tap()
  await top(page).getByText('陈志远').waitFor()
  // The message for empty fields would show if the second tap had reached a button that submits
  // the form.
  expect(await top(page).getByText('不能为空').count()).toBe(0)
})

test('where a tap has brought a page, a swipe scrolls it at once, and who goes back twice goes back two pages', async () => {
  const page = await app.signedIn()
  await app.open(page, orders)
  await top(page).locator('.card').first().waitFor()
  await page.addStyleTag({ content: '.spent { animation-duration: 60s !important }' })
  const card = (await top(page).locator('.card').nth(2).boundingBox())!
  const from = { x: card.x + 100, y: card.y + 40 }
  await page.touchscreen.tap(from.x, from.y)
  await title(page).getByText('分包指令单').waitFor()
  await top(page).getByRole('heading', { name: '基本信息' }).waitFor()
  // Starts at the very point that was just tapped. The finger moves 200 pixels up, so the content
  // has to scroll down, and more than 50 pixels are asked for.
  await swipe(page, { from, y: -200 })
  await expect
    .poll(() =>
      top(page)
        .locator('.ground')
        .evaluate((ground) => ground.scrollTop),
    )
    .toBeGreaterThan(50)

  // No wait between the two taps: the first leaves the opened document, the second the list, and
  // the main page with its navigation remains.
  for (let taps = 0; taps < 2; taps += 1) await page.touchscreen.tap(24, 24)
  await bar(page).getByText(tabs.work).waitFor()
})

test('what comes late does not take the tap of an impatient finger', async () => {
  const page = await app.signedIn('liguodong')
  // Ends the running `.spent` animations once the page is open and then waits for the delayed
  // content. The second tap therefore comes after that time is over, but just as the content
  // appears.
  async function late(opened: Locator, brought: Locator): Promise<void> {
    await opened.waitFor()
    // Whoever keeps tapping does so for longer than it takes to open
    await page.locator('.spent').evaluate((spent) => spent.getAnimations().forEach((one) => one.finish()))
    await brought.waitFor()
  }
  // One second of delay lets the page or dialog open first and its content follow, which is the
  // order `late` depends on.
  app.backend.fault({ match: 'GET /act/*', delay: 1000 })
  app.backend.fault({ match: 'GET /admin/org/*', delay: 1000 })
  await bar(page).getByText(tabs.todo).click()
  await top(page).locator('.card').first().click()
  const submit = top(page).getByRole('button', { name: '提交' })
  await tapTwice(page, '流转', () => late(title(page).getByText('流转'), submit))
  // The choice can only be made if the second tap has not already submitted the form and left it.
  await top(page).getByRole('radio', { name: '不同意' }).tap()
  await top(page).getByRole('radio', { name: '不同意', checked: true }).waitFor()

  await app.open(page, '/views/admin/basetaskinfo/formAdd?operateType=add')
  const people = page.getByRole('dialog')
  await tapTwice(page, '执行人', () => late(people, people.getByText('欧阳思远')))
  await people.getByText('陈志远').tap()
  await top(page).getByText('陈志远').waitFor()
})

test('two quick taps remove one line', async () => {
  const page = await app.signedIn('zhoumin')
  const data = { billStateId: '0', details: ['甲', '乙', '丙'].map((name) => ({ name })) }
  app.backend.fault({ match: 'GET /pmsafe/SeEquipmentEnableRequest/mobilization/5', code: 0, data })
  await app.open(page, '/views/safetyment/seEquipmentEnableRequest/form?operateType=add&deviceMobilizationId=5')
  const names = top(page).getByLabel('姓名')
  // The third field disappearing shows that the first line is gone. A second removal would leave 丙
  // alone, whereas 乙 and 丙 are expected.
  await tapTwice(page, '删除', () => names.nth(2).waitFor({ state: 'detached' }))
  expect([await names.first().inputValue(), await names.count()]).toEqual(['乙', 2])
})
