/*
 * Runs conversations between colleagues who are signed in on separate pages, and checks on one
 * side what was done on the other. The helpers open a chat, write, use a message's menu and send
 * files; none of them waits for delivery, so the tests wait for the text, a status or a notice
 * before the next step. Connections are cut with setOffline on one user's browser context, and
 * server failures come from app.backend.fault. Waiting for arrival before counting is what gives
 * the checks for absence their meaning.
 */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { login, top as topPage, useApp } from './app'

const app = useApp()

const open = (page: Page, name: string) => page.locator('.chat').getByRole('heading', { name, exact: true }).click()
const box = (page: Page) => page.getByRole('textbox', { name: '消息' })
/**
 * Only the open conversation is searched, so a preview of the same text in the list of chats does
 * not count.
 */
const said = (page: Page, text: string) => page.getByRole('log').getByText(text, { exact: true })
async function say(page: Page, text: string) {
  await box(page).fill(text)
  await page.getByRole('button', { name: '发送' }).click()
}
async function choose(page: Page, text: string, action: string) {
  await said(page, text).click({ button: 'right' })
  await page.getByRole('menuitem', { name: action }).click()
}
async function send(page: Page, kind: string, name: string, bytes: Buffer) {
  // The listener has to be in place before the click that opens the chooser, or the event could be
  // missed.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: kind }).click()
  await (await chooser).setFiles({ name, mimeType: '', buffer: bytes })
}
const PIXEL = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

it('two colleagues talk side by side', async () => {
  const [lin, zhou] = await Promise.all([app.signedIn('admin'), app.signedIn('zhoumin')])
  await open(lin, '周敏')
  // The tags must arrive as plain characters: the filter below finds them literally only if they
  // were not turned into markup. The address ends at the space and becomes a link with its query
  // intact.
  await say(lin, '资料见 https://example.com/a?b=1 <b>谢谢</b>')
  await lin.getByText('已送达').waitFor()
  // The unread count shows while the chat is still closed on this side; opening it is what then
  // turns the sender's 已送达 into 已读.
  await zhou.locator('.chat').filter({ hasText: '<b>谢谢</b>' }).locator('.count').waitFor()
  await open(zhou, '林远航')
  await zhou.getByRole('link', { name: 'https://example.com/a?b=1' }).waitFor()
  await lin.getByText('已读').last().waitFor()

  await choose(zhou, '钢筋到场了，入库单已经提交，麻烦您今天审批一下。', '引用')
  await say(zhou, '还有这个')
  await said(lin, '还有这个').waitFor()
  await lin.getByText('周敏: 钢筋到场了，入库单已经提交').waitFor()

  await lin.getByRole('button', { name: '更多', exact: true }).click()
  await send(lin, '相册', '现场.png', Buffer.from(PIXEL, 'base64'))
  await send(lin, '文件', '进度计划.xlsx', Buffer.alloc(2048))
  await zhou.getByRole('button', { name: '图片' }).waitFor()
  await zhou.getByRole('log').getByText('进度计划.xlsx').waitFor()

  await say(lin, '发错了')
  await said(zhou, '发错了').waitFor()
  await choose(lin, '发错了', '撤回')
  await said(zhou, '林远航撤回了一条消息').waitFor()
  // The notice of the recall has been awaited, so the old text has had its moment to go.
  expect(await said(zhou, '发错了').count()).toBe(0)

  // Text left in the box shows up as a draft in the list, and comes back into the box when the
  // chat is opened again.
  await box(lin).fill('还没写完')
  await lin.goBack()
  await lin.locator('.chat').filter({ hasText: '[草稿] 还没写完' }).click()
  await expect.poll(() => box(lin).inputValue()).toBe('还没写完')
  // A reload has to return to the open chat with its history, not to the list.
  await lin.reload()
  await said(lin, '还有这个').waitFor()
})

