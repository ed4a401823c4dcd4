/*
 * Follows a supplier's contact through the portal: feeds, desk, dashboard, contracts, deliveries,
 * messages and letters. Where a paper or a message concerns the firm, a second page is signed in
 * as one of its people, and the two sides are checked against each other. Some tests depend on
 * order within themselves, since a record is first changed on one side and then looked for on the
 * other. Lists are mostly awaited by a card that must appear or vanish, because a bare count does
 * not wait.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { tabs, top, useApp } from '../app'

const app = useApp()

const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
const showTab = (page: Page, name: string) => page.getByRole('navigation').getByText(name).click()
const card = (page: Page, hasText: string) => top(page).locator('.card', { hasText }).first()
const back = (page: Page) => button(page, '返回').click()

test('each feed keeps its own search, and its rows lead to their pages', async () => {
  const page = await app.inPortal()
  const feed = (name: string) => page.getByRole('tab', { name }).click()
  await feed('施工计划')
  await top(page).getByPlaceholder('请输入搜索内容').fill('一至五层')
  // The card that does not match must go, which shows that the search has taken effect before the
  // feed is left.
  await card(page, '六至十层').waitFor({ state: 'hidden' })

  await feed('招标信息')
  await card(page, '截止日期').click()
  await top(page).getByRole('heading', { name: '招标公告', level: 1 }).waitFor()
  await back(page)

  await feed('项目订单')
  await card(page, '热轧带肋钢筋 Φ16').click()
  await top(page).getByText('待送货').waitFor()
  await back(page)

  await feed('施工计划')
  // Two other feeds and their pages were visited since; the text must still stand in this feed's
  // own search field.
  expect(await top(page).getByPlaceholder('请输入搜索内容').inputValue()).toBe('一至五层')
  await card(page, '一至五层').click()
  await top(page).getByAltText('材料堆场照片.png').first().waitFor()
})

test('the desk counts, follows the favourites, and plans the chosen day', async () => {
  const page = await app.inPortal()
  await showTab(page, '工作')
  // The number is part of the button's name. The list behind it must hold as many cards, and the
  // end mark is awaited first so that the count is not taken while rows are still arriving.
  await top(page)
    .getByRole('button', { name: /^2\s*任务$/ })
    .click()
  await top(page).getByText('没有更多了').waitFor()
  expect(await top(page).locator('.card').count()).toBe(2)
  await back(page)

  await button(page, '管理').click()
  await button(page, '添加常用').click()
  await top(page).getByRole('listitem').filter({ hasText: '我的项目' }).getByText('添加').click()
  // The row offers the opposite action once the favourite is stored; only then is the page left.
  // The two steps back lead over the list of favourites to the desk.
  await top(page).getByRole('listitem').filter({ hasText: '我的项目' }).getByText('移除').waitFor()
  await back(page)
  await button(page, '我的项目').waitFor()
  await back(page)
  // attached asks only that the entry is in the document, as it need not be in view on the desk.
  await top(page).locator('.desk-favourites').getByText('我的项目').waitFor({ state: 'attached' })

  await top(page).getByText('到滨江三院项目部对账').waitFor()
  const day = top(page).locator('.day-strip li button').nth(3)
  await day.click()
  await top(page).getByText('这一天没有日程').waitFor()
  // Goes back to the current day through the calendar, where the entry seen before must show
  // again.
  for (const name of ['日历', '今天', '确定']) await page.getByRole('button', { name, exact: true }).click()
  await top(page).getByText('到滨江三院项目部对账').waitFor()
  await day.click()
  // Takes the date from the cell and turns it into the form's notation: 3月15日 becomes 3-15.
  // Finding it there shows that the new entry starts on the chosen day and not on today.
  const [label] = /\d+月\d+日/.exec(await day.innerText())!
  await button(page, '新建').click()
  await top(page).getByText(label.replace('月', '-').replace('日', '')).first().waitFor()
})

test('his tasks and approvals are told apart by whether they are done', async () => {
  const page = await app.inPortal()
  await app.open(page, '/pages/supplier/work/approve')
  await card(page, '已完成').waitFor()
  await top(page).getByRole('tab', { name: '未审批' }).click()
  await card(page, '已完成').waitFor({ state: 'hidden' })
  // The finished card is also hidden while a list is empty or loading. Waiting for some card first
  // makes the zero below say something about a filled list.
  await top(page).locator('.card').first().waitFor()
  expect(await card(page, '已完成').count()).toBe(0)

  await app.open(page, '/pages/supplier/work/task')
  await card(page, '直螺纹丝头整改').waitFor()
  await top(page).getByRole('tab', { name: '已完成' }).click()
  await card(page, '直螺纹丝头整改').waitFor({ state: 'hidden' })
  await card(page, '加工棚用电整改').click()
  await top(page).getByText('已整改').waitFor()
})

test('the dashboard knows him, and the chart of months can be zoomed', async () => {
  const page = await app.inPortal()
  await showTab(page, '项目')
  await page.frameLocator('iframe').getByText('何志平，您好').waitFor()

  const list = {
    makeDate: ['一月', '二月', '三月', '四月', '五月'],
    opinionData: [{ name: '合同', data: [1, 2, 3, 4, 5] }],
  }
  // The chart takes its data from the address as JSON, which has to be encoded to survive as one
  // parameter.
  await app.open(page, `/pages/supplier/project/ColFoldEchartx?list=${encodeURIComponent(JSON.stringify(list))}`)
  await top(page).locator('svg').getByText('五月').waitFor()
  // Five months are handed over, but at first only a part is drawn: the last is visible, the first
  // is not.
  expect(await top(page).locator('svg').getByText('一月').count()).toBe(0)
})

test('every kind of contract opens in the words of his side', async () => {
  const page = await app.inPortal()
  await showTab(page, '应用')
  await button(page, '合同台账').click()
  // Each key is the text by which a card is found, each value a label expected on that contract.
  // 甲方签约主体 must stand on all four besides.
  const kinds = {
    配送分包合同: '分包范围',
    钢筋采购合同: '增值税',
    钢板租赁合同: '租赁含税单价',
    仓储保管合同: '合同范围',
  }
  for (const [name, label] of Object.entries(kinds)) {
    await card(page, name).click()
    for (const text of [label, '甲方签约主体']) await top(page).getByText(text).first().waitFor()
    await back(page)
  }
})

test('he completes his side of a settlement, and the firm sees what he filled in', async () => {
  const page = await app.inPortal()
  await app.open(page, '/views/supplier/PmBaMacontractSettle/index')
  await card(page, '编辑中').click()
  await page.getByLabel('供方责任人电话').fill('13900001111')
  // Cutting at the question mark also works if the query stands behind a hash, where the address's
  // own search part would be empty. It is read before submitting, because the form is left
  // afterwards.
  const id = new URLSearchParams(page.url().split('?')[1]).get('id')
  await button(page, '提交').click()
  await page.getByRole('button', { name: '确定' }).click()
  await top(page).locator('.card').first().getByText('已完成').waitFor()

  const firm = await app.signedIn('wangxuemei')
  await app.open(firm, `/views/pm/ba/PmBaMacontractSettle/form?id=${id}`)
  await top(firm).getByText('13900001111').waitFor()
  // The two sides keep separate states: his part is 已完成, while the same settlement is still 编辑中
  // for the firm.
  await top(firm).getByText('编辑中').waitFor()
})

test('he delivers a line of an order, which then waits no longer', async () => {
  const page = await app.inPortal()
  await app.open(page, '/views/supplier/PmMiMrOrder/index')
  const due = () => top(page).locator('.card', { hasText: 'Φ25' })
  await due().waitFor()
  // history.length also counts entries ahead of the current one. Merely stepping back from the
  // note would leave it larger than it is here.
  const entries = await page.evaluate(() => history.length)
  await due().click()
  await button(page, '生成送货单').click()
  await page.getByLabel('车牌号码').fill('江A·20515')
  await button(page, '提交').click()
  await page.getByRole('button', { name: '确定' }).click()
  await due().waitFor({ state: 'hidden' })
  // Another line is still listed, so the delivered one has gone by itself and the list is not just
  // empty.
  await card(page, 'Φ16').waitFor()
  // Nothing lies ahead that would bring the note back as another new one
  await expect.poll(() => page.evaluate(() => history.length)).toBe(entries)

  await top(page).getByRole('tab', { name: '全部' }).click()
  // Under 全部 the line can still be opened, but it is marked as delivered and offers no second
  // note.
  await due().first().click()
  await top(page).getByText('已送货').waitFor()
  expect(await button(page, '生成送货单').count()).toBe(0)

  await app.open(page, '/views/supplier/SupplierDelivery/index')
  await card(page, '江A·20515').getByText('已完成').waitFor()
})

test('a message reaches him, wherever he is', async () => {
  const [page, firm] = [await app.inPortal(), await app.signedIn('admin')]
  await firm.getByRole('heading', { name: '坐席消息' }).click()
  await firm.getByRole('heading', { name: '鑫源钢铁-何志平' }).click()
  await firm.getByRole('textbox', { name: '消息' }).fill('您的对账单已收到')
  await button(firm, '发送').click()

  // The unread number is looked for in the navigation, which he sees without having opened the
  // messages.
  const mine = page.getByRole('navigation').getByRole('button', { name: '我的' })
  await mine.getByText('1').click()
  await top(page).getByRole('button', { name: '消息 1' }).click()
  await top(page).getByRole('heading', { name: '客服消息' }).click()
  await top(page).getByRole('heading', { name: '鑫源钢铁-何志平' }).click()
  await page.getByRole('log').getByText('您的对账单已收到').waitFor()
  for (const _ of ['chat', 'folder', 'list']) await back(page)
  // Reading the message must clear the number, and it is checked only after he has left the chat.
  await mine.getByText('1').waitFor({ state: 'hidden' })
})

test('his letter is kept as a draft, sent, and decided in the firm', async () => {
  const page = await app.inPortal()
  await app.open(page, '/views/supplier/PmBaLiaison/index')
  await button(page, '新增').click()
  await top(page).getByRole('button', { name: '项目名称' }).click()
  await page.getByRole('dialog').getByText('城北污水处理厂扩建').click()
  await page.getByLabel('联络事项').fill('关于钢板退场的函')
  await button(page, '保存').click()

  await card(page, '钢板退场').click()
  await top(page).getByText('江州鑫源钢铁贸易有限公司').waitFor()
  // The draft could be saved without 情况说明, but it cannot be passed on: the first attempt is
  // refused, and after filling the field the same button leads to the confirmation.
  await button(page, '流转').click()
  await page.getByText('情况说明不能为空').waitFor()
  await page.getByLabel('情况说明').fill('便道已硬化，请安排退场。')
  await button(page, '流转').click()
  await page.getByRole('button', { name: '确定' }).click()
  await button(page, '提交').click()
  await card(page, '钢板退场').getByText('处理中').waitFor()

  const firm = await app.signedIn('liujianhua')
  await showTab(firm, tabs.todo)
  await card(firm, '工程联系函-城北污水处理厂扩建').click()
  await top(firm).getByText('便道已硬化，请安排退场。').waitFor()
  await button(firm, '操作').click()
  await firm.getByRole('menuitem', { name: '终止' }).click()
  await firm.getByLabel('审批意见').fill('二期仍需使用')
  await button(firm, '提交').click()
  await card(firm, '工程联系函-城北污水处理厂扩建').waitFor({ state: 'hidden' })

  // The decision was made on the other page, so his list is loaded again before its state is read.
  await page.reload()
  await card(page, '钢板退场').getByText('已终止').waitFor()
})

test('a letter that he left before sending it, or that came back, goes on from his list', async () => {
  const page = await app.inPortal()
  const letter = () => card(page, '春节前集中供货')
  await app.open(page, '/views/supplier/PmBaLiaison/index')
  await letter().click()
  await button(page, '流转').click()
  await page.getByRole('button', { name: '确定' }).click()
  // Confirming 流转 has begun the approval, and 提交 would send it. Leaving at this point is the case
  // under test: one step back brings the hint, the second returns to the list.
  await button(page, '提交').waitFor()
  await back(page)
  await page.getByText('可以随时在单据里继续“流转”').waitFor()
  await back(page)

  // If his waiting tasks cannot be asked for, the letter must still be readable but offer no 流转.
  // Its text is awaited before the button is counted.
  app.backend.fault({ match: 'GET */waitTasks', status: 500 })
  await letter().click()
  await top(page).getByText('钢厂春节停产十天').waitFor()
  expect(await button(page, '流转').count()).toBe(0)
  // The failure has to be lifted before the reload, which asks for the tasks again.
  app.backend.clearFaults()
  await page.reload()
  await button(page, '流转').click()
  // No confirmation comes in between this time, unlike at the first attempt, because the approval
  // has already begun and is only continued.
  await button(page, '提交').click()
  await letter().waitFor()

  const firm = await app.signedIn('liujianhua')
  await showTab(firm, tabs.todo)
  await card(firm, '工程联系函-滨江').click()
  await top(firm).getByRole('heading', { name: '工程联系函', level: 1 }).waitFor()
  await button(firm, '操作').click()
  await firm.getByRole('menuitem', { name: '回退' }).click()
  await firm.getByLabel('审批意见').fill('请写明停产日期')
  await button(firm, '提交').click()
  await card(firm, '工程联系函-滨江').waitFor({ state: 'hidden' })

  await letter().click()
  // The returned letter shows who sent it back and why, and it can be edited and sent again from
  // the same list.
  await top(page).getByText('刘建华：请写明停产日期').waitFor()
  await page.getByLabel('情况说明').fill('钢厂二月一日起停产十天。')
  await button(page, '流转').click()
  await button(page, '提交').click()
  await card(page, '二月一日起').waitFor()
})

