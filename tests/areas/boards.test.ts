/*
 * Opens the board pages in a browser and checks what their cards show when calls are answered,
 * fail, or come back with fewer values. The tests override single calls either in the page, with
 * page.route through answer, or in the test backend, with app.backend.fault. An override has to
 * stand before the step that sends the request, be it opening the board or choosing a project.
 * Cards and tiles are found by their text within top(page), and the locators are resolved anew at
 * each use.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { top, useApp } from '../app'

const app = useApp()

const open = (page: Page, board: string) => app.open(page, `/views/DataBoard/${board}/index`)
const card = (page: Page, text: string) => top(page).locator('section.chart', { hasText: text })
const tile = (page: Page, name: string) => top(page).locator('.figures li', { hasText: name }).locator('b').first()
/**
 * The closing star lets the pattern match a call with a query string. Playwright tries the newest
 * matching route first, so a second answer for the same call replaces the first one.
 */
const answer = (page: Page, call: string, data: unknown) =>
  page.route(`**/${call}*`, (route) => route.fulfill({ json: { code: 0, data } }))

async function choose(page: Page, project: string): Promise<void> {
  await top(page).locator('.board-project').click()
  await page.getByRole('dialog').getByText(project).first().click()
}

test.each([
  ['EnterpriseBoard', 9],
  ['BusinessBoard', 5],
  ['marketBoard', 6],
  ['EnterpriseQuality', 6],
  ['EnterpriseSecurity', 7],
  ['ProjectBoard', 5],
  ['ProjectQuality', 5],
  ['ProjectSafe', 7],
])('%s fills its %i cards, and nothing leaves them on a narrow phone', async (board, count) => {
  const page = await app.signedIn()
  // The test never scrolls, while charts far down a board are drawn only once they come into view.
  // The great height brings the cards into view together; the width of 320 is what is put to the
  // test.
  await page.setViewportSize({ width: 320, height: 4200 })
  await open(page, board)
  if (board.startsWith('Project')) await choose(page, '滨江三院迁建工程')
  const cards = top(page).locator('section.chart')
  await expect.poll(() => cards.count(), { timeout: 20_000 }).toBe(count)
  // Matches placeholders and empty drawings, leaving out those in inert parts. No cards at all
  // would also give 0, which is why the number of cards is settled first.
  const unfilled = top(page).locator('.ghost, .chart-note, .idle, [role=img]:empty:not([inert] *)')
  await expect.poll(() => unfilled.count(), { timeout: 20_000 }).toBe(0)

  // Runs in the browser and gives the text of whatever sticks out of its frame, so that a failure
  // names the words at fault.
  const outside = () =>
    cards.evaluateAll((all) =>
      all.flatMap((one) =>
        [...one.querySelectorAll(':is(text, li, td, h2):not([inert] *)')].flatMap((words) => {
          // Text in a drawing is measured against its svg, other text against the whole card.
          const frame = (words.closest('svg') ?? one).getBoundingClientRect()
          const { left, right } = words.getBoundingClientRect()
          // One pixel of tolerance absorbs fractions: with a frame starting at 10, words at 9.2
          // pass and words at 8.5 are cut. The scrollWidth test finds text that overflows its own
          // box although that box lies within the frame.
          const cut =
            left < frame.left - 1 ||
            right > frame.right + 1 ||
            (words instanceof HTMLElement && words.scrollWidth > words.clientWidth + 1)
          // Elements without width are skipped. One that is not displayed reports 0 on both sides
          // and would otherwise count as lying left of its frame.
          return cut && right > left ? [words.textContent] : []
        }),
      ),
    )
  await expect.poll(outside, { timeout: 5000 }).toEqual([])
})

