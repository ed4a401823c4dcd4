/*
 * Takes personnel documents through their forms in a browser and checks both what is shown and
 * what is sent. The clerk and the approver have pages of their own on the same backend, so what
 * one submits is awaited on the page of the other. A tap that saves goes through saved, which ties
 * it to the PUT it causes and returns the body of that request.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { tabs, top, useApp } from '../app'

const app = useApp()

const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
const first = (page: Page) => top(page).locator('.card').first()
const saved = async (page: Page, entity: string, tap: string) => {
  // Listening starts before the tap, as a request sent earlier than the wait would be missed. The
  // URL has to end with the entity, so one with an id or a query behind it does not count.
  const sent = page.waitForRequest((request) => request.method() === 'PUT' && request.url().endsWith(entity))
  await button(page, tap).click()
  return (await sent).postDataJSON()
}

test('a renewal is evaluated by its approver, each item with its own results', async () => {
  const clerk = await app.signedIn('admin')
  await app.open(clerk, '/views/hr/HrContractRenewal/index')
  await first(clerk).click()
  await top(clerk).getByText('未评价').first().waitFor()
  await button(clerk, '流转').click()
  await clerk.getByRole('button', { name: '确定' }).click()
  await button(clerk, '提交').click()
  await first(clerk).getByText('处理中').waitFor()

  const head = await app.signedIn('hejing')
  await head.getByRole('navigation').getByText(tabs.todo).click()
  await top(head).locator('.card', { hasText: '合同续签-林远航' }).first().click()
  // Sent on with nothing filled in, the document must stay open and ask for the results.
  await button(head, '流转').click()
  await head.getByText('评价结果不能为空').first().waitFor()
  for (const item of ['工作业绩', '业务能力', '遵章守纪']) {
    await top(head).locator('.line', { hasText: item }).getByRole('button', { name: '评价结果' }).click()
    const wheel = head.getByRole('dialog')
    await wheel.waitFor()
    expect(await wheel.innerText()).not.toContain('待定')
    // The wheel is confirmed untouched and gives the entry it rests on. The three items end up
    // with 优秀, 胜任 and 好, which shows that each has its own list.
    await wheel.getByText('确定', { exact: true }).click()
    await wheel.waitFor({ state: 'hidden' })
  }
  await head.getByLabel('工作表现').first().fill('超额完成年度目标')
  const { hrContractRenewalEvaluateList: rows } = await saved(head, 'HrContractRenewal', '流转')
  // toMatchObject also compares the length of an array, so exactly three rows in this order are
  // required.
  expect(rows).toMatchObject([
    { workPerformance: '超额完成年度目标', evaluationResult: '优秀' },
    { evaluationResult: '胜任' },
    { evaluationResult: '好' },
  ])
  await button(head, '提交').click()
  await head.getByText('提交成功').waitFor()

  await first(clerk).click()
  await top(clerk).getByText('已完成').waitFor()
  await top(clerk).getByText('胜任', { exact: true }).waitFor()
  // count() does not wait, so it is read after the result has shown on the completed document.
  expect(await clerk.getByLabel('工作表现').count()).toBe(0)
})

test('a file is added to a contract change whose stored files cannot be looked up', async () => {
  const page = await app.signedIn('admin')
  await app.open(page, '/views/hr/HrContractChange/index')
  // Set without times, so that each lookup of the stored files fails for the rest of the test.
  app.backend.fault({ match: 'POST /admin/*/getByIds', status: 500 })
  const read = page.waitForResponse(/HrContractChange\/\d+/)
  await first(page).click()
  const { attachment: before } = (await (await read).json()).data
  await top(page).getByRole('tab', { name: '附件信息' }).click()
  await top(page).getByText('附件没有加载出来').waitFor()
  const chooser = page.waitForEvent('filechooser')
  await button(page, '上传').click()
  await (await chooser).setFiles({ name: '变更协议.txt', mimeType: 'text/plain', buffer: Buffer.from('协议') })
  await top(page).getByText('变更协议').waitFor()
  await top(page).getByRole('tab', { name: '基本信息' }).click()
  const { attachment } = await saved(page, 'HrContractChange', '保存')
  // The stored ids must survive though their files could not be looked up: 12,13 may become
  // 12,13,47, but neither 47 alone nor 12,13 unchanged would pass.
  expect(attachment).toMatch(new RegExp(`^${before},\\d+$`))
})