it('what is written without a network goes out when it is back, and a draft outlives the app', async () => {
  const [lin, zhou] = await Promise.all([app.signedIn('admin'), app.signedIn('zhoumin')])
  await Promise.all([open(lin, '周敏'), open(zhou, '林远航')])
  await box(lin).waitFor()
  await lin.context().setOffline(true)
  await say(lin, '隧道里写的')
  await lin.getByRole('button', { name: '更多', exact: true }).click()
  await send(lin, '相册', '隧道.png', Buffer.from(PIXEL, 'base64'))
  const waiting = lin.getByRole('status', { name: '正在发送' })
  // The text and the picture both wait, which makes two. Reaching 0 after the network is back
  // shows that neither was left behind.
  await expect.poll(() => waiting.count()).toBe(2)
  await lin.context().setOffline(false)
  await said(zhou, '隧道里写的').waitFor()
  await zhou.getByRole('button', { name: '图片' }).last().waitFor()
  await expect.poll(() => waiting.count()).toBe(0)

  await box(lin).fill('写到一半')
  // A new login of the same account knows the draft only from the server.
  const pad = await app.signedIn('admin')
  await pad.locator('.chat').filter({ hasText: '[草稿] 写到一半' }).waitFor()
  await choose(lin, '隧道里写的', '引用')
  // A quotation added later has to reach the other device too; the preview then ends in dots.
  await pad.locator('.chat').filter({ hasText: '[草稿] 写到一半...' }).waitFor()
  await lin.reload()
  // The reload must bring back both parts of the draft, the typed text and the message it quotes.
  await expect.poll(() => box(lin).inputValue()).toBe('写到一半')
  await lin.locator('.message-input .quote').getByText('隧道里写的').waitFor()
})

it('a login that had expired gives the open chat back, with what was typed', async () => {
  const page = await app.signedIn()
  await open(page, '周敏')
  await box(page).fill('还没写完')
  // Up to 20 GET requests are refused as expired, enough for opening any view to lead to the login
  // form.
  app.backend.fault({ match: 'GET /*', times: 20, status: 401, msg: '登录已过期' })
  await app.open(page, '/pages/home/index')
  await page.getByPlaceholder('请输入用户名').waitFor()
  // The faults go first, otherwise requests made after the login would be refused again.
  app.backend.clearFaults()
  await login(page, 'admin')
  // Going back while the login form is still there would interrupt the login.
  await page.getByPlaceholder('请输入用户名').waitFor({ state: 'detached' })
  await page.goBack()
  await expect.poll(() => box(page).inputValue()).toBe('还没写完')
})

it('whoever reads further up stays where he is', async () => {
  const [lin, zhou] = await Promise.all([app.signedIn('admin'), app.signedIn('zhoumin')])
  const group = '滨江三院迁建项目部'
  await Promise.all([open(lin, group), open(zhou, group)])
  const talk = lin.getByRole('log')
  // Distance of a text from the top of the viewport; comparing it before and after shows whether
  // what is being read has moved.
  const top = async (text: string) => (await talk.getByText(text).boundingBox())?.y
  await talk.getByText('请到现场。').waitFor()
  const scroller = lin.locator('main.talk')
  const height = () => scroller.evaluate((element) => element.scrollHeight)
  // Each time he comes near the top, older messages join above what he reads
  const reading = '第 37 号日报'
  // evaluateAll does not wait and accepts an empty result, so a message not loaded yet gives
  // undefined and the loop below scrolls on by another 300 pixels.
  const inSight = () => talk.getByText(reading).evaluateAll(([line]) => line && line.getBoundingClientRect().top > 100)
  while (!(await inSight())) await scroller.evaluate((element) => element.scrollBy(0, -300))
  const before = await top(reading)
  // Only once the content has grown has older history been put in above, so the position is
  // compared after that.
  await expect.poll(height).toBeGreaterThan(5000)
  expect(await top(reading)).toBe(before)

  await say(zhou, '一号车到了')
  await say(zhou, '二号车到了')
  // New messages are counted in a button instead of pulling the reader down; the position is
  // checked again before the button is pressed.
  await lin.getByRole('button', { name: '2 条新消息' }).waitFor()
  expect(await top(reading)).toBe(before)
  await lin.getByRole('button', { name: '2 条新消息' }).click()
  await expect.poll(() => top('二号车到了')).toBeLessThan(844)
})

