/*
 * Types, taps and turns wheels as a person would, and checks that the value shown or sent is the
 * one that was entered. Real key presses, touches and input-method events are used because caret
 * position, focus and half-finished words are what is being tested. `draftOf` opens an editable
 * document, `field` finds an input by its label, `press` plays a short key notation, and `sent`
 * saves and returns the body of the request.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { top, useApp } from './app'
import { swipe } from './finger'

const app = useApp()

async function draftOf(folder: string): Promise<Page> {
  const page = await app.signedIn()
  await app.open(page, `/views/${folder}/index`)
  await top(page).getByText('编辑中').first().tap()
  return page
}
const field = (page: Page, label: string) => top(page).getByLabel(label, { exact: true }).first()

/**
 * One character stands for one key, so a whole correction fits in a string. Other characters are
 * pressed as themselves: `12.5←6` types 12.5, deletes the 5 and ends as 12.6.
 */
const KEYS: Record<string, string> = { '←': 'Backspace', '→': 'Delete', '⇤': 'Home' }
async function press(page: Page, keys: string): Promise<void> {
  for (const key of keys) await page.keyboard.press(KEYS[key] ?? key)
}

/** What goes out when the document is saved. */
async function sent(page: Page) {
  // The wait starts together with the tap, since a request sent before anyone listens would be
  // missed.
  const [request] = await Promise.all([
    page.waitForRequest((request) => request.method() === 'PUT'),
    top(page).getByRole('button', { name: '保存' }).tap(),
  ])
  return request.postDataJSON()
}

// Amounts go out as strings. `1000⇤→2` jumps to the start, deletes the 1 and types 2, giving 2000;
// `.5` is stored as 0.5, and 12.5 in the period of whole numbers as 12.
test.for([
  {
    folder: 'la/LaFirstInstance',
    typed: {
      标的额: '1234.56←←78',
      本金: '12.5←6',
      利息: '1000⇤→2',
      '违约金/损失': '100.50⇤→2',
      诉请律师费: '1005⇤→5',
      其他: '.5',
    },
    stored: {
      amount: '1234.78',
      capital: '12.6',
      interest: '2000',
      damages: '200.5',
      counselFee: '5005',
      otherCharges: '0.5',
    },
  },
  {
    folder: 'pm/ba/PmBaSubcontract',
    typed: { 合同总工期: '12.5', 预付款担保比例: '0.5←7' },
    stored: { totalPeriod: '12', advanceChargeTypeRatio: '0.7' },
  },
  {
    folder: 'pm/material/PmMaterialPurchase',
    typed: { 数量: '12.5←6', 含税单价: '2860⇤→3' },
    stored: { details: [expect.objectContaining({ number: '12.6', priceTax: '3860' })] },
  },
])('what was corrected in $folder is stored as it reads', async ({ folder, typed, stored }) => {
  const page = await draftOf(folder)
  for (const [label, keys] of Object.entries(typed)) {
    await field(page, label).tap()
    // Home and Shift+End select what the draft already holds, and the leading `←` deletes it, so
    // the keys of the case start from an empty field.
    await press(page, '⇤')
    await page.keyboard.press('Shift+End')
    await press(page, `←${keys}`)
  }
  // `toMatchObject` compares the listed fields only, the rest of the document may hold anything.
  expect(await sent(page)).toMatchObject(stored)
})

test('a finger puts the caret where it taps', async () => {
  const page = await app.signedIn()
  await app.open(page, '/components/gallery/index')
  const box = field(page, '入库金额')
  // Two pixels from the left edge lies before the first digit. Delete then removes that digit and
  // 3 takes its place; with the caret at the end, Delete would do nothing and the 3 would be
  // appended.
  await box.tap({ position: { x: 2, y: 8 } })
  await press(page, '→3')
  expect(await box.inputValue()).toBe('386400')
})

test('a figure is typed on where it stopped: behind its unit, after a question, after a look at another app', async () => {
  const page = await draftOf('la/LaFirstInstance')
  const box = field(page, '标的额')
  await box.tap()
  await page.keyboard.press('Control+A')
  await press(page, '1')
  await field(page, '本金').tap()
  // The unit beside the input is tapped, not the input. Typing must go on at the end, turning 1
  // into 12; `force` skips Playwright's check that the element can receive the tap.
  await box.locator('xpath=..').getByText('元').tap({ force: true })
  await press(page, '2')

  // Going back raises the question about unsaved input. After it is declined the field must still
  // take keys, so 12 becomes `120.` with an open decimal point.
  await page.goBack()
  await page.getByRole('button', { name: '取消' }).tap()
  await press(page, '0.')

  // Only the events are sent, the real focus stays. If the trailing point were tidied away here,
  // the 5 would give 1205 instead of 120.5.
  await box.evaluate((input) => ['blur', 'focus'].forEach((type) => input.dispatchEvent(new FocusEvent(type))))
  await press(page, '5')
  expect(await box.inputValue()).toBe('120.5')
})

