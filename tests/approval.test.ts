/*
 * Drives the app through approvals as signed-in users, each on a phone of their own. The long test
 * passes one order between a clerk and a manager: drafted, sent, returned, corrected and approved,
 * where each side waits for what the other has done. The shorter ones cover the number of taps an
 * approval takes, the tabs and search of the work centre, and a draft whose server data has gaps.
 * They share one back end for the whole file, so what a test changes there is still changed for
 * the next.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { tabs, top, useApp } from './app'

const app = useApp()
const orders = '/views/pmproject/PmSubOrder/index'

/**
 * Looks in the top page only, since covered pages live on and may have a button of the same name.
 * exact keeps "移除" from also matching "移除李国栋".
 */
const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })

/**
 * Only the field is sought in the top page; the dialog is sought in the whole document. The text
 * matches as a part, and the first hit is taken.
 */
async function pick(page: Page, field: string, text: string): Promise<void> {
  await top(page).getByRole('button', { name: field }).click()
  await page.getByRole('dialog').getByText(text).first().click()
}
/**
 * Opens the menu behind "操作" and takes the entry by its role from the whole document, as pick does
 * with its dialog.
 */
async function choose(page: Page, action: string): Promise<void> {
  await button(page, '操作').click()
  await page.getByRole('menuitem', { name: action }).click()
}
/**
 * Without an opinion the field is left as the page filled it.
 */
async function submit(page: Page, opinion?: string): Promise<void> {
  if (opinion) await page.getByLabel('审批意见').fill(opinion)
  await button(page, '提交').click()
}
const openWork = (page: Page) => page.getByRole('navigation').getByText(tabs.todo).click()
/** the clerk's order in the list of its kind, where the latest comes first */
const order = (page: Page) =>
  top(page).locator('.card', { hasText: '滨江三院迁建工程' }).filter({ hasText: '周敏' }).first()
/**
 * Unlike order this has no first, so a click fails when two tasks match. The test thereby relies
 * on a single open task for this order.
 */
const task = (page: Page) =>
  top(page).locator('.card', { hasText: '分包指令单-滨江三院迁建工程' }).filter({ hasText: '周敏' })

test('a subcontract order goes to its approver, back, on again, and is completed', async () => {
  const clerk = await app.signedIn('zhoumin')
  await app.open(clerk, orders)
  await button(clerk, '新增').click()
  await pick(clerk, '项目名称', '滨江三院迁建工程')
  await pick(clerk, '分包单位', '江州安泰建筑劳务有限公司')
  await top(clerk).getByRole('button', { name: '费用类型' }).click()
  await clerk.getByText('确定', { exact: true }).click()
  await clerk.getByLabel('预估金额').fill('12000')
  await top(clerk).getByRole('tab', { name: '附件信息' }).click()
  // Listening starts before the click; otherwise the event could be over by the time anyone waits
  // for it.
  const chooser = clerk.waitForEvent('filechooser')
  await button(clerk, '上传').click()
  await (await chooser).setFiles({ name: '现场签证.txt', mimeType: 'text/plain', buffer: Buffer.from('签证') })
  await top(clerk).getByText('现场签证').waitFor()
  await top(clerk).getByRole('tab', { name: '基本信息' }).click()
  await button(clerk, '保存').click()

  // The draft is not complete: approval starts once it is
  await order(clerk).getByText('编辑中').waitFor()
  await order(clerk).click()
  await button(clerk, '流转').click()
  // The first attempt is refused because "签发人" is empty. Once the missing fields are filled, the
  // same button leads on.
  await clerk.getByText('签发人不能为空').waitFor()
  await pick(clerk, '派工项目负责人', '李国栋')
  await clerk.getByLabel('签发人').fill('周敏')
  await button(clerk, '流转').click()
  await clerk.getByRole('button', { name: '确定' }).click()

  // Takes the approver out and adds him again through the tree. Both controls are used, yet the
  // order still goes to the same person, who signs in below.
  await button(clerk, '移除').click()
  await button(clerk, '移除李国栋').click()
  await button(clerk, '添加').click()
  for (const unit of ['滨江三院迁建项目部', '项目经理'])
    await clerk.getByRole('treeitem', { name: unit }).getByLabel('展开').click()
  await clerk.getByRole('treeitem', { name: '李国栋' }).getByRole('checkbox').click()
  await clerk.getByText('确定', { exact: true }).click()
  await submit(clerk)
  await order(clerk).getByText('处理中').waitFor()

  // This phone has its own storage, so clerk and manager stay signed in side by side.
  const manager = await app.signedIn('liguodong')
  await openWork(manager)
  await task(manager).click()
  await choose(manager, '回退')
  await submit(manager, '金额偏低，请核实')
  // Once the task has left the manager's list, the return has gone through and the clerk can look
  // for it.
  await task(manager).waitFor({ state: 'hidden' })

  await clerk.goBack()
  await openWork(clerk)
  await task(clerk).click()
  await clerk.getByLabel('预估金额').fill('15000')
  // Taken while the clerk's task is still open; after submitting, the same address stands for a
  // finished one.
  const correction = new URL(clerk.url()).hash
  await button(clerk, '流转').click()
  await submit(clerk)

  // The address of that task, as a chat card keeps it, opens nothing any more
  await clerk.getByText('提交成功').waitFor()
  // Starts the app afresh, so the old address is opened without anything the page had in memory.
  await clerk.reload()
  await clerk.getByRole('navigation').waitFor()
  await app.open(clerk, correction)
  await clerk.getByText('该任务已经处理过了').waitFor()
  await top(clerk).getByText('15,000').waitFor()
  // The finished task can be read but not changed. count does not wait, so it comes after the
  // texts above have appeared; on a page still loading it would be 0 as well.
  expect(await top(clerk).locator('input, .actions button').count()).toBe(0)

  await top(manager).getByRole('tab', { name: '审批事项' }).click()
  await task(manager).click()
  await top(manager).getByText('15,000').waitFor()
  await button(manager, '流转').click()
  await submit(manager)
  await task(manager).waitFor({ state: 'hidden' })

  await app.open(clerk, orders)
  await order(clerk).getByText('已完成').waitFor()
  await order(clerk).click()
  await top(clerk).getByRole('tab', { name: '审批记录' }).click()
  await top(clerk).getByText('部门负责人审批:同意').first().click()
  await top(clerk).getByText('金额偏低，请核实').waitFor()
  // submit ran four times above, by clerk, manager, clerk and manager, and the record shows as
  // many steps.
  expect(await top(clerk).locator('.steps > li').count()).toBe(4)

  await top(clerk).getByRole('tab', { name: '基本信息' }).click()
  await choose(clerk, '查看流程图')
  await top(clerk).locator('#canvas .passed').getByText('部门负责人审批').waitFor()
})

