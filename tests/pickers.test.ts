/*
 * Checks the pickers for people, organisations and roles as they stand in a form field of the
 * gallery page. The tests mostly choose, confirm, reopen and choose again, then read the joined
 * names in the field to see that nothing was lost. Most of them set faults on the backend to
 * control which answer arrives, when, and with what content. Faults meant for the first list have
 * to be set before the picker is opened.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './app'

const app = useApp()

async function openPicker(name: string): Promise<Page> {
  const page = await app.signedIn()
  await app.open(page, '/components/gallery/index')
  await page.getByText('选择', { exact: true }).click()
  await page.locator('.field', { hasText: name }).getByRole('button').click()
  return page
}
/**
 * The name can occur in more than one row, so the first match is taken.
 */
const person = (page: Page, name: string) => page.getByRole('checkbox', { name }).first()

test('what was ticked outlives a search, and a late answer of an older search is dropped', async () => {
  const page = await openPicker('多个用户')
  await person(page, '陈志远').click()

  const search = page.getByPlaceholder('请输入搜索内容')
  const words = (text: string) => `keyword=${encodeURIComponent(text)}`
  // Only the first search is held back, by 1.5 seconds and once, so its answer comes after that of
  // the second search.
  app.backend.fault({ match: `GET /admin/org/getOrgList?*${words('周敏')}*`, times: 1, delay: 1500 })
  const late = page.waitForResponse((answer) => answer.url().includes(words('周敏')))
  // Waits until the first search has really gone out. If the second text were typed too early, the
  // first request might never be sent and no late answer would exist.
  await Promise.all([page.waitForRequest((request) => request.url().includes(words('周敏'))), search.fill('周敏')])
  await search.fill('王雪梅')
  await person(page, '王雪梅').click()
  // The rows are checked only after the late answer has arrived in full. Checked earlier, they
  // would be right even if that answer replaced them afterwards.
  await (await late).finished()
  expect(await page.getByRole('checkbox').allInnerTexts()).toEqual([expect.stringContaining('王雪梅')])

  await page.getByRole('button', { name: '确定' }).click()
  await page.getByText('陈志远、王雪梅').waitFor()
})

test('whoever was chosen stays so, though ids come as numbers', async () => {
  // `place + 1` gives the ids 1 and 2 as numbers, not as strings.
  const people = ['陈志远', '周敏'].map((name, place) => ({ orgId: place + 1, userId: place + 1, name, orgType: 4 }))
  app.backend.fault({ match: 'GET /admin/org/getOrgList', code: 0, data: people })
  const page = await openPicker('多个用户')
  await person(page, '周敏').click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.locator('.field', { hasText: '多个用户' }).getByRole('button').click()
  await person(page, '陈志远').click()
  await page.getByRole('button', { name: '确定' }).click()
  // The names stand in the order of choosing, not of the list: the one from the first visit comes
  // first.
  await page.getByText('周敏、陈志远').waitFor()
})

test('the back key closes the picker and stays on the page', async () => {
  const page = await openPicker('一个组织')
  await page.getByRole('dialog').waitFor()
  await page.goBack()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  // The browser has gone back, and the app brings its address forward again
  await expect.poll(() => page.url()).toContain('/components/gallery/index')
})

test('a list that got no answer can be asked for again', async () => {
  // Fails once with 502, so the retry gets the regular answer.
  app.backend.fault({ match: 'GET /admin/role/getRoleListByCurrUserId', times: 1, status: 502 })
  const page = await openPicker('角色')
  await page.getByRole('button', { name: '重试' }).click()
  await page.getByRole('checkbox', { name: '系统管理员' }).waitFor()
})

test('whoever was chosen stays so when a search does not wait for the first list', async () => {
  const page = await openPicker('多个用户')
  const confirm = page.getByRole('button', { name: '确定' })
  await person(page, '陈志远').click()
  await confirm.click()

  // With no `times` the delay holds for later requests too. The search is typed while the first
  // list, which would show the person already chosen, is still on its way.
  app.backend.fault({ match: 'GET /admin/org/getOrgList', delay: 1000 })
  await page.locator('.field', { hasText: '多个用户' }).getByRole('button').click()
  await page.getByPlaceholder('请输入搜索内容').fill('王雪梅')
  await person(page, '王雪梅').click()
  await confirm.click()
  // On a slow machine the first list may come before the search
  await page.getByText(/^(王雪梅、陈志远|陈志远、王雪梅)$/).waitFor()
})

test('whoever was chosen in another company stays so', async () => {
  const companies = [
    { id: '1', name: '总公司', person: '陈志远' },
    { id: '2', name: '分公司', person: '周敏' },
  ]
  app.backend.fault({ match: 'GET /admin/org/getTreeOrgList', code: 0, data: companies })
  for (const { id, person } of companies) {
    const data = [{ orgId: id, userId: id, name: person, orgType: 4 }]
    // The `&` after the id ends the value, so the pattern for 1 does not also match an id such as
    // 10.
    app.backend.fault({ match: `GET /admin/org/getOrgList?*parentId=${id}&*`, code: 0, data })
  }
  const page = await openPicker('多个用户')
  const picker = page.getByRole('dialog')
  await picker.getByText('分公司').click()
  await person(page, '周敏').click()
  await picker.getByRole('button', { name: '确定' }).click()

  await page.locator('.field', { hasText: '多个用户' }).getByRole('button').click()
  await person(page, '陈志远').waitFor()
  // The list shows the first company again, where this person does not occur, so the name can only
  // come from the kept choice.
  await picker.getByText('周敏').waitFor()
  await person(page, '陈志远').click()
  await picker.getByRole('button', { name: '确定' }).click()
  await page.getByText('周敏、陈志远').waitFor()
})
