/*
 * Measures the layout on screens 320 and 360 pixels wide, where sums and large type run short of
 * room. `closedRecord` opens the first completed record of a list, and the tests read edges, line
 * boxes and the order of the text from the browser. Two of them add a style that enlarges the
 * type.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { top, useApp } from './app'

const app = useApp()

async function closedRecord(folder: string): Promise<Locator> {
  const page = await app.signedIn()
  await page.setViewportSize({ width: 320, height: 640 })
  await app.open(page, `/views${folder}/index`)
  await top(page).locator('.card:has(.completed)').first().click()
  await top(page).getByText('填报信息').waitFor()
  return top(page)
}

test('a settlement keeps its values in one column, its sums whole, and its end clear of the round button', async () => {
  const record = await closedRecord('/pm/ba/PmBaMacontractSettle')
  const starts = await record
    .locator('.fact p')
    .evaluateAll((values) => values.map((value) => value.getBoundingClientRect().left))
  // Left edges of 120, 120 and 120 leave one entry in the set; 120 and 132 would leave two.
  expect(new Set(starts).size).toBe(1)
  // An inline element has one box for each line it covers. [1] means that no sum is broken, a
  // broken one adds a 2, and a page without sums gives [] and fails too.
  const rowsOfSums = () =>
    record.locator('.fact .money').evaluateAll((sums) => [...new Set(sums.map((sum) => sum.getClientRects().length))])
  expect(await rowsOfSums()).toEqual([1])

  const price = record.locator('.facts > div', { hasText: '含税单价' }).locator('dd').first()
  // The unit is drawn by the style and is not part of the text, so it is read from the
  // pseudo-element.
  expect(await price.evaluate((value) => getComputedStyle(value, '::after').content)).toContain('元')

  await record.getByRole('main').evaluate((ground) => ground.scrollTo(0, ground.scrollHeight))
  const last = (await record.locator('.section:visible').last().boundingBox())!
  const round = (await record.getByRole('button', { name: '操作' }).boundingBox())!
  expect(last.y + last.height).toBeLessThan(round.y)

  await record.page().addStyleTag({ content: '.fact * { font-size: 26px } .fact .money::after { display: none }' })
  expect(await rowsOfSums()).toEqual([1])
})

test('figures of a board keep apart where the phone enlarges all words', async () => {
  const page = await app.signedIn()
  await page.setViewportSize({ width: 360, height: 780 })
  await app.open(page, '/views/DataBoard/EnterpriseBoard/index')
  const figures = top(page).locator('.figures b')
  await figures.first().waitFor()
  await page.addStyleTag({ content: '.figures b { font-size: 44px !important }' })
  // A figure 130 wide in a box of 110 counts as cut.
  const cut = await figures.evaluateAll((all) => all.filter((one) => one.scrollWidth > one.clientWidth).length)
  expect(cut).toBe(0)
})

test('files on the first tab stand before who made the document', async () => {
  const record = await closedRecord('/pmproject/safeinspection')
  // `[^]*` also runs across line breaks, so the order is checked over the whole text.
  expect(await record.getByRole('main').innerText()).toMatch(/现场图片[^]*填报信息/)
})
