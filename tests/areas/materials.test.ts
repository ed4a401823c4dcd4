/*
 * Drives the material pages in a browser: a goods receipt is filled in by a clerk and approved by
 * a manager, a stock taking is finished by its maker alone, and a stopped order is looked up. The
 * receipt is the long path, since two signed-in pages meet over one record, and what the clerk
 * leaves behind is what the manager must find. Most steps wait for a text before they go on,
 * because reads such as count and allInnerTexts do not wait by themselves.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { tabs, top, useApp } from '../app'

const app = useApp()
const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
const newest = (page: Page) => top(page).locator('.card').first()

test('leased goods are received from an order and a delivery note, saved, and approved', async () => {
  const clerk = await app.signedIn('zhoumin')
  await app.open(clerk, '/views/pm/material/PmMiLmInStock/index')
  await newest(clerk).waitFor()
  await app.open(clerk, '/views/pm/material/PmMiLmInStock/form?operateType=add')
  // Goods depend on a contract, so the first tap must only bring the prompt. The loop below then
  // chooses the project and after it the contract.
  await button(clerk, '选择物资').click()
  await clerk.getByText('请先选择合同').waitFor()
  const picker = clerk.getByRole('dialog')
  for (const [field, choice] of [
    ['项目名称', '滨江三院迁建工程'],
    ['合同名称', '盘扣脚手架租赁合同'],
  ]) {
    await top(clerk).getByRole('button', { name: field }).click()
    await picker.getByText(choice!).first().click()
  }

  // A tick outlives the search that hides it
  await button(clerk, '选择物资').click()
  await picker.getByLabel('展开').first().click()
  await picker.locator('.goods', { hasText: '盘扣横杆' }).click()
  await picker.getByPlaceholder('请输入搜索内容').fill('立杆')
  await picker.locator('.goods', { hasText: '盘扣横杆' }).waitFor({ state: 'hidden' })
  await picker.getByRole('button', { name: '确定' }).click()
  await button(clerk, '选择送货单').click()
  await picker.getByRole('checkbox').first().click()
  await picker.getByRole('button', { name: '保存' }).click()
  const lines = top(clerk).locator('.line')
  // allInnerTexts takes whatever is there at once, so the second line has to exist before the
  // headings are read.
  await lines.nth(1).waitFor()
  expect((await lines.locator('h3').allInnerTexts()).map((text) => text.trim())).toEqual(['盘扣立杆', '盘扣横杆'])

  for (const line of await lines.all()) {
    await line.getByLabel('入库日期').click()
    await clerk.getByRole('button', { name: '确定' }).click()
    // The next round presses a button of the same name, so this one must be gone first.
    await clerk.getByRole('button', { name: '确定' }).waitFor({ state: 'hidden' })
  }
  // Saving accepts a quantity above the maximum, and only 流转 checks it: 999999 is stored and
  // reopened, then refused, while 1200 passes.
  await lines.nth(1).getByLabel('数量').fill('999999')
  await button(clerk, '保存').click()
  await newest(clerk).filter({ hasText: '周敏' }).getByText('编辑中').click()
  await button(clerk, '流转').click()
  await lines.nth(1).getByText('数量不得大于最大可入库数量').waitFor()
  await lines.nth(1).getByLabel('数量').fill('1200')
  await button(clerk, '流转').click()
  await clerk.getByRole('button', { name: '确定' }).click()
  await button(clerk, '移除').waitFor()
  await button(clerk, '提交').click()
  await newest(clerk).getByText('处理中').waitFor()

  const manager = await app.signedIn('liguodong')
  await manager.getByRole('navigation').getByText(tabs.todo).click()
  await top(manager).locator('.card', { hasText: '租赁材料入库' }).first().click()
  // The 1200 typed by the clerk is shown to the approver with a thousands separator. Waiting for
  // it also proves that the lines are drawn, so the count of zero inputs and buttons below means
  // read-only and not still empty.
  await top(manager).getByText('1,200', { exact: true }).waitFor()
  expect(await top(manager).locator('.line').locator('input, button').count()).toBe(0)
  await button(manager, '流转').click()
  await button(manager, '提交').click()
  await top(manager).getByRole('tab', { name: '审批事项' }).waitFor()
})

test('a stock taking is completed without approval', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/pm/material/PmMiMrCheck/index')
  await newest(page).getByText('编辑中').click()
  await button(page, '提交').click()
  await page.getByRole('button', { name: '确定' }).click()
  // The record goes from 编辑中 to 已完成 by 提交 alone, with no 流转 in between.
  await newest(page).getByText('已完成').waitFor()
})

test('a stopped order is stamped as closed, and its lines say so', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/pm/material/PmMaterialProcurement/index')
  await newest(page).waitFor()
  await top(page).getByPlaceholder('请输入搜索内容').fill('云栖路')
  await top(page).getByText('已关闭').first().click()
  await top(page).locator('.line').first().getByText('已停止').waitFor()
})
