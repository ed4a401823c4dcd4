/*
 * Follows site equipment through filing, acceptance, stopping and resuming work, with the forms
 * driven in a browser. Some tests walk documents through the test backend from one user to the
 * next; others fix the answer of a single call to reach a rare state. Fields with a wheel are
 * filled by take, which confirms the entry the wheel rests on and returns the offered ones for
 * checking. Lists are told apart by the texts on their cards, so a device is found again by its
 * site or kind.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { tabs, top, useApp } from '../app'

const app = useApp()
const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
const cards = (page: Page) => top(page).locator('.card')

/** Takes what the wheel of a field shows, and says what it offered. */
async function take(page: Page, label: string, nth = 0): Promise<string[]> {
  await top(page).getByRole('button', { name: label }).nth(nth).click()
  const wheel = page.getByRole('dialog')
  await wheel.waitFor()
  // Read while the wheel is still open; afterwards there is no list left to read.
  const offered = await wheel.locator('li').allTextContents()
  await wheel.getByText('确定', { exact: true }).click()
  // Without this wait the next call could take hold of the wheel that is just closing.
  await wheel.waitFor({ state: 'hidden' })
  return offered
}

test('a crane that has just arrived is filed, and its acceptance asks for every conclusion', async () => {
  const page = await app.signedIn('zhoumin')
  await app.open(page, '/views/safetyment/seEquipmentFiling/index')
  const arrived = cards(page).filter({ hasText: '塔式起重机' }).first()
  // The heading is kept because the same device has to be found again in the list of acceptance
  // checks.
  const site = (await arrived.locator('h2').textContent())!
  await arrived.click()
  await button(page, '备案登记').click()
  await take(page, '备案登记日期')
  await top(page).getByLabel('备案单位').fill('安监站')
  await button(page, '提交').click()
  await page.getByRole('button', { name: '确定' }).click()
  // Back on the list the filing is done. Opening the next page earlier could cut off the request
  // that submits it.
  await top(page).getByRole('tab', { name: '待备案' }).waitFor()

  await app.open(page, '/views/safetyment/seEquipmentAcceptanceCheck/index')
  await cards(page).filter({ hasText: site }).filter({ hasText: '待验收' }).first().click()
  await button(page, '新建设备验收').click()
  await take(page, '验收类型')
  expect(await take(page, '检查结论')).toEqual(['合格', '整改后合格', '不合格', '本项不适用'])
  await button(page, '流转').click()
  // The first line got its conclusion from take above, so the messages stand for lines that are
  // still without one. The count is polled because count() does not wait.
  await expect.poll(() => top(page).getByText('检查结论不能为空').count()).toBe(4)
})

test('a conclusion shows also when another of the same words is offered in its place', async () => {
  const page = await app.signedIn()
  // Two ids share the same words. The document below refers to 2, and its conclusion must show
  // even though the wheel offers 合格 just once.
  const records = ['1', '2'].map((id) => ({ id, conclusion: '合格' }))
  app.backend.fault({ match: 'GET /pmsafe/SeDeviceConclusion/page', code: 0, data: { records } })
  const data = { billStateId: '0', details: [{ inspectName: '限位', inspectConclusion: 2 }] }
  app.backend.fault({ match: 'GET /pmsafe/SeEquipmentStopwork/mobilization/5', code: 0, data })
  await app.open(page, '/views/safetyment/seEquipmentStopwork/form?operateType=add&deviceMobilizationId=5')
  await top(page).locator('.line .well', { hasText: '合格' }).waitFor()
  expect(await take(page, '检查结论')).toEqual(['合格'])
})

