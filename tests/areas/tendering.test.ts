/*
 * Drives the tendering screens in a browser, from a supplier's enrolment to the notices and
 * supplier files. The tests share one app, and each signs in on a page of its own and opens a view
 * by its address. Waiting does most of the checking, since an element that fails to appear in time
 * fails the test; expect is kept for absence and exact text. Where a test needs certain data or a
 * failure, app.backend.fault replaces the server's answer before the view is opened.
 */
import { expect, test } from 'vitest'
import { top, useApp } from '../app'

const app = useApp()

test('a supplier reads a tender, enrols and withdraws', async () => {
  const page = await app.signedIn()
  // Without exact, Playwright would also accept longer button names that contain this one.
  const button = (name: string) => top(page).getByRole('button', { name, exact: true })
  // A locator is looked up anew at each use, so after handing in this means whichever card is
  // first by then.
  const latest = () => top(page).locator('.tender-card').first()
  async function handIn(state: string) {
    await button('提交').click()
    await page.getByRole('button', { name: '确定' }).click()
    await latest().getByText(state).waitFor()
  }
  await app.open(page, '/views/pm/ba/PmBaBidInfoEnroll/index')
  await latest().getByText('未报名').click()
  await top(page).getByText('进行公开招标，欢迎有意向的供应商参加投标。').waitFor()

  await top(page).getByRole('button', { name: '招标公告.txt' }).waitFor()
  await button('立即报名').click()
  await top(page).getByLabel('投标单位').click()
  await page.getByRole('button', { name: '确定' }).click()
  await top(page).getByRole('textbox', { name: '投标联系人' }).fill('何志平')
  await top(page).getByLabel('联系方式').fill('19957302461')
  await top(page).getByLabel('报名说明').fill('自愿参加')
  // count() does not wait, so the check means something only because the form has already been
  // filled in by now.
  expect(await button('保存').count()).toBe(0)
  await handIn('已报名')

  await latest().click()
  await button('终止报名').click()
  await top(page).getByText('江州鑫源钢铁贸易有限公司').waitFor()
  await top(page).getByLabel('终止原因').fill('工期冲突')
  await handIn('已终止')
})

test("a notice's file keeps its name on the way to its preview", async () => {
  const page = await app.signedIn()
  // Put into an address unescaped, & would start another parameter, # would start the fragment,
  // and the % before the dot is a broken escape on which decodeURIComponent throws.
  const original = '清单 A&B #1 50%.pdf'
  app.backend.fault({
    match: 'GET /pmba/PmBaBidInfoIssueFinal/getBidInfoByBidIssueId*',
    code: 0,
    data: { listAttachment: '9' },
  })
  // The notice above carries only the id 9; this answer ties that id to the name, so the two have
  // to agree.
  app.backend.fault({ match: 'POST /admin/sys-file/getByIds', code: 0, data: [{ id: '9', url: '/f/9.pdf', original }] })
  await app.open(page, '/views/pm/ba/PmBaBidInfoEnroll/form?bidIssueId=1')
  await top(page).getByRole('button', { name: original }).click()
  await page.getByRole('button', { name: '预览' }).click()
  await expect.poll(() => top(page).locator('h1').textContent()).toBe(original)
})

test('a notice leads to its bidders, their bids and its changes', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/pm/ba/PmBaBidInfoIssue/index')
  await top(page).locator('.tender-card').nth(9).click()
  // The amount needs one or two decimals: "128.5 万元" matches, "128 万元" does not. Each round ends
  // by going back, because the next link is on the notice.
  for (const [link, text] of [
    ['报名情况', '营业执照及资质证书.txt'],
    ['中标信息', /^\s*\d+\.\d\d? 万元\s*$/],
    ['招标变更', '因招标清单调整'],
  ] as const) {
    await top(page).getByRole('button', { name: link }).click()
    await top(page).getByText(text).first().waitFor()
    expect(await top(page).locator('h1').textContent()).toBe(link)
    await top(page).getByRole('button', { name: '返回' }).click()
  }
})

test("a section of a supplier's file fails by itself, and does not look clean", async () => {
  const page = await app.signedIn()
  const section = (title: string) => top(page).locator('.file-section', { hasText: title })
  // Neither fault has a times limit, so both sections keep failing until clearFaults, while the
  // first section still has to fill.
  app.backend.fault({ match: 'GET /pmba/pmbasupplierbottom/getBySupplierId/*', status: 500 })
  app.backend.fault({ match: 'GET /admin/org/getOrgList*', status: 500 })
  await app.open(page, '/views/pm/ba/Pmbaqualified/index')
  await top(page).getByPlaceholder('请输入搜索内容').fill('鑫源')
  await top(page).getByText('江州鑫源钢铁贸易有限公司').click()

  await section('资质审核').getByText('资质齐全').waitFor()
  await section('签约合同明细').getByRole('button', { name: '重试' }).waitFor()
  await section('底线评价').getByRole('button', { name: '重试' }).waitFor()
  // The retry button has been awaited above, so the load has ended, and its failure must not read
  // as "no data".
  expect(await section('底线评价').textContent()).not.toContain('暂无数据')

  app.backend.clearFaults()
  await section('底线评价').getByRole('button', { name: '重试' }).click()
  await section('底线评价').getByText('评价结论：').waitFor()
  await section('签约合同明细').getByRole('button', { name: '重试' }).click()
  await section('签约合同明细').getByText('热轧带肋钢筋采购合同').waitFor()
})