/**
 * Each way takes two taps to reach the document; "流转" and "提交" make it four.
 */
const ways: Record<string, (page: Page) => Locator[]> = {
  'the chat': (page) => [top(page).locator('.chat', { hasText: '审批' }).first(), button(page, '去审批').last()],
  'the work centre': (page) => [page.getByRole('navigation').getByText(tabs.todo), top(page).locator('.card').first()],
}
test.each(Object.keys(ways))('a waiting document is approved with four taps from %s', async (way) => {
  const page = await app.signedIn('admin')
  // Locators are resolved when clicked, so those for later pages can be listed before these pages
  // exist.
  for (const target of [...ways[way]!(page), button(page, '流转'), button(page, '提交')]) await target.click()
  await page.getByText('提交成功').waitFor()
})

test('the tabs and the search of the work centre say what its lists show', async () => {
  const page = await app.signedIn('zhoumin')
  await openWork(page)
  const search = top(page).getByPlaceholder('请输入')
  await search.fill('没有这样的单据')
  await top(page).getByText('暂无数据').waitFor()
  const tab = (name: string) => top(page).getByRole('tab', { name })
  await tab('审批事项').click()
  await top(page).locator('.card').first().waitFor()
  // The search that found nothing is gone after the change of tab, so the field and the unfiltered
  // list agree.
  expect(await search.inputValue()).toBe('')

  const ofOthers = top(page).locator('.work-report', { hasNotText: '周敏' })
  for (const name of ['工作汇报', '我提交的']) await tab(name).click()
  // An empty list would also hold no reports of others, so one report has to be there before the
  // count means anything.
  await top(page).locator('.work-report').first().waitFor()
  expect(await ofOthers.count()).toBe(0)
  for (const name of ['待办任务', '工作汇报']) await tab(name).click()
  // The choice "我提交的" outlasts a visit to another tab.
  expect(await tab('我提交的').getAttribute('aria-selected')).toBe('true')
})

test('a draft of the sample trip goes into approval, though it names no creator and its processes have no names', async () => {
  const page = await app.signedIn('admin')
  // Both routes are set before the page opens, so its first requests already pass through them.
  // They fetch the real answer and alter one part; createUserId is undefined and therefore missing
  // from the JSON that is sent.
  await page.route('**/demo2/HrOfficialBusinessApplication/1*', async (route) => {
    const body = await (await route.fetch()).json()
    await route.fulfill({ json: { ...body, data: { ...body.data, createUserId: undefined } } })
  })
  await page.route('**/common/process/list/*', async (route) => {
    const body = await (await route.fetch()).json()
    const [{ processonDefinitionId }] = body.data
    // The real process is put second, behind an invented one, and neither has a name. The button
    // "流程 2" below therefore stands for the real one, named by its position.
    await route.fulfill({
      json: { ...body, data: [{ processonDefinitionId: 1 }, { processonDefinitionId, name: null }] },
    })
  })
  await app.open(page, '/views/demo2/HrOfficialBusinessApplication/index')
  await top(page).locator('.card', { hasText: '编辑中' }).first().click()
  await button(page, '流转').click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '流程 2' }).click()

  // It goes on though the app is ended in the background, and after another look at the document
  const opinion = page.getByLabel('审批意见')
  await opinion.fill('请尽快')
  await page.reload()
  await opinion.waitFor()
  expect(await opinion.inputValue()).toBe('请尽快')
  // Leaves the approval step for the document, which says that it is waiting; "流转" then takes the
  // step up again.
  await page.goBack()
  await page.getByText('它在您的“待办”里等待流转').waitFor()
  await button(page, '流转').click()
  await submit(page)
  await page.getByText('提交成功').waitFor()
})
