/*
 * Drives the workbench in a browser: its tabs and folders, the menu search, the favourites,
 * embedded web pages, the badge for waiting work and the More menu. Each test signs in anew
 * through workbench() and then acts by the names a user sees. Failures and delays come from the
 * backend's faults or from intercepted requests, and these are set just before the step that
 * should meet them.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { tabs, top, useApp } from './app'

const app = useApp()

async function workbench(): Promise<Page> {
  const page = await app.signedIn()
  await page.getByRole('navigation').getByText(tabs.work).click()
  // Later steps, such as the swipe, count on starting from this tab.
  await page.getByRole('tab', { name: '项目管理', selected: true }).waitFor()
  return page
}
/**
 * Without exact, a name also matches inside longer ones: 请假申请 would find 添加请假申请 and 移除请假申请 too,
 * and a click fails on several matches.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const search = (page: Page, text: string) => page.getByRole('textbox').fill(text)
const address = (page: Page) => page.evaluate(() => location.hash)

async function chooseDirectory(page: Page, name: string): Promise<void> {
  await button(page, '全部目录').click()
  await button(page, name).click()
  // The directory must be gone before the tab is checked, or it could still cover what the test
  // taps next.
  await page.getByText('应用分类').waitFor({ state: 'hidden' })
  await page.getByRole('tab', { name, selected: true }).waitFor()
}

async function swipeLeft(page: Page): Promise<void> {
  // Playwright has no swipe of its own, so the raw touches go through the DevTools protocol.
  const devtools = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y: 560 }] })
  await touch('touchStart', 340)
  // Ten moves of 30 pixels, from 310 down to 40, make a drag rather than a jump; the touch then
  // ends with an empty list of points.
  for (let x = 310; x >= 40; x -= 30) await touch('touchMove', x)
  await touch('touchEnd')
}

it('follows the tabs with its pages and the pages with its tabs, down into a folder', async () => {
  const page = await workbench()
  await swipeLeft(page)
  await page.getByRole('tab', { name: '合同管理', selected: true }).waitFor()

  await chooseDirectory(page, '质量安全')
  await button(page, '检查整改').click()
  // This step back closes the folder and leaves the workbench in place, so the same folder can be
  // opened again.
  await page.goBack()
  await button(page, '企业检查').waitFor({ state: 'hidden' })
  await button(page, '检查整改').click()
  await button(page, '企业检查').click()
  await expect.poll(() => address(page)).toBe('#/views/pmproject/PmEnterpriseInspection/index')

  await page.goBack()
  await page.getByRole('tab', { name: '质量安全', selected: true }).waitFor()
})

it('finds a menu while one types, and says so when no answer comes', async () => {
  const page = await workbench()
  // Fails a single request, so the retry gets the real answer.
  app.backend.fault({ match: 'GET /admin/menu/queryMenuList', times: 1, status: 500 })
  await search(page, '用印')
  await button(page, '重试').click()
  await button(page, '用印台账').waitFor()
  // The name that the tile shows is not the one that the server knows
  await search(page, '一审台')
  await button(page, '用印台账').waitFor({ state: 'detached' })
  await button(page, '一审台账').waitFor()
  await search(page, '用印')
  await button(page, '用印申请').click()
  await expect.poll(() => address(page)).toBe('#/views/oa/OaSealUseApply/index')

  await page.goBack()
  await search(page, '')
  // The field is already empty here, yet the button to clear it must still be there and bring back
  // the favourites.
  await button(page, '清除').click()
  await button(page, '添加常用').waitFor()
})

it('takes the keys of the next search while the favourites come back from the last one', async () => {
  const page = await workbench()
  await search(page, '用印')
  await button(page, '用印台账').waitFor()
  // Typing two letters 50 ms apart is over long before these 1.5 seconds, so both fall into the
  // loading.
  app.backend.fault({ match: 'GET /admin/SysMenuCollect/getList', delay: 1500 })
  await button(page, '清除').click()
  await page.getByText('正在加载...').waitFor()
  // These keys go to whatever has the focus, whereas fill would focus the field itself and hide a
  // lost focus.
  await page.keyboard.type('请假', { delay: 50 })
  await button(page, '请假申请').waitFor()
  expect(await page.getByRole('textbox').inputValue()).toBe('请假')
})

it('keeps what was added to the favourites and drops what was removed', async () => {
  const page = await workbench()
  await button(page, '添加常用').click()
  // Cuts off the first removal only. The favourite must stay on show after it, since the same
  // button is pressed again.
  await page.route('**/SysMenuCollect/remove*', (call) => call.abort(), { times: 1 })
  await button(page, '移除出差申请').click()
  await page.getByText('没有连上服务器').waitFor()
  await button(page, '移除出差申请').click()
  await search(page, '请假')
  await button(page, '添加请假申请').click()
  await button(page, '移除请假申请').waitFor()
  await button(page, '返回').click()

  const names = () => top(page).locator('.content > .grid').innerText()
  // 出差申请 is gone and 请假申请 stands last, just before the tile that adds more.
  const kept = ['材料入库登记', '分包结算', '施工日志', '安全检查', '开工报告', '请假申请', '添加常用']
  await expect.poll(async () => (await names()).split(/\s+/)).toEqual(kept)
  // The same list after a reload shows that the changes do not live in the page's memory alone.
  await page.reload()
  await expect.poll(async () => (await names()).split(/\s+/)).toEqual(kept)
})

