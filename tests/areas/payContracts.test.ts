/*
 * Opens one contract adjustment with altered figures and a failing signature service, and checks
 * that the digits and the attachments still appear.
 */
import { expect, test } from 'vitest'
import { top, useApp } from '../app'

const app = useApp()

test('a contract shows its exact figures, also while the electronic signature cannot be asked', async () => {
  const page = await app.signedIn()
  // The real answer is fetched and only partly replaced: the first detail alone is kept, with a
  // quantity and a tax of four decimals that rounding to two would change.
  await page.route(/PmBaMacontractAdjust\/\d+$/, async (route) => {
    const answer = await (await route.fetch()).json()
    const details = [{ ...answer.data.details[0], number: '0.0085', tax: '4.1075' }]
    await route.fulfill({ json: { ...answer, data: { ...answer.data, signTypeId: '1', details } } })
  })
  app.backend.fault({ match: 'GET /esign/*', status: 500 })
  const asked = page.waitForResponse(/getByBizNum/)
  await app.open(page, '/views/pm/ba/PmBaMacontractAdjust/index')
  await top(page).locator('.card').first().click()

  await top(page).getByRole('button', { name: '流转', exact: true }).waitFor()
  expect(await top(page).locator('.line').innerText()).toMatch(/工程量\s*0\.0085[^]*税额\s*4\.1075/)
  await top(page).getByRole('tab', { name: '附件信息' }).click()
  // The failed query must have been answered before the attachment and the tabs are checked;
  // otherwise they might be seen before the error could affect them.
  await asked
  await top(page).getByText('合同文本.pdf').waitFor()
  expect(await top(page).getByRole('tab').allInnerTexts()).toEqual(['基本信息', '附件信息', '审批记录'])
})
