/*
 * Drives the recruitment pages in a browser from both ends: a recruiter who collects and invites a
 * talent, and an applicant who answers a posting. Each path leads into a chat, so two signed-in
 * pages are used and what one says must reach the other. Much of the effort goes into failures
 * halfway: single requests or the first group are refused, and the next tap must carry on without
 * leaving doubles or a wrong state.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { login, tabs, top, useApp } from '../app'

const app = useApp()

const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
const card = (page: Page, text: string) => top(page).locator('.card', { hasText: text })
/**
 * Several buttons of this name can be in the document; the last visible one is taken as belonging
 * to the sheet on top.
 */
const confirm = (page: Page) => page.getByRole('button', { name: '确定' }).filter({ visible: true }).last().click()
async function choose(page: Page, field: string): Promise<void> {
  await top(page).getByRole('button', { name: field }).click()
  await confirm(page)
  // Called in a row for several fields, this must not return while the sheet is still closing, or
  // the next confirmation could hit the old one.
  await page.locator('.sheet:visible').waitFor({ state: 'hidden' })
}
async function say(page: Page, text: string): Promise<void> {
  await page.getByRole('textbox', { name: '消息' }).fill(text)
  await page.getByRole('button', { name: '发送' }).click()
}
/**
 * Refuses just the next update of an invitation and lets later ones through. The delay of 500 ms
 * leaves time for a second tap while the first is still under way.
 */
const refuseOnce = () =>
  app.backend.fault({ match: 'PUT /hr/HrInvitationRecord', msg: '服务繁忙', delay: 500, times: 1 })

test('a talent is collected, invited, and talked to in one group', async () => {
  const [recruiter, talent] = await Promise.all([app.signedIn('fengyaqin'), app.signedIn('shilei')])
  await app.open(recruiter, '/views/hr/HrTalentsHighSeas/index')
  // The same button is pressed twice over: from the full list it sets the mark, and from the
  // favourites it takes it off again. Afterwards the card must be gone from the favourites.
  for (const [view, pressed] of [
    ['全部人才', 'true'],
    ['我的收藏', 'false'],
  ] as const) {
    await top(recruiter).getByRole('tab', { name: view }).click()
    await card(recruiter, '石磊').click()
    await button(recruiter, '收藏').click()
    await expect.poll(() => button(recruiter, '收藏').getAttribute('aria-pressed')).toBe(pressed)
    await button(recruiter, '返回').click()
  }
  await card(recruiter, '石磊').waitFor({ state: 'hidden' })
  await top(recruiter).getByRole('tab', { name: '全部人才' }).click()
  await card(recruiter, '石磊').click()

  await button(recruiter, '邀约面试').click()
  await choose(recruiter, '邀约日期')
  await recruiter.getByLabel('邀约岗位').fill('安全总监')
  await button(recruiter, '提交').click()
  // Date and post are given, but the duties are missing, so the form must refuse before it asks
  // for a confirmation.
  await recruiter.getByText('职责说明不能为空').waitFor()
  await recruiter.getByLabel('职责说明').fill('负责项目安全管理')
  await button(recruiter, '提交').click()
  await confirm(recruiter)

  // The group is made, but its id is not stored; the next tap only stores it
  refuseOnce()
  // The second tap of the double click falls into the delayed request. It must not make a group of
  // its own, which the count of one chat on the talent's side checks later.
  await button(recruiter, '沟通').dblclick()
  await recruiter.getByText('服务繁忙').waitFor()
  await button(recruiter, '沟通').click()
  await say(recruiter, '周三方便面试吗')
  await button(recruiter, '返回').click()
  await button(recruiter, '沟通').click()
  // Leaving and tapping 沟通 again has to lead back to the same group, where the earlier message is
  // found.
  await recruiter.getByRole('log').getByText('周三方便面试吗').waitFor()

  await talent.locator('.chat', { hasText: '人才公海' }).click()
  await top(talent).locator('.chat', { hasText: '周三方便面试吗' }).waitFor()
  expect(await top(talent).locator('.chat').count()).toBe(1)
  await top(talent).locator('.chat').click()
  await say(talent, '可以')
  await recruiter.getByRole('log').getByText('可以', { exact: true }).waitFor()

  await button(recruiter, '返回').click()
  await button(recruiter, '查看邀约').click()
  refuseOnce()
  await button(recruiter, '取消邀约').click()
  await recruiter.getByText('服务繁忙').waitFor()
  // A refused cancellation must leave the invitation as 已发出; only the repeated one may change it
  // to 已取消.
  await top(recruiter).getByText('已发出').waitFor()
  await button(recruiter, '取消邀约').click()
  await top(recruiter).getByText('已取消').waitFor()
})

