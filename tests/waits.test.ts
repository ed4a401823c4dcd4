/*
 * Goes back from a changed claim form at awkward moments: while it is being saved, twice at once,
 * and while a lookup that comes before the save is still underway. Each run starts from a draft
 * with one letter typed into it. Delays set on the backend hold a request open long enough for the
 * steps back to fall into it.
 */
import { expect, test } from 'vitest'
import type { Page } from 'playwright-core'
import { tabs, top, useApp } from './app'

const app = useApp()
const claims = '/views/pm/ba/PmBaJobcontractClaim/index'
const LOST = '返回后会丢失'

/** A draft of the user, with one letter typed into it. */
async function changedDraft(): Promise<Page> {
  const page = await app.signedIn()
  await page.getByRole('navigation').getByText(tabs.work).click()
  await app.open(page, claims)
  await top(page).locator('.card', { hasText: '编辑中' }).first().click()
  const field = top(page).getByRole('textbox', { name: '索赔原因' })
  await field.pressSequentially('工')
  return page
}
const title = (page: Page) => top(page).locator('h1').innerText()

test('nobody leaves a form while it is being stored, and no question is left behind', async () => {
  const page = await changedDraft()
  const form = await title(page)
  // Holds the save for 1.5 seconds, so that both steps back, some 300 ms apart, come before its
  // answer.
  app.backend.fault({ match: 'PUT /pmba/PmBaJobcontractClaim', delay: 1500 })
  await top(page).getByRole('button', { name: '保存' }).click()
  await page.getByText('正在保存...').waitFor()
  await page.goBack()
  await page.waitForTimeout(300)
  await page.goBack()
  expect([await title(page), await page.getByText(LOST).count()]).toEqual([form, 0])
  // Nobody goes back here: once the save is answered, the form has to give way to the list by
  // itself.
  await top(page).getByPlaceholder('请输入搜索内容').waitFor()
  expect(await page.getByRole('alertdialog').count()).toBe(0)
})

test('whoever presses back twice in one go still finds his way back', async () => {
  const page = await changedDraft()
  const address = page.url()
  // Both calls run in one script, so the app cannot react between them, as it could between two
  // goBack calls.
  await page.evaluate(() => (history.back(), history.back()))
  // The browser has left by two pages, and comes back
  await page.waitForTimeout(500)
  expect(page.url()).toBe(address)
  // Presses back until the question shows, which may be no times at all if it is already there.
  while (!(await page.getByText(LOST).count())) await page.goBack()
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await top(page).getByPlaceholder('请输入搜索内容').waitFor()
  await page.goBack()
  await page.getByRole('navigation').getByText(tabs.work).waitFor()
})

test.each([
  ['ends with the page', '确定'],
  ['goes on with who stays', '取消'],
])('what a form waits for before it is stored %s', async (_, says) => {
  const page = await changedDraft()
  let stored = 0
  page.on('request', (request) => (stored += request.method() === 'PUT' ? 1 : 0))
  // Shorter than the 2000 ms wait below, so the answer arrives while the question is still open.
  app.backend.fault({ match: 'GET /pmproject/PmProjectInfo/*', delay: 1500 })
  await top(page).getByRole('button', { name: '流转' }).click()
  await page.getByText('正在加载...').waitFor()
  await page.goBack()
  await page.getByText(LOST).waitFor()
  // The answer comes while he thinks about it
  await page.waitForTimeout(2000)
  expect(stored).toBe(0)
  await page.getByRole('alertdialog').getByRole('button', { name: says }).click()
  // Whoever stays gets the confirmation that the lookup was holding up, and this run ends here.
  if (says === '取消') return page.getByText('审批流程一旦发起不可取消').waitFor()
  await top(page).getByPlaceholder('请输入搜索内容').waitFor()
  // Leaves time for a late PUT or a second question to show itself.
  await page.waitForTimeout(500)
  expect([stored, await page.getByRole('alertdialog').count()]).toEqual([0, 0])
})
