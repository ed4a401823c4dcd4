/*
 * Walks through the legal pages in a browser: the time lines of a case, the ledger with its filter
 * drawer, a report, and documents that are drafted, sent on and sent back. The tests on time lines
 * start from oldestCase, which opens one known case and waits for its entries. In the test with an
 * approver each user works on a page of their own, and a changed remark shows which state of the
 * document has reached the other side. Counts are read only after a wait for something visible, as
 * count() itself does not wait.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { tabs, top, useApp } from '../app'

const app = useApp()
const ledger = '/views/la/lawCaseAccount/index'

const tab = (page: Page, name: string) => top(page).getByRole('tab', { name, exact: true }).click()
const steps = (page: Page) => top(page).locator('.timeline-steps button')

async function oldestCase(): Promise<Page> {
  const page = await app.signedIn()
  await app.open(page, ledger)
  await top(page).locator('.card', { hasText: '恒泰置业' }).click()
  // The entries and the heading are both awaited, so that callers can start on a case that is
  // fully shown.
  await steps(page).first().waitFor()
  await top(page).getByRole('heading', { name: '云岳建设诉恒泰置业' }).waitFor()
  return page
}

test('every entry of the four time lines opens a document of its case', { timeout: 180_000 }, async () => {
  const page = await oldestCase()
  // A Set keeps the order of first insertion and drops repeats, so the first seven names below
  // tell in which order the kinds of document were first met.
  const opened = new Set<string>()
  for (const title of ['案件详情', '纪要', '执行记录', '大事迹']) {
    await tab(page, title)
    // all() does not wait either. Without these two lines it could list entries before those of
    // the chosen tab have loaded.
    await page.locator('.mask .wait').waitFor({ state: 'hidden' })
    await steps(page).first().waitFor()
    for (const step of await steps(page).all()) {
      // The locators from all() go by position and are looked up again at each use, so the time
      // line has to be back, in the same order, before the next round.
      await step.click()
      // The name of the case also stands on the page just left. With the entries gone, it can only
      // be found on the opened document.
      await steps(page).first().waitFor({ state: 'detached' })
      await top(page).getByText('云岳建设诉恒泰置业').waitFor()
      // Takes the part between la/ and /form, for example LaAppealRegister. An entry that leads
      // anywhere else gives no match, and the test fails here.
      opened.add(/la\/(\w+)\/form\?operateType=view/.exec(page.url())![1]!)
      await top(page).getByLabel('返回').click()
      await steps(page).first().waitFor()
    }
  }
  expect([...opened].slice(0, 7)).toEqual([
    'LaFirstInstance',
    'LaAppealRegister',
    'LaRemandRetrial',
    'LaFirstRehear',
    'LaTwoRehear',
    'LaCaseTrialMinutes',
    'LaCaseExecutionRegistration',
  ])
  expect(opened).toContain('LaAttachmentUnseal')
})

test('a time line that does not load shows no entries of another tab', async () => {
  const page = await oldestCase()
  await page.route('**/minutesTimeLine*', (route) => route.abort(), { times: 1 })
  await tab(page, '纪要')
  const retry = top(page).getByRole('button', { name: '重试' })
  await retry.waitFor()
  // The retry button has replaced the time line, so entries still counted here would be those of
  // the tab before.
  expect(await steps(page).count()).toBe(0)
  await retry.click()
  await steps(page).getByText('首次开庭').waitFor()
})

test('the drawer narrows the ledger, and the back key closes only the drawer', async () => {
  const page = await app.signedIn()
  await app.open(page, ledger)
  const ours = top(page).locator('.card', { hasText: '恒泰置业' })
  await ours.waitFor()
  await top(page).getByRole('button', { name: '筛选' }).click()
  await page.getByRole('checkbox', { name: '我方被诉' }).click()
  // The box is ticked but not confirmed; going back must close the drawer and stay on the ledger.
  await page.goBack()
  await page.getByRole('dialog', { name: '筛选' }).waitFor({ state: 'hidden' })
  await top(page).getByRole('button', { name: '筛选' }).click()
  // The tick is not set again, so the narrowed list shows that it outlasted the closing of the
  // drawer.
  await page.getByRole('button', { name: '确定' }).click()
  await ours.waitFor({ state: 'hidden' })
  await top(page).locator('.card', { hasText: '我方被诉' }).first().waitFor()
  // The button stays pressed as a sign that a filter is at work.
  await top(page).getByRole('button', { name: '筛选', pressed: true }).waitFor()
})

