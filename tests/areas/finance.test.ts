/*
 * Pays, transfers and offsets sums in a browser and checks that the figures shown afterwards agree
 * with what was done. The payment tests read the sum due from the document, pay through the menu
 * and the form, then read it again, so amounts are compared relative to the starting state and not
 * to fixed numbers. Failures are staged with page.route at chosen moments: while a payment is
 * under way, after the server has booked it, or when the list is read again. Other tests look at
 * single fields, pickers and lines of related documents.
 */
import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { top, useApp } from '../app'

const app = useApp()

/**
 * Gives the values of the facts whose text contains the label. innerText() insists on a single
 * match, so a plain read fails if two facts fit; use first() or allInnerTexts() where several are
 * expected.
 */
const fact = (page: Page, label: string) => top(page).locator('.fact', { hasText: label }).locator('p')
const firstCard = (page: Page) => top(page).locator('.card').first()
async function choose(page: Page, entry: string): Promise<void> {
  await top(page).getByRole('button', { name: '操作' }).click()
  await page.getByRole('menuitem', { name: entry }).click()
}

test.for(['/views/financialcapital/FiPaymentBook', '/views/oa/OaPayRegistration'])(
  '%s: what is due is paid once, and stands in the records',
  async (book) => {
    const page = await app.signedIn('sunqian')
    await app.open(page, `${book}/index`)
    await firstCard(page).click()
    const due = await fact(page, '待支付金额').innerText()
    const contract = await fact(page, '合同名称').innerText()
    await choose(page, '新增付款')
    // The document and the payment form carry facts with the same labels. Waiting for the amount
    // field makes sure that the ones read next belong to the form.
    await top(page).getByLabel('付款金额').waitFor()
    expect([await fact(page, '合同名称').innerText(), await fact(page, '待支付金额').innerText()]).toEqual([
      contract,
      due,
    ])
    // The sum is shown with separators but typed without them: 12,000.00 goes in as 12000.00.
    await top(page).getByLabel('付款金额').fill(due.replaceAll(',', ''))
    // The filter makes the read wait until the period has a value with a hyphen in it, instead of
    // taking a blank one.
    const period = await fact(page, '所属账期').filter({ hasText: '-' }).innerText()
    await top(page).getByRole('button', { name: '保存' }).click()

    // With nothing left to pay, the document is looked for among all of them.
    await top(page).getByRole('tab', { name: '全部' }).click()
    await firstCard(page).click()
    expect(await fact(page, '待支付金额').innerText()).toBe('0.00')
    await top(page).getByRole('button', { name: '操作' }).click()
    // Once the sum is settled the menu must no longer offer 新增付款. The nameless click that follows
    // relies on there being just one entry.
    expect(await page.getByRole('menuitem').allInnerTexts()).toEqual(['付款记录'])
    await page.getByRole('menuitem').click()
    await fact(page, '付款日期').first().waitFor()
    const paid = await fact(page, '付款金额').allInnerTexts()
    // A closing .00 is dropped on both sides, so that 1,200.00 and 1,200 count as equal while
    // 1,200.50 keeps its fraction.
    expect(paid.map((sum) => sum.replace(/\.00$/, ''))).toContain(due.replace(/\.00$/, ''))
    expect(await fact(page, '所属账期').allInnerTexts()).toContain(period)
  },
)

test('after a payment no way leads to what was due before it', async () => {
  const page = await app.signedIn('sunqian')
  const due = async () => Number((await fact(page, '待支付金额').innerText()).replaceAll(',', ''))
  async function pay(): Promise<void> {
    await choose(page, '新增付款')
    await top(page).getByLabel('付款金额').fill('100')
    await top(page).getByRole('button', { name: '保存' }).click()
  }
  await app.open(page, '/views/oa/OaPayRegistration/index')
  await firstCard(page).click()
  const before = await due()

  // Back while it is on its way, then a reload and the forward key
  const held = new Promise<Route>((hold) => void page.route('**/OaPayRequest/pay', hold, { times: 1 }))
  // pay() returns after the tap, while the request itself is held in the browser until
  // route.continue().
  await pay()
  const route = await held
  await page.goBack()
  // Going back while the payment is under way must leave the form in place.
  await page.waitForURL(/payment\?/)
  await route.continue()
  await page.getByText('付款登记成功').waitFor()
  await page.waitForURL(/index$/)
  await page.reload()
  await firstCard(page).waitFor()
  // The forward key after a reload must not bring back the paid form; the next line needs a list
  // of cards to tap.
  await page.goForward()
  await firstCard(page).click()
  expect(await due()).toBe(before - 100)

  // The server receives and books the payment, but the page sees a broken connection, so it cannot
  // know the outcome.
  await page.route('**/OaPayRequest/pay', (route) => route.fetch().then(() => route.abort()))
  await pay()
  await page.getByText('不确定是否已经生效').waitFor()
  await page.reload()
  // The typed amount must outlast the reload, and so must the knowledge that a payment of it may
  // already have gone through: saving again has to warn first.
  await expect.poll(() => top(page).getByLabel('付款金额').inputValue()).toBe('100')
  await top(page).getByRole('button', { name: '保存' }).click()
  await page.getByText('再试一次可能造成重复').waitFor()
  await page.getByRole('button', { name: '取消' }).click()
  await page.goBack()
  await firstCard(page).click()
  // Two payments of 100 were booked, the second one unseen. The route is still in place and would
  // pass on a third as well, so a sending despite 取消 would show as 300 less.
  expect(await due()).toBe(before - 200)
})

