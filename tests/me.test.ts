/*
 * Drives the pages around the user himself, and two that inform him: notices, password, picture,
 * login by QR code, social account and the firm's knowledge. The tests get their page from `app`,
 * either signed in or still at the login. `mine` starts from the navigation bar, so a test has to
 * be back on a page that shows it before calling. Where a tap sets off a file chooser or a
 * request, the wait begins together with the tap, since an event that came earlier would be
 * missed.
 */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { login, tabs, useApp } from './app'

const app = useApp()

/**
 * Exact, because a name otherwise matches as a part: 确定 would also find 确定登录.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true })
/**
 * The app's route stands behind the "#", so this gives the path together with its query.
 */
const address = (page: Page) => page.evaluate(() => location.hash)
/** the user's own panel */
async function mine(page: Page): Promise<void> {
  await page.getByRole('navigation').getByText(tabs.work).click()
  await button(page, '更多').click()
  await button(page, '我的').click()
}

it('opens what a notice of each type announces, and steps to its neighbours', async () => {
  const page = await app.signedIn()
  await app.open(page, '/pages/home/index')
  await page.getByRole('tab', { name: '通知公告' }).click()
  await page.getByText('滨江三院迁建工程周例会').click()
  await page.getByText('请您准时参加李国栋于滨江三院项目部会议室主持的，预计').waitFor()
  // The first notice of the list has no neighbour before it.
  expect(await page.getByText('上一条').count()).toBe(0)

  const next = async (title: string, body: string) => {
    // The button carries the title of the neighbour, so the tap already checks the order of the
    // notices before the page changes.
    await button(page, `下一条 ${title}`).click()
    await heading(page, title).waitFor()
    await page.getByText(body).waitFor()
  }
  await next('关于办公系统移动端升级的通知', '期间无法登录')
  await next('滨江三院项目部招聘机电工程师', '可内招')
  await next('元旦放假安排', '值班表请于节前两天报综合办公室')
  // This neighbour opens a contract's form in place of a notice, so `next`, which waits for a
  // heading and a body, does not fit.
  await page.getByText('下一条').click()
  await expect.poll(() => address(page)).toMatch(/^#\/views\/pm\/ba\/PmBaJobcontract\/form\?id=\d+&operateType=view$/)
  // One step back lands on the notice last stepped to, not on the one opened from the list.
  await page.goBack()
  await heading(page, '元旦放假安排').waitFor()
  await button(page, '返回').click()

  await page.getByText('工程管理部副经理内部竞聘').click()
  await page.getByText('招聘人数: 1人').waitFor()
  await next('年度体检报名开始', '登记体检人员名单')
  await next('质量安全部主管竞聘结果公示', '石磊')
  await button(page, '会议签到表.txt').waitFor()
  // The address is that of the notice which was opened
  await page.reload()
  await heading(page, '工程管理部副经理内部竞聘').waitFor()
  await page.getByText('招聘人数: 1人').waitFor()
})

it('a second Enter neither logs in nor changes the password once more', async () => {
  const page = await app.phone()
  const sent: string[] = []
  // Listening starts before the first login, so that the counts at the end cover the whole test.
  page.on('request', (request) => request.method() === 'POST' && sent.push(new URL(request.url()).pathname))
  const enter = async (call: string) => {
    // The delay holds the answer back while two more Enters and the word "more" arrive.
    app.backend.fault({ match: `POST ${call}`, delay: 3000 })
    for (let i = 0; i < 3; i++) await page.keyboard.press('Enter')
    await page.keyboard.type('more')
  }
  const password = page.getByPlaceholder('请输入密码')
  await page.getByPlaceholder('请输入用户名').fill('wangxuemei')
  await password.fill('wrong')
  await enter('/auth/oauth/token')
  await page.getByText('用户名或密码错误').waitFor()
  // The letters typed during the request must not have got into the field, or this would read
  // "wrongmore".
  expect(await password.inputValue()).toBe('wrong')
  // Nothing is clicked first: the focus must still be in the password field, or the new word would
  // not replace the wrong one.
  await page.keyboard.press('ControlOrMeta+A')
  await page.keyboard.type('wangxuemei')
  await page.keyboard.press('Enter')
  await page.getByRole('navigation').getByText(tabs.work).waitFor()

  await app.open(page, '/pages/me/ChangePass')
  for (const [name, text] of [
    ['原密码', 'wangxuemei'],
    ['新密码', 'budget2027'],
    ['确认密码', 'budget2027'],
  ] as const)
    await page.getByLabel(name, { exact: true }).fill(text)
  await enter('/admin/user/modifyPassword')
  await page.getByText('修改成功.').waitFor()
  // This Enter meets the message of success. It has to close the form without sending the change
  // again.
  await page.keyboard.press('Enter')
  await page.getByText('修改密码').waitFor({ state: 'hidden' })
  const count = (call: string) => sent.filter((path) => path.endsWith(call)).length
  // Two logins, one with the wrong password and one with the right one, and a single change,
  // although Enter was pressed eight times in all.
  expect([count('/oauth/token'), count('/modifyPassword')]).toEqual([2, 1])
})

it('explains the rules of a new password as one types, and lets him in with it', async () => {
  const page = await app.phone()
  await page.getByText('记住我').click()
  await login(page, 'sunqian')
  await mine(page)
  await button(page, '账号安全').click()
  await page.getByText('修改密码').click()

  await page.getByLabel('原密码', { exact: true }).fill('sunqian')
  await page.getByLabel('新密码', { exact: true }).fill('budget')
  // "budget" has six small letters: it meets the lower bound of 6-16, the small letters and the
  // permitted characters, and no other rule may be marked as met.
  const kept = page.locator('li.met')
  expect(await kept.allInnerTexts()).toEqual(['小写字母', '长度为6-16', '只用字母、数字和~!@#$%^&*-'])
  await page.getByLabel('确认密码', { exact: true }).fill('budget2027')
  // "budget" breaks the rules and also differs from "budget2027", so both messages are due after
  // one tap.
  await button(page, '确认修改').click()
  await page.getByText('密码格式错误，请按照提示重新输入').waitFor()
  await page.getByText('两次输入密码不一致!').waitFor()

  // The other two fields are not filled again, so they must have kept their text through the
  // refusal.
  await page.getByLabel('新密码', { exact: true }).fill('budget2027')
  await button(page, '确认修改').click()
  await page.getByText('修改成功.').waitFor()
  await heading(page, '账号安全').waitFor()

  await button(page, '返回').click()
  await mine(page)
  await button(page, '退出登录').click()
  await button(page, '取消').click()
  // After 取消 the panel is still there and the same button works again.
  await button(page, '退出登录').click()
  await button(page, '确定').click()
  // Nothing is typed here. What 记住我 kept from the first login has to let him in although the
  // password has changed since.
  await button(page, '立即登录').click()
  await page.getByRole('navigation').waitFor()
})

it('shows a new picture of the user wherever he is shown', async () => {
  const page = await app.signedIn('zhoumin')
  await app.open(page, '/pages/me/AccSecurity')
  await page.getByText('头像').click()
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, '从相册选择').click()])
  // The path is relative to the directory that the tests are run from.
  await chooser.setFiles('server/services/im/samples/塔吊.jpg')
  await page.getByText('上传成功').waitFor()
  const picture = () => page.locator('.mine-index img').getAttribute('src')
  await button(page, '返回').click()
  await mine(page)
  const shown = await picture()
  expect(shown).toMatch(/\.jpg$/)
  await page.reload()
  await mine(page)
  // The same address after a reload shows that the picture was stored and did not live on in the
  // page's memory alone.
  expect(await picture()).toBe(shown)
})