test('a failed call leaves the other cards filled and can be tried again; far charts wait for their turn', async () => {
  const page = await app.signedIn()
  // With times at 1 only the first call fails, so the tap on 重试 below gets the real answer.
  app.backend.fault({
    match: 'GET /mdb/KanbanCompany/getAccountsReceivableAnalysisList',
    msg: '统计服务繁忙',
    times: 1,
  })
  await answer(page, 'getBaseInfo', { inProjectNum: 46, shutdownProjectNum: 0 })
  await open(page, 'EnterpriseBoard')
  await card(page, '项目地图').locator('svg').getByText('新疆', { exact: true }).first().waitFor()
  // The answer above holds two of the three figures: a 0 must show as 0, and the figure left out
  // must stay blank.
  const tiles = ['在实施项目数量', '停工项目数量', '竣工项目数量'].map((name) => tile(page, name).textContent())
  expect(await Promise.all(tiles)).toEqual(['46', '0', ''])

  const shares = card(page, '不同主体承接项目占比')
  await shares.getByText('市政分公司').waitFor()
  // The legend text has arrived by now, so a missing svg means that the chart waits to be scrolled
  // to, not that its data is still loading.
  expect(await shares.locator('svg').count()).toBe(0)
  await shares.scrollIntoViewIfNeeded()
  await shares.locator('svg').waitFor()

  const receivables = card(page, '年度应收账款分析')
  await receivables.getByText('统计服务繁忙').waitFor()
  await receivables.getByRole('button', { name: '重试' }).click()
  await receivables.getByRole('button', { name: '更多>' }).click()
  await top(page).locator('.landscape svg').getByText('12月').waitFor()
})

test('the business board draws output and receivables under their own tabs, also without a map', async () => {
  const page = await app.signedIn()
  // The map stays missing until clearFaults, yet the figures 777 and 333 must show, as they are
  // answered in the page.
  app.backend.fault({ match: 'GET /map/*', status: 404 })
  await answer(page, 'getProjectOutputValue', [{ name: '浙江省', value: 777 }])
  await answer(page, 'getProjectReceivable', [{ name: '四川省', value: 333 }])
  await open(page, 'BusinessBoard')
  // Only the panel of the chosen tab is not inert, so this one locator finds the other panel after
  // the tap on 项目应收.
  const shown = card(page, '项目地图').locator('[role=tabpanel]:not([inert])')
  await shown.getByText('777').waitFor()
  await top(page).getByRole('tab', { name: '项目应收' }).click()
  await shown.getByText('333').waitFor()

  app.backend.clearFaults()
  await shown.getByRole('button', { name: '重试' }).click()
  await shown.getByText('西藏', { exact: true }).waitFor()
})

test('a project board asks nothing before a project is chosen, and keeps tiles that a later answer lacks', async () => {
  const page = await app.signedIn()
  // Filled by the listener below, which must be attached before the board opens or early calls
  // would go unnoticed.
  const asked: string[] = []
  page.on('request', (request) => request.url().includes('/mdb/') && asked.push(request.url()))
  await open(page, 'ProjectSafe')
  await card(page, '在施风险统计').getByText('选择项目后显示').waitFor()
  expect([await tile(page, '整改率').textContent(), asked]).toEqual(['0%', []])

  const works = () => card(page, '在施危大工程统计').locator('b').allTextContents()
  await answer(page, 'getAtBigProject', [{ value: 2 }, { value: 5 }])
  await choose(page, '滨江三院迁建工程')
  await expect.poll(works, { timeout: 10_000 }).toEqual(['2', '5'])
  // Choosing the same project again asks again. One value now comes for two tiles, so 2 and 5
  // become 3 and 5: the second keeps its old figure.
  await answer(page, 'getAtBigProject', [{ value: 3 }])
  await choose(page, '滨江三院迁建工程')
  await expect.poll(works, { timeout: 10_000 }).toEqual(['3', '5'])

  await card(page, '安全隐患统计').getByRole('button', { name: '更多>' }).click()
  await top(page).getByRole('heading', { name: '安全问题统计' }).waitFor()
  await top(page).getByText('新增隐患数量').waitFor()
})

test('names from the server are no markup in a tooltip', async () => {
  const page = await app.signedIn()
  const name = '<u>分包</u>'
  await answer(page, 'getCostAnalysis', [{ name, value: 5 }])
  await open(page, 'ProjectBoard')
  await choose(page, '滨江三院迁建工程')
  const costs = card(page, '项目各类成本占比')
  await costs.locator('svg').waitFor()
  // The tap is repeated with each poll, since the chart may not react yet when its svg appears.
  // Were the name parsed as markup, textContent would lose the u tags and the expected string
  // would not be found. The only value, 5, makes up 100%.
  const touched = async () => {
    await costs.locator('svg').click({ position: { x: 18, y: 72 } })
    return costs.getByRole('img').first().textContent()
  }
  await expect.poll(touched, { timeout: 10_000 }).toContain(`${name} : 5 (100%)`)
})