it('a mentioned colleague hears of it, and a refused microphone ends in a sentence that helps', async () => {
  const [lin, zhou] = await Promise.all([app.signedIn('admin'), app.signedIn('zhoumin')])
  await open(lin, '滨江三院迁建项目部')
  await box(lin).pressSequentially('@')
  await lin.getByRole('button', { name: '周敏 周敏' }).click()
  // Typing key by key adds to what the picker inserted, whereas fill would replace the mention.
  await box(lin).pressSequentially('请收货')
  await lin.getByRole('button', { name: '发送' }).click()
  await zhou.getByText('[有人@我] 林远航: @周敏 请收货').waitFor()

  await lin.getByRole('button', { name: '语音', exact: true }).click()
  await lin.getByRole('button', { name: '按住说话' }).hover()
  await lin.mouse.down()
  await lin.getByRole('alertdialog').getByText('再').waitFor()
})

it('what was said while the line was down can be scrolled to, also after a load that failed', async () => {
  const [chen, sun] = await Promise.all([app.signedIn('chenzhiyuan'), app.signedIn('sunqian')])
  await Promise.all([open(chen, '孙倩'), open(sun, '陈志远')])
  // The chat has to be loaded before the line is cut, so that the 25 messages fall into a gap
  // behind known history.
  await chen.locator('.messages > time').waitFor()
  await chen.context().setOffline(true)
  for (let i = 1; i <= 25; i++) await say(sun, `第${i}条`)
  // say returns after the click, so this waits until all have left the sender; only then does the
  // other side reconnect.
  await expect.poll(() => sun.getByRole('status', { name: '正在发送' }).count()).toBe(0)
  await chen.context().setOffline(false)
  // Scrolls up by 1000 pixels at each attempt and then counts. 第1条 is not part of 第11条, so the
  // count of 1 also shows that the message is there just once.
  const upTo = (text: string) =>
    expect
      .poll(async () => {
        await chen.locator('main.talk').evaluate((element) => element.scrollBy(0, -1000))
        return chen.getByRole('log').getByText(text).count()
      })
      .toBe(1)
  await upTo('第1条')

  await chen.goBack()
  // Cut off before the chat is opened, so loading older messages fails. Scrolling on after
  // reconnecting has to load them all the same.
  await chen.context().setOffline(true)
  await open(chen, '滨江三院迁建项目部')
  await upTo('更早的消息加载失败')
  await chen.context().setOffline(false)
  await upTo('四层顶板昨晚浇完了')
})

it('a filmed video has its length whatever its name, and a link opens inside the app', async () => {
  const [lin, sun] = await Promise.all([app.signedIn('admin'), app.signedIn('sunqian')])
  await Promise.all([open(lin, '孙倩'), open(sun, '林远航')])
  await lin.getByRole('button', { name: '更多', exact: true }).click()
  // The name says MOV but the bytes are WebM, so the length must come from the content. The
  // pattern takes 0:01 to 0:09 and turns down 0:00.
  await send(lin, '拍摄', 'IMG_1.MOV', readFileSync('server/services/im/samples/现场巡检.webm'))
  await sun.getByRole('button', { name: /^播放视频 0:0[1-9]$/ }).waitFor()

  const address = `${app.backend.url}/static/task.png`
  await say(lin, address)
  await sun.getByRole('link', { name: address }).click()
  const frame = topPage(sun).locator('iframe')
  expect(await frame.getAttribute('src')).toBe(address)
  // Without allow-same-origin the framed page gets an opaque origin, which keeps it from the app's
  // storage even when its address is the app's own server.
  expect(await frame.getAttribute('sandbox')).not.toContain('allow-same-origin')
})

it('the seat picker stays open until the visitor is handed over, and needs no names of roles', async () => {
  const page = await app.signedIn('admin')
  await open(page, '坐席消息')
  await open(page, '鑫源钢铁-何志平')
  await page.getByRole('button', { name: '详情' }).click()
  // The roles cannot be loaded at all here, yet the seats still have to be listed.
  app.backend.fault({ match: 'GET /admin/dict/type/kefu_role', drop: true })
  await page.getByText('转接坐席').click()
  const seat = page.getByText('接待数量').first()
  // Only the first transfer fails. The second click uses the same seat without opening the picker
  // again, so the picker must have stayed.
  app.backend.fault({ match: 'POST /CsStoreWaiter/changeSession', status: 500, times: 1 })
  await seat.click()
  await page.getByText('没有转接').waitFor()
  await seat.click()
  await page.getByText('转接成功').waitFor()
  await seat.waitFor({ state: 'detached' })
})