test('the account of a purchase that he sends into approval reaches the firm as that contract', async () => {
  const page = await app.inPortal()
  await app.open(page, '/views/supplier/ContractAccount/index')
  // Opening the card is used to catch the contract's own request, which gives the record, its
  // address and the headers needed to write it back.
  const read = page.waitForResponse(/PmBaMacontractFinal\/\d+$/)
  await card(page, '钢筋采购合同').click()
  const answer = await read
  const { data } = await answer.json()
  // Writes the record back with another state so that the form can start an approval. The id is
  // cut from the end of the address, so a path ending in PmBaMacontractFinal/12 becomes one ending
  // in PmBaMacontractFinal.
  await page.request.put(answer.url().replace(/\/\d+$/, ''), {
    headers: answer.request().headers(),
    data: { ...data, billStateId: '0' },
  })

  const address = `/views/supplier/ContractAccount/form1?operateType=edit&mainId=${data.id}`
  await app.open(page, address)
  await button(page, '流转').waitFor()
  // 提交 must not be offered before 流转 has been confirmed; the wait above makes sure that the form's
  // buttons are drawn.
  expect(await button(page, '提交').count()).toBe(0)
  await button(page, '流转').click()
  await page.getByRole('button', { name: '确定' }).click()
  await button(page, '提交').waitFor()
  // He has left before sending it, and finds his task in the entry
  await page.reload()
  await app.open(page, address)
  await button(page, '流转').click()
  await button(page, '提交').click()
  await page.getByText('提交成功').waitFor()

  const firm = await app.signedIn('liujianhua')
  await showTab(firm, tabs.todo)
  await card(firm, '合同台账').click()
  await button(firm, '流转').waitFor()
  // The task carries only a general title, so the contract's name in the opened page shows that it
  // is the right record.
  expect(await top(firm).innerText()).toContain('热轧带肋钢筋采购合同')
})