test('a wheel that is still turning counts when the choice is confirmed', async () => {
  const page = await draftOf('hr/personwork/personleave')
  const end = field(page, '请假结束时间')
  const before = await end.innerText()
  await end.tap()
  await page.getByRole('tab', { name: '时间' }).tap()
  const hours = page.locator('.van-picker-column').nth(3)
  // The wheels slide in from the side
  await expect.poll(async () => (await hours.boundingBox())?.x).toBe(0)
  const { y } = (await hours.boundingBox())!
  // Swipes the hour wheel 60 pixels down. The confirm button is tapped straight afterwards,
  // without waiting for the wheel to come to rest.
  await swipe(page, { from: { x: 20, y: y + 100 }, y: 60 })
  await page.getByRole('button', { name: '确定' }).tap()
  const hour = await hours.locator('.van-picker-column__item--selected').innerText()
  // Proves that the wheel has left its old hour. Otherwise the last check would hold even if the
  // swipe had done nothing.
  expect(before).not.toContain(` ${hour}:`)
  await expect.poll(() => end.innerText()).toContain(` ${hour}:`)
})

test('wheels stand at the value, whatever was turned or taken away before', async () => {
  const page = await app.signedIn()
  await app.open(page, '/components/gallery/index')
  const tax = field(page, '计税方式')
  // Opens the picker, taps the named buttons in order and returns the field's text once the dialog
  // is hidden, so the next call starts from a closed picker.
  async function choose(...taps: string[]): Promise<string> {
    await tax.tap()
    for (const name of taps) await page.getByRole('button', { name, exact: true }).tap()
    await page.getByRole('dialog').waitFor({ state: 'hidden' })
    return tax.innerText()
  }
  expect(await choose('确定')).toBe('一般计税')
  expect(await choose('清除')).toBe('请选择')
  expect(await choose('确定')).toBe('一般计税')
  // Turns the wheel to the other choice and gives up. The next opening must stand at the stored
  // value again and not where the wheel was left.
  await choose('简易计税', '取消')
  expect(await choose('确定')).toBe('一般计税')
})

test('a period that begins next year ends there too, as its wheels show', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/hr/personwork/personleave/form?operateType=add')
  const [start, end] = [field(page, '请假开始时间'), field(page, '请假结束时间')]
  const choose = async (...taps: string[]) => {
    for (const name of taps) await page.getByRole('button', { name, exact: true }).tap()
    await page.getByRole('dialog').waitFor({ state: 'hidden' })
  }
  await start.tap()
  // Next year is computed, so the test does not depend on when it runs.
  await choose(String(new Date().getFullYear() + 1), '下一步', '确定')
  await end.tap()
  // The first visit is cancelled and the second confirmed without turning anything, so the wheels
  // must follow the start both when first built and when shown again.
  await choose('取消')
  await end.tap()
  await choose('下一步', '确定')
  // The first ten characters are the date, and the time behind them may differ.
  const dayOf = async (box: Locator) => (await box.innerText()).slice(0, 10)
  expect(await dayOf(end)).toBe(await dayOf(start))
})

test('a search does not touch the letters of the next word', async () => {
  const page = await app.signedIn()
  await page.getByRole('navigation').getByText('工作台').tap()
  const box = top(page).getByRole('textbox')
  await box.tap()
  // Composition as an input method does it is not offered by Playwright's keyboard, so the events
  // are sent through the Chrome DevTools Protocol.
  const input = await page.context().newCDPSession(page)
  const compose = (text: string) =>
    input.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  await compose('cailiao')
  // The pattern is 材料 as it stands percent-encoded in an address. The wait is set up before the
  // word is entered, so the search cannot slip past.
  const searched = page.waitForResponse(/%E6%9D%90%E6%96%99/)
  await input.send('Input.insertText', { text: '材料' })
  // The letters of the next word are already being composed when the answer to the first search
  // arrives. Writing the searched text back into the box at that moment would wipe them out.
  await compose('jihua')
  await (await searched).finished()
  await top(page).getByText('材料采购合同').first().waitFor()
  expect(await box.inputValue()).toBe('材料jihua')
  // Finishing the word must replace the composed letters. If the composition had been broken off,
  // jihua would remain in front of it.
  await input.send('Input.insertText', { text: '计划' })
  expect(await box.inputValue()).toBe('材料计划')
})