test('a payment is told of though the list below it cannot be read again', async () => {
  const page = await app.signedIn('sunqian')
  await app.open(page, '/views/oa/OaPayRegistration/index')
  await firstCard(page).click()
  await choose(page, '新增付款')
  await top(page).getByLabel('付款金额').fill('100')
  // Set once the form is open, so the list has loaded before and only its renewed reading fails.
  // The answer is a normal response whose code of 1 marks the error.
  await page.route('**/OaPayRequest/page?*', (route) => route.fulfill({ json: { code: 1, msg: '服务繁忙' } }))
  await top(page).getByRole('button', { name: '保存' }).click()
  await page.getByRole('status').getByText('服务繁忙').waitFor()
  // One status element must hold both messages, so the failed reading does not replace the news of
  // the payment.
  expect(await page.getByRole('status').innerText()).toBe('付款登记成功\n服务繁忙')
})

test('a tab of the payments that could not be loaded can be asked again', async () => {
  const page = await app.signedIn('sunqian')
  await app.open(page, '/views/oa/OaPayRegistration/index')
  await firstCard(page).waitFor()
  await page.route(
    /OaPayRequest\/page\?(?!.*amountDue=)/,
    (route) => route.fulfill({ json: { code: 1, msg: '服务繁忙' } }),
    { times: 1 },
  )
  await top(page).getByRole('tab', { name: '全部' }).click()
  await top(page).getByText('重试').click()
  await firstCard(page).waitFor()
})

test('an empty year takes a year, and no day with it', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/financialcapital/PmFcReserveFund/form?operateType=add')
  await top(page).getByLabel('年度').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  const sent = page.waitForRequest('**/fi/pmfcreservefund')
  await top(page).getByRole('button', { name: '保存' }).click()
  // A plain year such as 2031 passes; 2031-01-01 would not, nor would a number instead of a
  // string.
  expect((await sent).postDataJSON().year).toMatch(/^\d{4}$/)
})

test('the document that limits a transfer is picked for its kind', async () => {
  const page = await app.signedIn()
  const number = top(page).getByRole('button', { name: '单号' })
  await app.open(page, '/views/financialcapital/FiProjectTransfer/index')
  await firstCard(page).click()
  const before = await number.innerText()
  await top(page).getByRole('button', { name: '费用类型' }).click()
  await page.getByRole('dialog').getByText('调剂归还').click()
  await page.getByRole('dialog').getByText('确定').click()
  // Changing the kind has emptied the number, which is why the field asks for one again.
  await number.getByText('请选择单号').click()
  // The search goes without the first two characters of the number: for XY2045 the request must
  // carry 2045. The wait is set up before typing so that the request is not missed.
  const searched = page.waitForRequest(`**/getProjectTransferBillList?*billCode=${before.slice(2)}*`)
  await page.getByRole('dialog').getByPlaceholder('请输入搜索内容').pressSequentially(before.slice(2))
  await searched
  await page.getByRole('dialog').getByText(before).click()
  await number.getByText(before).waitFor()
})

test('a transfer shows its attachments', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/financialcapital/FiProjectTransfer/index')
  await firstCard(page).click()
  await top(page).getByRole('tab', { name: '附件信息' }).click()
  await top(page)
    .locator('.files')
    .getByText(/\.(png|pdf|txt)$/)
    .first()
    .waitFor()
})

test('the assets of an offset lead to what they settle, and one that goes at a loss stands out', async () => {
  const page = await app.signedIn()
  const lines = top(page).locator('.line.leads')
  await app.open(page, '/views/financialcapital/FiProjectAssetsOffsetOut/index')
  await firstCard(page).click()
  await lines.first().click()
  await page.getByRole('dialog').getByText('本次拟抵金额').waitFor()
  // The first line must have no mark anywhere and the last a marked heading, so the test depends
  // on the order of the assets in the backend's data.
  expect([await lines.first().locator('.marked').count(), await lines.last().locator('h3.marked').count()]).toEqual([
    0, 1,
  ])

  await app.open(page, '/views/financialcapital/FiAssetsDirectOffset/index')
  await firstCard(page).click()
  await lines.first().click()
  await fact(page, '应收账款余额').waitFor()
  await fact(page, '应付款余额').waitFor()
})

test('an asset that settles nothing says so instead of opening', async () => {
  const page = await app.signedIn()
  await page.route('**/fi/FiUnionProjectAssetsOffsetIn/7', (route) =>
    route.fulfill({
      json: {
        code: 0,
        data: { id: '7', billStateId: '0', assetsList: [{ id: '1', assetName: '商铺', projectList: null }] },
      },
    }),
  )
  await app.open(page, '/views/financialcapital/FiUnionProjectAssetsOffsetIn/form?operateType=view&id=7')
  await top(page).getByText('商铺').click()
  await page.getByText('未查到抵债项目信息').waitFor()
  expect(await page.getByRole('dialog').count()).toBe(0)
})