/** Shows a QR code with "https://a.cn/?qrcodeToken=a%2Bc7". */
const code =
  'iVBORw0KGgoAAAANSUhEUgAAAHwAAAB8AQAAAACDZekTAAAAxElEQVR42t3VMRbDIAwDUN1A97+lbqA+maRNR8TUZoI/+GFsE/j7E34ZBECgZtGCLWc/ixIEOYFncQA0z0E6guSEyDPbTViJJebj1vdgSpywz+pvgpicJL4Ptg8WCEPMogYnsuHVeQ2k0gkaQwkGIYDM0UoQTZhc4VtIxGmZ66QFmJQsknfj7kNi2RRWsRpYTackV8P0/Gz1GaBdmEeJnG0LWu/RjOAJkJmAawg7mMbjXewCcsfJzVANeZQyyjRVwv/8b1+3qZ9ckTx1RwAAAABJRU5ErkJggg=='

it('lets a web client in whose code is on a photo', async () => {
  const page = await app.signedIn()
  // A token in the address is not enough: the page asks for a scan and offers no button to
  // confirm.
  await app.open(page, '/pages/me/loginAuthorization?qrcodeToken=a')
  await page.getByText('扫描网页版上的二维码').waitFor()
  expect(await button(page, '确定登录').count()).toBe(0)
  await page.goBack()
  await mine(page)
  const show = async (buffer: Buffer) => {
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, '扫码登录').click()])
    await chooser.setFiles({ name: 'photo.png', mimeType: 'image/png', buffer })
  }
  // A picture without a QR code must be answered with a message of its own.
  await show(readFileSync('public/static/task.png'))
  await page.getByText('没有识别到二维码，请重试').waitFor()
  // Used up by one call, so the same photo gets through the second time.
  app.backend.fault({ match: 'GET /admin/qrcode/scanned', times: 1, code: 1, msg: '二维码已失效' })
  await show(Buffer.from(code, 'base64'))
  await page.getByText('二维码已失效').waitFor()
  // The refusal leaves him on the panel, where the next `show` finds its button again.
  expect(await address(page)).not.toContain('loginAuthorization')

  await show(Buffer.from(code, 'base64'))
  const [confirmed] = await Promise.all([page.waitForRequest('**/qrcode/confirm?*'), button(page, '确定登录').click()])
  // The code holds "a%2Bc7", which is "a+c7" once decoded. Were the plus sign sent on as it is, it
  // would be read here as a space: "a c7".
  expect(new URL(confirmed.url()).searchParams.get('qrcodeToken')).toBe('a+c7')
  await page.getByRole('navigation').waitFor()
})

