/*
 * Tests the technology pages: the project index, resource query, standing book and scheme plan.
 * The index and book are judged by the query parameters of their page requests, which asked
 * returns as a plain object while it performs the action that causes them. Prepared answers supply
 * awkward names and download rights, and one failing call tests the retry. The last test goes
 * through a draft and its approval by a second user.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { idOf } from '../../server/core/store'
import { tabs, top, useApp } from '../app'

const app = useApp()

const button = (page: Page, name: string | RegExp) => top(page).getByRole('button', { name, exact: true })
const tab = (page: Page, name: string) => top(page).getByRole('tab', { name }).click()
const cards = (page: Page) => top(page).locator('.card')
/** The query of the page request that follows. */
async function asked(page: Page, entity: string, act: () => Promise<unknown>) {
  // The wait is registered before act runs. The entity goes into a glob, so '*' accepts any
  // register.
  const [request] = await Promise.all([page.waitForRequest(`**/Technology${entity}/page?*`), act()])
  return Object.fromEntries(new URL(request.url()).searchParams)
}

test('a figure of the project index leads to the records that it counts', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/technicalment/technologyProjectIndex/index')
  await cards(page).nth(1).click()
  // Each entry holds the label of the line, the register it opens, the parameter that carries the
  // unit, and further filters.
  for (const [line, entity, unit, more] of [
    ['省级工法', 'ConstructionMethod', 'fullDeclareOgnId', { methodLevel: '1' }],
    ['技术发明奖', 'ResultsRegister', 'fullCompletedOgnId', { awardType: '12' }],
    ['论文及著作', 'OpusRegister', 'fullPublishOgnId', {}],
    ['专利', 'PatentRegister', 'fullDeclareOgnId', {}],
    ['行业标准', 'IndustryStandard', 'fullWriteOgnId', {}],
  ] as const) {
    // toEqual allows no extra parameter. For 专利 the filterTypes text is {"fullDeclareOgnId":40}.
    expect(await asked(page, entity, () => button(page, new RegExp(`^${line}`)).click())).toEqual({
      current: '1',
      size: '20',
      smartVal: '',
      billStateId: '4',
      filterTypes: `{"${unit}":40}`,
      [unit]: expect.stringContaining('/'),
      ...more,
    })
    await button(page, '返回').click()
  }
  await button(page, '返回').click()

  await cards(page).first().click()
  // Needs a digit from 1 to 9, so that a line whose figure is zero is passed over.
  const figure = top(page).locator('button.entry-row', { hasText: /[1-9]/ }).first()
  const count = Number(await figure.locator('.value').textContent())
  // The first card sends no unit filter, unlike the second card above.
  expect((await asked(page, '*', () => figure.click())).filterTypes).toBe('{}')
  const panels = top(page).locator('details')
  // The number shown must equal the number of records listed.
  await expect.poll(() => panels.count()).toBe(count)
  expect(await panels.first().locator('.fact').first().isVisible()).toBe(false)
  await panels.first().locator('summary').click()
  await panels.first().getByText('滨江三院迁建项目部').waitFor()
})

test('names reach their pages whole, and a resource offers its files only when it may', async () => {
  const page = await app.signedIn()
  // The characters &, # and % have a meaning in addresses, and the name would be cut or changed if
  // it were passed on unencoded.
  const name = 'A&B #1 100%'
  const row = { id: '1', name, resourcesName: name }
  app.backend.fault({ match: 'GET /pmtechnology/*/page', code: 0, data: { records: [row], total: 1 } })
  await app.open(page, '/views/technicalment/technologyProjectIndex/index')
  await cards(page).click()
  await top(page).locator('.entry-row', { hasText: name }).waitFor()

  await app.open(page, '/views/technicalment/technologyResourceQuery/index')
  // The number 0 is falsy and the text '1' truthy, so the ternary below expects no button in the
  // first round and one in the second. The file name is shown in both.
  for (const download of [0, '1']) {
    const data = { ...row, download, attachment: idOf('file 会议签到表.txt') }
    // One use per round, so the next round gets its own value of download.
    app.backend.fault({ match: 'GET /pmtechnology/TechnologyResourceRegister/1', times: 1, code: 0, data })
    await cards(page).click()
    await top(page).getByText('会议签到表.txt').waitFor()
    expect(await top(page).locator('h1').textContent()).toBe(name)
    expect(await button(page, /会议签到表/).count()).toBe(download ? 0 : 1)
    await button(page, '返回').click()
  }
})

test('the standing book loads a register when it is chosen, keeps its search, and hides approvals', async () => {
  const page = await app.signedIn()
  // Fails the first patent request only, which leaves the register in its error state until the
  // tab is chosen again.
  app.backend.fault({ match: 'GET /pmtechnology/TechnologyPatentRegister/page', times: 1, status: 500 })
  await app.open(page, '/views/technicalment/technologyStandingBook/index')
  await cards(page).first().waitFor()
  const search = top(page).getByPlaceholder('请输入搜索内容')
  await asked(page, 'ResultsRegister', () => search.fill('深基坑'))

  await tab(page, '专利登记')
  await button(page, '重试').waitFor()
  expect(await asked(page, 'PatentRegister', () => tab(page, '专利登记'))).toMatchObject({
    current: '1',
    billStateId: '4',
    smartVal: '',
  })
  await cards(page).first().waitFor()
  // The search typed for the other register must not carry over, and no card may bear a stamp.
  expect([await search.inputValue(), await top(page).locator('.stamp').count()]).toEqual(['', 0])

  await cards(page).first().click()
  await top(page).getByText('专利号').waitFor()
  expect(await top(page).getByRole('tab').allTextContents()).toEqual(['基本信息', '附件信息'])
  await button(page, '返回').click()
  await tab(page, '科技成果登记')
  // Back on the first register, its own search text must have been kept.
  await expect.poll(() => search.inputValue()).toBe('深基坑')

  // On the page of the register itself, the same kind of record does offer its approvals.
  await app.open(page, '/views/technicalment/technologyPatentRegister/index')
  await cards(page).filter({ hasText: '已完成' }).first().click()
  await tab(page, '审批记录')
})

test('a scheme plan needs a line, and is approved by a second user', { timeout: 180_000 }, async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/technicalment/technologyProgramePlan/index')
  const draft = cards(page).first()
  const project = (await draft.locator('h2').textContent())!
  await draft.click()
  // count() does not wait, so the lines must be on screen before the loop below, or it could end
  // at once.
  await top(page).locator('.line').first().waitFor()
  const removes = button(page, /^删除/)
  // Each click removes one line and the count is taken anew, until the plan has none and can't be
  // passed on.
  while (await removes.count()) await removes.first().click()
  await button(page, '流转').click()
  await top(page).getByText('方案明细不能为空').waitFor()

  await button(page, /添加/).click()
  await top(page).getByLabel('方案名称').fill('幕墙吊篮专项方案')
  await button(page, '流转').click()
  await page.getByRole('button', { name: /^确定/ }).last().click()
  await button(page, '提交').click()
  await draft.getByText('处理中').waitFor()

  const superior = await app.signedIn('hejing')
  await superior.getByRole('navigation').getByText(tabs.todo).click()
  const task = cards(superior).filter({ hasText: '方案计划' }).filter({ hasText: '林远航' }).first()
  await task.click()
  // The title read from the draft earlier ties the superior's task to that plan.
  await top(superior).getByText(project).first().waitFor()
  await top(superior).getByText('幕墙吊篮专项方案').waitFor()
  await button(superior, '流转').click()
  await button(superior, '提交').click()
  await task.waitFor({ state: 'hidden' })
})