test('a report opens a trial by its case number alone', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/la/LaTwoInstanceAdmin/index')
  const card = top(page).locator('.card', { hasText: '民终' }).first()
  // A tap on the card beside the number must not lead anywhere; only the link does.
  await card.locator('.tags').click()
  expect(page.url()).toContain('LaTwoInstanceAdmin/index')
  await card.getByRole('link').click()
  await top(page).getByRole('tab', { name: '案件资料' }).waitFor()
  expect(page.url()).toContain('LaAppealRegister/form?operateType=view')
})

const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })

test('minutes are saved as a draft, then completed', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/la/LaCaseTrialMinutes/index')
  await top(page).locator('.card', { hasText: '编辑中' }).first().click()
  await page.getByLabel('地点').fill('第九调解室')
  await button(page, '保存').click()
  // The place typed above identifies the document. The locator is resolved at each use and so
  // follows the card from draft to completed.
  const minutes = top(page).locator('.card', { hasText: '第九调解室' })
  await minutes.getByText('编辑中').click()
  await button(page, '提交').click()
  await page.getByRole('button', { name: '确定' }).click()
  await minutes.getByText('已完成').waitFor()
  // Completing must change the saved draft and not add a second document.
  expect(await minutes.count()).toBe(1)
})

test('an appeal that an approver sends back goes no further back; its author corrects it and sends it on', async () => {
  const task = async (page: Page) => {
    await page.getByRole('navigation').getByText(tabs.todo).click()
    await top(page).locator('.card', { hasText: '上诉登记' }).filter({ hasText: '林远航' }).first().click()
  }
  const clerk = await app.signedIn()
  await app.open(clerk, '/views/la/LaAppealRegister/index')
  await top(clerk).locator('.card', { hasText: '编辑中' }).first().click()
  await clerk.getByLabel('备注').fill('第九调解室')
  await button(clerk, '流转').click()
  await clerk.getByRole('button', { name: '确定' }).click()
  await button(clerk, '提交').click()
  await top(clerk).locator('.card', { hasText: '处理中' }).first().waitFor()

  const head = await app.signedIn('hejing')
  await task(head)
  await top(head).getByText('第九调解室').waitFor()
  await button(head, '操作').click()
  await head.getByRole('menuitem', { name: '回退' }).click()
  await head.getByLabel('审批意见').fill('请补充上诉状')
  await button(head, '提交').click()
  // The navigation is back once the document has closed, which tells that the submission went
  // through before the next user looks for the task.
  await head.getByRole('navigation').waitFor()

  const again = await app.signedIn()
  await task(again)
  const remark = again.getByLabel('备注')
  await remark.waitFor()
  // What the author wrote must still be in the field after the document was sent back.
  expect(await remark.inputValue()).toBe('第九调解室')
  await button(again, '操作').click()
  // An entry of the menu has to be visible first, as a count of 0 would also be true of a menu
  // that has not opened. At its author the document has no earlier step, so 回退 must be missing.
  await again.getByRole('menuitem').first().waitFor()
  expect(await again.getByRole('menuitem', { name: '回退' }).count()).toBe(0)
  // Closes the menu by its backdrop, which would otherwise lie over the form.
  await again.locator('.menu-ground').click()
  await remark.fill('第八调解室')
  await button(again, '流转').click()
  await button(again, '提交').click()
  await again.getByRole('navigation').waitFor()

  // Leaving for another tab first makes the list of tasks be entered anew, so that the returned
  // document can be found in it.
  await head.getByRole('navigation').getByText(tabs.work).click()
  await task(head)
  await top(head).getByText('第八调解室').waitFor()
})