it('binds and releases a social account', async () => {
  const page = await app.phone()
  // An init script runs when a document loads, so the reload below is needed before the page has
  // `korvaneHost`.
  await page.addInitScript(() =>
    Object.assign(window, {
      korvaneHost: { version: '1.0.0', socialLogin: (provider: string) => Promise.resolve(`${provider}-7`) },
    }),
  )
  await page.reload()
  await login(page, 'macheng')
  await page.getByRole('navigation').waitFor()
  await app.open(page, '/pages/me/bingLogin')
  // Counted from 0, this is the second button. Once the account is released, both must be there
  // again.
  await button(page, '绑定').nth(1).click()
  await page.getByText('社交账号绑定成功').waitFor()
  await button(page, '确定').click()
  await button(page, '解绑').click()
  await page.getByText('此操作将解绑当前绑定的微信, 是否继续?').waitFor()
  await button(page, '确定').click()
  await page.getByText('解绑微信成功!').waitFor()
  await expect.poll(() => button(page, '绑定').count()).toBe(2)
})

it('finds what the firm knows', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/oa/OaknowledgeQuery/index')
  await page.getByText('合约成本:分包结算常见退回原因').waitFor()
  expect(await page.getByText('装配式构件吊装方案编制指南').count()).toBe(0)
  await page.getByRole('textbox').last().fill('钢筋')
  // Waiting for the old entry to go shows that the search has taken effect.
  await page.getByText('合约成本:分包结算常见退回原因').waitFor({ state: 'detached' })
  // The call for the attachments fails while the entry itself still loads, so its text must show
  // next to the message about the files.
  app.backend.fault({ match: 'POST /admin/sys-file/getByIds', drop: true })
  await page.getByText('质量管理:钢筋进场验收要点').click()
  await page.getByText('知识概要: 先核对质量证明书与炉批号').waitFor()
  await page.getByText('附件没有加载出来').waitFor()
  // The fault has to go before 重试 is tapped, or the files would fail again.
  app.backend.clearFaults()
  await button(page, '重试').click()
  await button(page, '钢筋质量证明书.pdf').click()
  await button(page, '预览').click()
  await expect.poll(() => address(page)).toContain('newPreviewPage')
})
