/*
 * Tests what becomes of a user's work when a login expires, an answer gets lost or the app's code
 * does not arrive. `newOrder` leaves an unsaved order with an amount typed in, which has to
 * outlast the failure. Failures come from `app.backend.fault` on the server's side or from
 * `page.route` in the browser, and have to be in place before the tap that runs into them.
 * `release` and `reopen` belong together: one swaps the entry page, the other lifts the swap
 * before the restart.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { login, tabs, top, useApp } from './app'

const app = useApp()
const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })

async function newOrder(amount: string): Promise<Page> {
  const page = await app.signedIn('zhoumin')
  await app.open(page, '/views/pmproject/PmSubOrder/index')
  await button(page, '新增').click()
  await page.getByLabel('预估金额').fill(amount)
  return page
}

test('a file whose upload met an expired login is still there after the new one, and is saved', async () => {
  const page = await newOrder('100')
  await top(page).getByRole('tab', { name: '附件信息' }).click()
  // One upload is refused, so the retry after the login can succeed.
  app.backend.fault({ match: 'POST /admin/sys-file/upload', times: 1, status: 401 })
  // Not awaited yet: the wait has to begin before the tap that opens the chooser.
  const chooser = page.waitForEvent('filechooser')
  await button(page, '上传').click()
  await (await chooser).setFiles({ name: '现场签证.txt', mimeType: 'text/plain', buffer: Buffer.from('签证') })
  await login(page, 'zhoumin')

  const uploaded = page.waitForResponse('**/sys-file/upload')
  // No file is chosen again, so the app must have held on to the first choice during the login.
  await top(page).getByRole('button', { name: '重试' }).click()
  const { id } = (await (await uploaded).json()).data
  await top(page).getByRole('tab', { name: '基本信息' }).click()
  const saved = page.waitForRequest('**/PmSubOrder')
  await button(page, '保存').click()
  // The saved order has to carry the id from the second upload's answer.
  expect((await saved).postDataJSON().attachment).toBe(id)
})

test('a save without an answer is told as one of unknown outcome, and a try after a restart stores nothing new', async () => {
  const page = await newOrder('4321')
  app.backend.fault({ match: 'POST /pmproject/PmSubOrder', acts: true, drop: true })
  app.backend.fault({ match: 'GET /pmproject/PmSubOrder/page', page: true })
  await button(page, '保存').click()
  await top(page).getByRole('alert').getByText('不确定是否已经生效').waitFor()
  await button(page, '重试').click()
  await button(page, '重试').waitFor()
  app.backend.clearFaults()
  await page.reload()
  await page.getByText('已恢复尚未保存的内容').waitFor()
  const listed = page.waitForResponse('**/PmSubOrder/page?*smartNames*')
  await button(page, '保存').click()
  const { records } = (await (await listed).json()).data
  // The order was sent by 保存, by 重试 and by 保存 after the reload, yet one row may hold the amount.
  // `Number` lets "4321.00" count like 4321.
  expect(records.filter((row: object) => Object.values(row).some((value) => Number(value) === 4321))).toHaveLength(1)
})

/** From now on the app's host names another entry script. */
async function release(page: Page): Promise<void> {
  // `$1` puts the tag back up to the quote, so src="/assets/index.js" becomes src="/assets/new.js"
  // and the rest stays.
  const renewed = (await (await fetch(app.backend.url)).text())
    .replace(/<title>.*<\/title>/, '<title>建工办公</title>')
    .replace(/(type="module"[^>]* src=")[^"]+/, '$1/assets/new.js')
  await page.route(`${app.backend.url}/`, (route) => route.fulfill({ body: renewed }))
}
async function reopen(page: Page): Promise<void> {
  await page.getByText('应用已经更新').waitFor()
  // The restart must meet the real host again. With the routes still on, it would get the made-up
  // script path once more.
  await page.unrouteAll()
  await page.getByRole('button', { name: '重新打开' }).click()
}

test('code that does not arrive is told of, and after a new release a restart keeps what was typed', async () => {
  const page = await newOrder('765')
  await page.route('**/assets/Select*.js', (route) => route.abort())
  const looked = page.waitForResponse(`${app.backend.url}/`)
  await top(page).getByRole('button', { name: '项目名称' }).click()
  await page.getByText('这个功能没有加载出来').waitFor()
  // The app's look at its host has to be over before `release`, or this first failure could
  // already be taken for an update.
  await looked

  await release(page)
  await top(page).getByRole('button', { name: '项目名称' }).click()
  await reopen(page)
  await page.getByText('已恢复尚未保存的内容').waitFor()
  // The start alone is compared, which leaves room for decimals such as "765.00".
  expect(await page.getByLabel('预估金额').inputValue()).toMatch(/^765/)
})

test('a tab whose code a new release has replaced opens with the app', async () => {
  const page = await app.signedIn()
  await release(page)
  await page.route('**/assets/*.js', (route) => route.fulfill({ status: 404 }))
  await page.getByRole('navigation').getByText(tabs.meeting).click()
  await reopen(page)
  await top(page).getByRole('heading', { name: '会议', exact: true }).waitFor()
})

test('a preview cannot reach what the app keeps, and shows only what lies on the file host', async () => {
  const page = await app.signedIn()
  const preview = (url: string) =>
    app.open(page, `/components/uni-file-picker/newPreviewPage?row=${encodeURIComponent(JSON.stringify({ url }))}`)
  // The script tries the storage of the window around it and writes the outcome into the
  // paragraph, where the test can read it.
  const body = `<p></p><script>
    try { document.querySelector('p').textContent = 'read ' + parent.localStorage.length }
    catch { document.querySelector('p').textContent = 'refused' }
  </script>`
  await page.route('**/onlinePreview?*', (route) => route.fulfill({ contentType: 'text/html', body }))
  await preview('/preview/files/1/1.txt')
  await expect.poll(() => page.frameLocator('iframe').locator('p').textContent(), { timeout: 30_000 }).toBe('refused')

  for (const url of ['https://other.example/a.txt', '//other.example/a.txt', '@other.example/a.txt']) {
    await button(page, '返回').click()
    // The message of the round before must be gone, or the wait below would be content with the
    // old one.
    await expect.poll(() => page.getByText('没有找到这个文件').count(), { timeout: 30_000 }).toBe(0)
    await preview(url)
    await top(page).getByText('没有找到这个文件').waitFor()
  }
})
