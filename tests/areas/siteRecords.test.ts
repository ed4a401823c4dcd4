/*
 * Assigns a rectification notice to a person in the browser, checks the body of the PUT request,
 * and follows the notice back to its list, where the tab 待整改 must be selected.
 */
import { expect, test } from 'vitest'
import { top, useApp } from '../app'

const app = useApp()

test('a rectification notice is handed out, and its list comes back', { timeout: 120_000 }, async () => {
  const page = await app.signedIn('liguodong')
  await app.open(page, '/views/pmproject/PmRectificationNotice/index')
  await top(page).locator('.card').first().click()
  await top(page).getByRole('button', { name: '任务分配' }).click()

  await top(page).getByText('请选择整改责任人').click()
  await page.getByRole('dialog').getByText('夏雨晴').click()
  // The wait begins before the click on 保存, or a quick request could be missed.
  const saved = page.waitForRequest((request) => request.method() === 'PUT')
  await top(page).getByRole('button', { name: '保存' }).click()
  expect((await saved).postDataJSON()).toMatchObject({
    rectificationPerson: '夏雨晴',
    distributeDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    completeDate: null,
    rectificationState: '2',
  })

  await top(page).getByRole('tab', { name: '待整改', selected: true }).waitFor()
  await top(page).locator('.card').first().click()
  await top(page).getByText('夏雨晴').waitFor()
})
