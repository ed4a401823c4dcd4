/*
 * Drives the component gallery in a browser and checks behaviour that hangs on focus, gestures and
 * history: form fields, sheets, attachments and the calendar. Each test signs in on its own, opens
 * one tab through `gallery` and works with taps, mouse or keys like a user.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './app'
import { swipe } from './finger'

const app = useApp()

async function gallery(section: string): Promise<Page> {
  const page = await app.signedIn()
  await app.open(page, '/components/gallery/index')
  await page.getByRole('tab', { name: section }).click()
  return page
}

async function drag(page: Page, from: { x: number; y: number }, x: number, y: number): Promise<void> {
  await page.mouse.move(from.x, from.y)
  await page.mouse.down()
  // Eight moves on the way let the page follow a drag instead of seeing one jump.
  await page.mouse.move(from.x + x, from.y + y, { steps: 8 })
  await page.mouse.up()
}

test('an amount is edited raw, with the caret where it was put', async () => {
  const page = await gallery('表单')
  const amount = page.getByLabel('入库金额')
  await amount.fill('1234567.89')
  await amount.blur()
  await expect.poll(() => amount.inputValue()).toBe('1,234,567.89')

  await amount.focus()
  await page.keyboard.press('Home')
  await page.keyboard.type('9x.8')
  // The `x` is dropped, and `9.8` lands before the old `1234567.89`; with two decimals, only the
  // old 1 still fits behind it.
  expect(await amount.inputValue()).toBe('9.81')
})

test('the back key closes a sheet and stays on the page', async () => {
  const page = await gallery('表单')
  await page.getByLabel('入库日期').click()
  const confirm = page.getByRole('button', { name: '确定' })
  await confirm.waitFor()
  await page.goBack()
  await confirm.waitFor({ state: 'hidden' })
  expect(page.url()).toContain('/components/gallery/index')
})

test('the dots behind a file open what its name opens', async () => {
  const page = await gallery('附件')
  await page.locator('.stored > .i').first().tap({ force: true })
  await page.getByRole('button', { name: '预览' }).waitFor()
})

test('the picture that was looked at last is the one that is removed', async () => {
  const page = await gallery('附件')
  const files = page
    .locator('.files')
    .first()
    .getByRole('button', { name: /\.\w+$/ })
  await files.first().click()
  await page.getByRole('button', { name: '预览' }).click()
  await page.getByText('1 / 2').waitFor()
  // Until the picture has come to rest, no finger would be that quick
  await page.locator('.media-preview img').first().tap({ trial: true })
  await swipe(page, { from: { x: 350, y: 400 }, x: -300 })
  await page.getByText('2 / 2').waitFor()
  await page.getByRole('button', { name: '关闭' }).click()
  await page.getByRole('button', { name: '删除', exact: true }).click()
  // The preview was opened from the first file, which stays. The one swiped to is gone, so the
  // next file moves up.
  await expect
    .poll(async () => (await files.allInnerTexts()).slice(0, 2))
    .toEqual(['施工现场照片.png', '会议签到表.txt'])
})

test('the calendar slides by the week, and a free hour of the day can be asked for', async () => {
  const page = await gallery('日程')
  // Looked up again on each use, so after the slide it means the first day of the list that is
  // then not inert.
  const monday = page.locator('.track ol:not([inert]) button').first()
  const before = await monday.getAttribute('aria-label')
  const { x, y } = (await monday.boundingBox())!
  await drag(page, { x: x + 250, y: y + 20 }, -200, 0)
  await expect.poll(() => monday.getAttribute('aria-label')).not.toBe(before)

  await monday.click()
  const grid = page.locator('.day-grid')
  // An hour is 64 pixels high, so this clicks just below the 17:00 line, and the two hours
  // proposed begin at 16:30.
  await grid.click({ position: { x: 200, y: 17 * 64 + 4 } })
  const proposal = page.getByRole('button', { name: '再次点击新建日程' })
  await expect.poll(() => proposal.innerText()).toContain('16:30 - 18:30')

  const box = (await proposal.boundingBox())!
  // 33 pixels are a little over half an hour, which moves the proposal by 30 minutes.
  await drag(page, { x: box.x + 150, y: box.y + 64 }, 0, 33)
  await expect.poll(() => proposal.innerText()).toContain('17:00 - 19:00')
  await proposal.click({ position: { x: 150, y: 64 } })
  await page.getByRole('status').getByText('17:00:00').waitFor()
})