it('tells a web page who the user is only when one of his menus leads there', async () => {
  const page = await workbench()
  await chooseDirectory(page, '数据看板')
  await button(page, '外部系统').click()
  await button(page, '智慧工地').click()
  await page.frameLocator('iframe').getByText('您好').waitFor()

  await button(page, '返回').click()
  // The address has a query of its own, so it is encoded below to keep its ? and = inside src.
  const site = `${app.backend.url}/api/site/board?a=1`
  await app.open(page, `/views/myiframe/main?name=x&src=${encodeURIComponent(site)}`)
  // The frame must get the address exactly as given, with nothing about the user added.
  expect(await page.locator('iframe').getAttribute('src')).toBe(site)
  // Nor does it stand under a name that somebody has written into the link
  await top(page)
    .getByRole('heading', { name: new URL(site).host })
    .waitFor()
})

it('counts the waiting work after a reload, and shows what came while the app was away', async () => {
  const page = await workbench()
  const badge = page.getByRole('navigation').getByRole('button', { name: tabs.todo }).locator('.count')
  const before = Number(await badge.innerText())
  await page.reload()
  await expect.poll(() => badge.innerText()).toBe(String(before))

  await page.getByRole('navigation').getByText(tabs.todo).click()
  await page.getByRole('tab', { name: '待办任务' }).click()
  await top(page).locator('.card').first().waitFor()
  // Set after the list has loaded, so the extra task can come only with a later request. It goes
  // on top of the real answer as a copy with its own id, and the total grows with it: a badge of 7
  // must become 8.
  await page.route('**/needTaskPage?*', async (route) => {
    const json = await (await route.fetch()).json()
    json.data.records.unshift({ ...json.data.records[0], id: '1', taskName: '复测五层标高' })
    json.data.total++
    await route.fulfill({ json })
  })
  // Stands in for the user's return to the app; the page itself was never hidden.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await top(page).getByText('复测五层标高').waitFor()
  await expect.poll(() => badge.innerText()).toBe(String(before + 1))
})

it('leads from the More menu to the notices, and brings the tab bar back however it is left', async () => {
  const page = await workbench()
  const bar = page.getByRole('navigation')
  await button(page, '更多').click()
  // The first way out is the close button; the second, below, leads through the notices and back.
  await button(page, '关闭').click()
  await bar.waitFor()
  await button(page, '更多').click()
  await bar.waitFor({ state: 'hidden' })
  await button(page, '通知').click()

  await page.getByText('滨江三院迁建工程主体结构提前封顶').waitFor()
  await page.getByRole('tab', { name: '红头文件' }).click()
  await page.getByText('关于李国栋等同志职务任免的通知').waitFor()
  await search(page, '冬季')
  await page.getByText('关于李国栋等同志职务任免的通知').waitFor({ state: 'detached' })
  await page.getByText('关于开展冬季施工安全专项检查的通知').waitFor()
  await button(page, '返回').click()
  await bar.waitFor()
})