test('a device gets one unfinished stop at a time, which goes to its approver', async () => {
  const page = await app.signedIn('zhoumin')
  await app.open(page, '/views/safetyment/seEquipmentStopwork/index')
  const device = cards(page).filter({ hasText: '国际会展中心' }).filter({ hasText: '施工升降机' })
  // That its last stop is completed does not make the new one a document to look at
  await device.getByText('已完成').click()
  const prepared = '**/SeEquipmentStopwork/mobilization/*'
  // The call that prepares the new document is cut off first: the page must report it and leave
  // the button usable for a second tap.
  await page.route(prepared, (route) => route.abort())
  await button(page, '新建设备停工').click()
  await page.getByText('没有连上服务器，请检查网络后再试').waitFor()
  await page.unroute(prepared)
  await button(page, '新建设备停工').click()
  await top(page).getByRole('button', { name: '检查结果' }).click()
  await page.getByText('确定', { exact: true }).click()
  // The ampersand must come through saving and loading unchanged, as the approver's page is
  // searched for this same string below.
  await top(page).getByLabel('停工原因').fill('起升绳断丝 & 限位失灵')
  expect(await top(page).getByRole('tab').allInnerTexts()).toEqual(['基本信息', '附件信息'])
  await button(page, '保存').click()

  // The saved stop is now the unfinished one of this device, so another cannot be started. It is
  // reached through the history instead and sent on from there.
  await device.getByText('编辑中').click()
  await button(page, '新建设备停工').click()
  await page.getByText('当前设备存在未完成的单据，无法新建申请').waitFor()
  await button(page, '历史记录').click()
  await cards(page).getByText('编辑中').click()
  await button(page, '流转').click()
  await page.getByRole('button', { name: '确定' }).click()
  await button(page, '提交').click()
  await cards(page).filter({ hasText: '处理中' }).filter({ hasText: '周敏' }).waitFor()

  const manager = await app.signedIn('liguodong')
  await manager.getByRole('navigation').getByText(tabs.todo).click()
  const task = cards(manager).filter({ hasText: '设备停工' }).filter({ hasText: '周敏' })
  await task.click()
  await top(manager).getByText('起升绳断丝 & 限位失灵').waitFor()
  await button(manager, '流转').click()
  await manager.getByLabel('审批意见').fill('同意')
  await button(manager, '提交').click()
  await top(manager).getByText('单据状态').waitFor({ state: 'detached' })
  await manager.getByRole('navigation').getByText(tabs.todo).waitFor()
  // The approver's own list must drop the task once it is dealt with, without a reload.
  await task.waitFor({ state: 'detached' })
})

test('a new document opens over no other page than that of its device', async () => {
  const page = await app.signedIn('zhoumin')
  await app.open(page, '/views/safetyment/seEquipmentRework/index')
  await cards(page).first().click()
  const prepared = page.waitForResponse('**/SeEquipmentRework/mobilization/*')
  // The delay keeps the prepared document on its way long enough to leave the page before it
  // arrives.
  app.backend.fault({ match: 'GET /pmsafe/SeEquipmentRework/mobilization/*', delay: 500, times: 1 })
  await button(page, '新建设备复工').click()
  // Seeing the loading notice makes sure that the call is under way when the back key is used.
  await page.getByText('正在加载...').waitFor()
  await page.goBack()
  await cards(page).first().waitFor()
  // Only after the late answer has fully arrived can the test tell that it opens nothing. Had a
  // form come up over the list, the second card could not be tapped.
  await (await prepared).finished()
  await cards(page).nth(1).click()
  await button(page, '新建设备复工').waitFor()
})

test('a document that the server prepares with an id and no creator is filled in and put', async () => {
  const page = await app.signedIn('zhoumin')
  // The id is there although the page is opened with operateType=add, so saving must send a PUT.
  // The missing creator must be filled in with the signed-in user.
  const data = { id: '77', deviceMobilizationId: '5', billStateId: '0', createUserId: null }
  await page.route('**/SeEquipmentRework/mobilization/5', (route) => route.fulfill({ json: { code: 0, data } }))
  // This pattern ends at the entity, so it catches the saving call and leaves the preparing one to
  // the route above.
  await page.route('**/SeEquipmentRework', (route) => route.fulfill({ json: { code: 0, data } }))
  await app.open(page, '/views/safetyment/seEquipmentRework/form?operateType=add&deviceMobilizationId=5')
  await top(page).getByLabel('备注').fill('风停后复工')
  const saved = page.waitForRequest((request) => request.method() === 'PUT')
  await button(page, '保存').click()
  expect((await saved).postDataJSON()).toMatchObject({ id: '77', createUser: '周敏', remarks: '风停后复工' })
})