test('a post that is typed over is no longer the picked one, until the text is taken back', async () => {
  const page = await app.signedIn('fengyaqin')
  const sending = () =>
    page.waitForRequest((request) => /POST .*HrInvitationRecord$/.test(`${request.method()} ${request.url()}`))
  await app.open(page, '/views/hr/HrTalentsHighSeas/index')
  await top(page).locator('.card').last().click()
  await button(page, '邀约面试').click()
  await choose(page, '邀约日期')
  await page.getByLabel('职责说明').fill('负责技术管理')
  await button(page, '选择岗位').click()
  await page.getByText('集团领导').click()
  await page.getByText('总工程师').click()
  const post = page.getByLabel('邀约岗位')
  await expect.poll(() => post.inputValue()).toBe('总工程师')

  // The first sending is refused so that the form is still there for the second round.
  app.backend.fault({ match: 'POST /hr/HrInvitationRecord', msg: '服务繁忙', times: 1 })
  const bodies: { invitePositionId: string }[] = []
  // First round: 总工程师 becomes 总工程师助, which is not the picked post, so the id must be empty. Second
  // round: Backspace restores the picked name, and the id must be sent again.
  for (const key of ['助', 'Backspace']) {
    await post.press('End')
    // press expects a key, which suits Backspace but not a Chinese character; pressSequentially
    // would in turn type the word Backspace letter by letter.
    await (key === 'Backspace' ? post.press(key) : post.pressSequentially(key))
    const sent = sending()
    await button(page, '提交').click()
    await confirm(page)
    bodies.push((await sent).postDataJSON())
    await page.locator('.mask .wait').waitFor({ state: 'hidden' })
  }
  expect(bodies.map(({ invitePositionId }) => Boolean(invitePositionId))).toEqual([false, true])
})

/** The chat server refuses the first group that this phone asks for. */
async function refuseFirstGroup(page: Page): Promise<void> {
  // Kept outside the handler, so a reconnecting socket does not start over: one refusal in all for
  // this page.
  let refused = false
  await page.routeWebSocket(/./, (socket) => {
    const server = socket.connectToServer()
    // Once a handler is set, messages from the page are no longer passed on by themselves, so each
    // one except the refused call has to be sent to the server here. Answers from the server still
    // flow back unaided.
    socket.onMessage((message) => {
      const { id, call } = JSON.parse(String(message)) as { id: number; call: string }
      if (call !== 'createGroup' || refused) return server.send(message)
      refused = true
      // The refusal carries the id of the call, so that the page can match it to its request.
      socket.send(JSON.stringify({ id, error: 1 }))
    })
  })
  // Only sockets opened after the route was set are caught, hence the reload.
  await page.reload()
}

test('a posting is found, applied for, talked about, and reported', async () => {
  const [page, poster] = await Promise.all([app.phone(), app.signedIn('fengyaqin')])
  // The phone is not signed in yet, so the route is in place before the login that follows.
  await refuseFirstGroup(page)
  await login(page, 'zhoumin')
  await page.getByRole('navigation').getByText(tabs.work).waitFor()
  await app.open(page, '/views/hr/HrPlanRecruitDetail/index')
  await button(page, '筛选').click()
  await page.getByRole('checkbox', { name: '2万以上' }).click()
  await confirm(page)
  // The filter must leave exactly one posting. Polling bridges the time until the list has been
  // drawn again.
  await expect.poll(() => top(page).locator('.card h2').allTextContents()).toEqual(['项目经理'])
  await card(page, '项目经理').click()

  await button(page, '投递简历').click()
  await page.getByLabel('现工作地').fill('江州市')
  await page.getByLabel('个人职业说明').fill('十年材料管理经验')
  for (const field of ['求职原因', '最快离任时间']) await choose(page, field)
  await top(page).getByRole('button', { name: '可见内容' }).click()
  await page.getByRole('checkbox', { name: '工作经历' }).check()
  await confirm(page)
  await button(page, '提交').click()
  await page.getByText('请上传简历文件').waitFor()
  // The file chooser opens during the tap, so waiting for it has to begin together with the tap
  // and not after it.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, '上传').click()])
  const uploaded = page.waitForResponse(/upload/i)
  await chooser.setFiles({ name: '简历.txt', mimeType: 'text/plain', buffer: Buffer.from('周敏') })
  await uploaded
  // The file must have been answered for and the progress bar gone; submitting earlier could meet
  // a form that still lacks the file.
  await top(page).getByRole('progressbar').waitFor({ state: 'hidden' })
  await button(page, '提交').click()
  await confirm(page)

  await button(page, '沟通').click()
  await page.getByText('没能发起沟通').waitFor()
  // The first group was refused and led to the message above. The second request passes, as the
  // route refuses only once.
  await button(page, '沟通').click()
  await say(page, '岗位还在招吗')
  await poster.locator('.chat', { hasText: '招贤榜' }).click()
  await top(poster).locator('.chat', { hasText: '岗位还在招吗' }).waitFor()
  await button(page, '返回').click()

  await button(page, '我投递的简历').click()
  await top(page).getByText('十年材料管理经验').waitFor()
  await button(page, '返回').click()

  // A report names whom it reports, also when nothing is known of the enterprise
  await page.route('**/SysEnterprise/**', (route) => route.abort())
  await button(page, '举报该职位').click()
  await button(page, '确认').click()
  await page.getByText('请选择举报类型').waitFor()
  for (const name of ['其他', '虚假信息']) await page.getByRole('checkbox', { name }).click()
  await page.getByPlaceholder('请输入举报内容').fill('薪资与实际不符')
  await button(page, '确认').click()
  // Two ticked types travel in one field, joined by a comma. The request is awaited together with
  // the confirmation that sends it.
  const [sent] = await Promise.all([page.waitForRequest('**/HrReportingPlatform'), confirm(page)])
  expect(sent.postDataJSON()).toMatchObject({
    mainId: expect.stringMatching(/^\d+$/),
    byReportingOgn: '江州云岳建设集团有限公司',
    reportingType: '0,3',
    billStateId: '4',
  })
})
