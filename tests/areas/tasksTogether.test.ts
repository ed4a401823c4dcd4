/*
 * Checks that work on tasks survives other people, lost answers and reloads. Most steps keep a
 * page open on an older state while another session changes the same task, then save from the
 * older page and look at what both sides see. The order of opening, changing and saving is
 * therefore the point of each scenario. Faults of the backend delay a call, drop its answer, or
 * let it act and still lose the answer.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { idOf } from '../../server/core/store'
import { top, useApp } from '../app'

const app = useApp()
const pages = '/views/admin/basetaskinfo'
const [papers, accounts] = ['三层结构验收资料整理', '供应商季度对账']

const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
const answer = (page: Page, word: string) =>
  page.getByRole('alertdialog').getByRole('button', { name: word, exact: true }).click()
async function openReport(page: Page, task: string): Promise<void> {
  // idOf gets the key 'task ' plus the name here, while the id of a single report is made from
  // 'report ' plus the name.
  await app.open(page, `${pages}/formDaily?operateType=view&id=${idOf(`task ${task}`)}`)
  await top(page).locator('.daily').first().click()
}
async function handle(page: Page, task: string, action: string): Promise<void> {
  await app.open(page, `${pages}/formAdd?operateType=view&id=${idOf(`task ${task}`)}`)
  await button(page, '处理任务').click()
  await page.getByRole('menuitem', { name: action }).click()
}

test('two people write into one daily report, and neither deletes the words of the other', async () => {
  const [reporter, dispatcher] = [await app.signedIn('zhoumin'), await app.signedIn('liguodong')]
  // A second session of the dispatcher. It loads the report before the others save and is saved
  // last, so it works from an outdated state.
  const direct = await app.signedIn('liguodong')
  for (const page of [reporter, dispatcher]) await openReport(page, papers)
  const report = idOf(`report ${papers}`)
  await app.open(direct, `${pages}/formDaily?operateType=view&id=${report}&type=direct`)
  await top(direct).getByLabel('批复内容').fill('请催签')

  await top(dispatcher).getByLabel('批复内容').fill('请补签字页')
  await top(reporter).getByLabel('上报内容').fill('资料已齐，待签字')
  // On a slow line both have read the task before either has stored his words
  app.backend.fault({ match: 'PUT /admin/sysbasetaskinfo', delay: 500 })
  await Promise.all([dispatcher, reporter].map((page) => button(page, '保存').click()))
  for (const page of [dispatcher, reporter]) await top(page).locator('.sheet').waitFor({ state: 'detached' })
  // Such an overlap must be settled without telling either user that the task has changed.
  for (const page of [dispatcher, reporter]) expect(await page.getByText('任务已有更新').count()).toBe(0)
  await dispatcher.reload()
  await top(dispatcher).locator('.daily', { hasText: '资料已齐，待签字' }).getByText('李国栋：请补签字页').waitFor()

  await button(direct, '保存').click()
  await button(direct, '保存').waitFor({ state: 'detached' })
  // The reporter's words must still be there after the outdated session has saved its answer.
  await top(direct).getByText('资料已齐，待签字').waitFor()
})

test('a report that its writer has deleted leaves the page of whoever answers it', async () => {
  const [writer, dispatcher] = [await app.signedIn('sunqian'), await app.signedIn('chenzhiyuan')]
  // Both open the report before it is deleted, so the dispatcher answers something that no longer
  // exists.
  for (const page of [dispatcher, writer]) await openReport(page, '四季度资金计划编制')
  await top(dispatcher).getByLabel('批复内容').fill('抓紧')
  await button(writer, '取消').click()
  await button(writer, '删除').click()
  await answer(writer, '确定')
  await top(writer).getByText('还没有日报').waitFor()
  await button(dispatcher, '保存').click()
  await dispatcher.getByText('这条日报已被删除').waitFor()
  await top(dispatcher).getByText('还没有日报').waitFor()
  // The report is gone, but the typed answer must stay in its field.
  expect(await top(dispatcher).getByLabel('批复内容').inputValue()).toBe('抓紧')
})

test('a completion is reported on the task as it is by now, and no way out of its sheet loses the words', async () => {
  const [clerk, manager] = [await app.signedIn('zhoumin'), await app.signedIn('macheng')]
  await handle(clerk, accounts, '提交')
  const words = top(clerk).getByLabel('完成情况说明')
  await words.fill('三期已对完')
  // Three ways out are tried: the cancel button, going back, and a reload. The first two ask and
  // are declined with 取消, and after the third the words must be restored.
  await button(clerk, '取消').click()
  await answer(clerk, '取消')
  await clerk.goBack()
  await answer(clerk, '取消')
  await clerk.reload()
  await expect.poll(() => words.inputValue()).toBe('三期已对完')

  // The manager answers the daily report while the clerk's sheet is open, so the task changes
  // under it. The last step checks that the clerk's save did not undo this answer.
  await openReport(manager, accounts)
  await top(manager).getByLabel('批复内容').fill('抓紧')
  await button(manager, '保存').click()
  await top(manager).getByText('：抓紧').waitFor()

  // Its answer is lost: the second try finds it done
  app.backend.fault({ match: 'PUT /admin/sysbasetaskinfo', acts: true, drop: true, times: 1 })
  await button(clerk, '保存').click()
  await clerk.getByText('不确定是否已经生效').waitFor()
  await button(clerk, '保存').click()
  await words.waitFor({ state: 'detached' })

  await handle(manager, accounts, '审核')
  await top(manager).getByText('三期已对完').last().waitFor()
  await button(manager, '取消').click()
  await openReport(manager, accounts)
  await top(manager).getByText('：抓紧').waitFor()
})

test('a file on its way is not left unasked, and what stands beside it outlives a reload', async () => {
  const page = await app.signedIn('zhoumin')
  await app.open(page, '/views/hr/HrPlanRecruitDetail/invitation?operateType=edit')
  await top(page).getByRole('tab', { name: '附件信息' }).click()
  app.backend.fault({ match: 'POST *upload*', drop: true })
  // The file chooser event has to be awaited before the click that raises it.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, '上传').click()])
  await chooser.setFiles({ name: '简历.txt', mimeType: 'text/plain', buffer: Buffer.from('周敏') })
  await top(page).getByText('上传失败').waitFor()
  await button(page, '返回').click()
  // Leaving with a failed upload brings a question, and 取消 keeps the user on the page.
  await answer(page, '取消')
  await top(page).getByRole('tab', { name: '基本信息' }).click()
  await top(page).getByLabel('现工作地').fill('江州市')
  await page.reload()
  // After the reload the typed text is back, but the file is not, and the user is told to add it
  // again.
  await page.getByText('没有传完的附件请重新添加').waitFor()
  expect(await top(page).getByLabel('现工作地').inputValue()).toBe('江州市')
})
