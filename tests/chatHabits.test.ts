/*
 * Covers what goes wrong when people are quicker, or the network slower, than the chat expects:
 * presses during a recording, answers that come late or get lost, messages recalled while
 * selected, and files gone with a reload. Browser functions are replaced inside the page where
 * timing or hardware matters, namely the recorder, WebSocket sending, matchMedia and media
 * playback. Such a replacement lasts until the page is loaded again and has to be in place before
 * the step that uses it. Counts are taken after a later event has arrived, so that a duplicate
 * would show.
 */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { login, top, useApp } from './app'
import { swipe } from './finger'

const app = useApp()

const GROUP = '滨江三院迁建项目部'
const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
const box = (page: Page) => top(page).getByRole('textbox', { name: '消息' })
const said = (page: Page, text: string) => top(page).getByRole('log').getByText(text, { exact: true })
/**
 * The space and digit tell recorded voices from the button 语音, which switches to recording.
 */
const voices = (page: Page) => top(page).getByRole('button', { name: /^语音 \d/ })

const open = (page: Page, name: string) =>
  top(page).locator('.chat').getByRole('heading', { name, exact: true }).click()
async function say(page: Page, text: string) {
  await box(page).fill(text)
  await button(page, '发送').click()
}
async function choose(page: Page, text: string, action: string) {
  await said(page, text).click({ button: 'right' })
  await page.getByRole('menuitem', { name: action }).click()
}

/** Holds back what the page tells the chat's server, or loses the answer to it. */
async function chatLine(page: Page) {
  // Replacing the method on the prototype also reaches sockets that are already open, because they
  // look send up there at each call.
  await page.evaluate(() => {
    const { send } = WebSocket.prototype
    let waiting: (() => void)[] | undefined
    let unanswered = ''
    // A function rather than an arrow, since this has to be the socket that is sending.
    WebSocket.prototype.send = function (text) {
      const go = () => {
        send.call(this, text)
        // The call is recognised by a piece of its text. Clearing unanswered before closing limits
        // the loss to one call; close() still lets the queued message out, but the socket delivers
        // no answer after it.
        if (!unanswered || !String(text).includes(unanswered)) return
        unanswered = ''
        this.close()
      }
      if (waiting) waiting.push(go)
      else go()
    }
    const hold = (on: boolean) => {
      // waiting is switched before the held calls run, in their old order. Without holding, it is
      // undefined and sending goes straight through.
      const held = waiting
      waiting = on ? [] : undefined
      held?.forEach((go) => go())
    }
    Object.assign(globalThis, { hold, loseAnswer: (call: string) => (unanswered = call) })
  })
  // The calls are passed as strings because hold and loseAnswer exist only as globals of the page.
  return {
    hold: () => page.evaluate('hold(true)'),
    release: () => page.evaluate('hold(false)'),
    loseAnswer: (call: string) => page.evaluate(`loseAnswer('${call}')`),
  }
}

/**
 * Stops with the people picked but not confirmed, so that the caller can hold the line or lose an
 * answer before pressing 确定.
 */
async function pickForGroup(page: Page, names: string[]) {
  await button(page, '更多操作').click()
  await button(page, '发起群聊').click()
  for (const name of names) {
    await top(page).getByPlaceholder('请输入搜索内容').fill(name)
    await top(page).locator('.pick-row').filter({ hasText: name, visible: true }).first().click()
  }
}

it('each press on the voice button sends its own voice, or none', async () => {
  const [lin, zhou] = await Promise.all([app.signedIn('admin'), app.signedIn('zhoumin')])
  await Promise.all([open(lin, '周敏'), open(zhou, '林远航')])
  // Voices already in the chat are the base from which the new one is counted.
  const before = await voices(zhou).count()
  // Phones hand over the file a moment after the recorder was stopped
  await lin.evaluate(() => {
    // Set from start until stop, this is both the sign of a running recording and the way to
    // deliver its file.
    let running: (() => void) | undefined
    const phone = {
      recorder: {
        // Permission takes 100 ms, so a button released at once is up again before the recording
        // could begin.
        permission: () => new Promise((answer) => setTimeout(() => answer(1), 100)),
        start(_settings: unknown, stopped: (path: string, milliseconds: number) => void) {
          // The file arrives 300 ms after stop, with a length of 2000 ms. The fragment gives the
          // blob's address a file name without changing what it points to.
          running = () => setTimeout(() => stopped(`${URL.createObjectURL(new Blob(['voice']))}#/voice.mp3`, 2000), 300)
        },
        stop() {
          running?.()
          running = undefined
        },
      },
      isRecording: () => running !== undefined,
    }
    Object.assign(globalThis, { korvaneHost: phone })
  })
  await button(lin, '语音').click()
  const talk = lin.locator('.talk-button')
  const overlay = lin.getByText('正在录音')
  const { x, y } = (await talk.boundingBox())!
  const press = async () => {
    await lin.mouse.move(x + 50, y + 10)
    await lin.mouse.down()
  }

  // A tap, and a press before the microphone has opened for it
  await press()
  // This tap is over before permission is given, and the next press follows while the first
  // request may still be open.
  await lin.mouse.up()
  await press()
  await overlay.waitFor()
  // Slid away, and pressed again at once
  await lin.mouse.move(x + 50, y - 200)
  await lin.mouse.up()
  // The file of the recording that was slid away is still 300 ms off, so it could be mistaken for
  // the new one's.
  await press()
  await overlay.waitFor()
  await lin.mouse.up()
  await button(lin, '键盘').click()
  // Of three presses only the last sends: the first was too short and the second was slid away.
  await expect.poll(() => voices(zhou).count()).toBe(before + 1)
  // A text sent afterwards gives a surplus voice the time to arrive before the second count.
  await say(lin, '完')
  await said(zhou, '完').waitFor()
  expect(await voices(zhou).count()).toBe(before + 1)
  expect(await lin.evaluate('korvaneHost.isRecording()')).toBe(false)
})

it('whoever writes before the chat has let him in is heard, and hears when it does not', async () => {
  const entry = 'POST /ext/loginWithImOpenId'
  // The first entry into the chat takes four seconds, so the message is written before the chat is
  // connected.
  app.backend.fault({ match: entry, delay: 4000, times: 1 })
  const page = await app.signedIn('admin')
  const helper = async () => {
    await app.open(page, '/views/hr/HrAddressBook/index')
    await top(page).getByText('文件传输助手').click()
  }
  await helper()
  await say(page, '刚登录就写')
  await expect.poll(() => top(page).getByRole('status', { name: '正在发送' }).count()).toBe(0)
  // After the reload the message can no longer be a leftover of the screen on which it was typed.
  await page.reload()
  await said(page, '刚登录就写').waitFor()

  // From here each entry fails, so the fault must precede the second login; writing is not needed
  // for the warning to appear.
  app.backend.fault({ match: entry, status: 500 })
  const other = await app.signedIn('zhoumin')
  await app.open(other, '/views/hr/HrAddressBook/index')
  await top(other).getByText('文件传输助手').click()
  await other.getByText('聊天没有连接').waitFor()
})

it('a group that is made late, or left late, takes nobody out of what he does', async () => {
  const page = await app.signedIn('chenzhiyuan')
  await pickForGroup(page, ['周敏', '孙倩'])
  const line = await chatLine(page)
  // The request to make the group stays in the page while its maker goes back; after the release
  // the finished group still has to open.
  await line.hold()
  await button(page, '确定').click()
  await page.goBack()
  await page.getByRole('status').filter({ hasText: '正在加载...' }).waitFor()
  await line.release()
  // Three members: the two who were picked and the one who made the group.
  await top(page).getByRole('heading', { name: '陈志远、周敏、孙倩(3)' }).waitFor()

  await button(page, '详情').click()
  const field = (name: string) => top(page).getByLabel(name)
  await field('群名称').fill('钢筋')
  await line.hold()
  // Enter stores the first name, but the request is held while a longer one is typed. The late
  // answer must not put the shorter name back.
  await field('群名称').press('Enter')
  await field('群名称').fill('钢筋复核')
  await line.release()
  await page.getByText('已保存').waitFor()
  expect(await field('群名称').inputValue()).toBe('钢筋复核')
  // What cannot be stored stays where it was typed
  await field('群公告').fill('每天下班前汇总')
  app.backend.fault({ match: 'POST /admin/im/put_group_announcement', drop: true })
  // Storing fails on the way out, so the page has to stay open with the text in its field.
  await button(page, '返回').click()
  await page.getByText('没有').first().waitFor()
  expect(await field('群公告').inputValue()).toBe('每天下班前汇总')
  app.backend.clearFaults()
  // With the fault gone the same way out is tried again. The heading then also shows that the name
  // typed during the wait was stored.
  await field('群公告').focus()
  await button(page, '返回').click()
  await top(page).getByRole('heading', { name: '钢筋复核(3)' }).waitFor()

  await button(page, '详情').click()
  await expect.poll(() => field('群公告').inputValue()).toBe('每天下班前汇总')
  await button(page, '退出群聊').click()
  // Held until the user has gone back by himself; the late answer must still leave him at the list
  // of chats.
  await line.hold()
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await page.goBack()
  await line.release()
  await top(page).locator('.chat').first().waitFor()
})

it('a group is made once and left once, also when the answer is lost', async () => {
  const page = await app.signedIn('chenzhiyuan')
  const line = await chatLine(page)
  // Losing an answer also closes the socket, so the next try waits for the connection notice to
  // go. The message has to go too, or a later wait would find the old one.
  const failed = async () => {
    await page.getByText('没有成功').waitFor()
    await page.locator('.connection').waitFor({ state: 'detached' })
    await page.getByText('没有成功').waitFor({ state: 'detached' })
  }
  await pickForGroup(page, ['李国栋', '孙倩'])
  // The server does make the group, but the page does not learn of it. Confirming again must lead
  // to that same group, which the single entry in the list shows.
  await line.loseAnswer('createGroup')
  await button(page, '确定').click()
  await failed()
  await button(page, '确定').click()
  await button(page, '详情').click()
  const listed = page.locator('.chat').filter({ hasText: '陈志远、李国栋、孙倩' })
  expect(await listed.count()).toBe(1)

  const leave = async () => {
    await button(page, '退出群聊').click()
    await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  }
  // The same for leaving: the second request comes from somebody who may be out already, and it
  // has to end as a success.
  await line.loseAnswer('changeGroup')
  await leave()
  await failed()
  await leave()
  await top(page).locator('.chat').first().waitFor()
  await expect.poll(() => listed.count()).toBe(0)
})

it('forwards what was said, in its order, and to nobody more than it says', async () => {
  const [lin, zhou, sun] = await Promise.all(['admin', 'zhoumin', 'sunqian'].map(app.signedIn))
  await Promise.all([open(lin, '周敏'), open(zhou, '林远航'), open(sun, '林远航')])
  await say(lin, '先别告诉别人')
  // The next message carries a quotation, so forwarding it could pass on more than its own words.
  await choose(lin, '先别告诉别人', '引用')
  await say(lin, '下午三点再说')
  await say(zhou, '发错的另一句')
  await choose(lin, '先别告诉别人', '复制')
  await lin.getByText('复制成功').waitFor()
  // The menu is open on a message when its writer recalls it, and has to close by itself.
  await said(lin, '发错的另一句').click({ button: 'right' })
  await lin.getByRole('menu').waitFor()
  await choose(zhou, '发错的另一句', '撤回')
  await lin.getByRole('menu').waitFor({ state: 'detached' })
  await say(zhou, '发错的一句')
  // Picked in another order than said: the later message first, then the earlier one. The third is
  // recalled while it is selected.
  await choose(lin, '下午三点再说', '多选')
  await said(lin, '先别告诉别人').click()
  await said(lin, '发错的一句').click()
  await choose(zhou, '发错的一句', '撤回')
  // Two recalls, the one under the open menu and the one within the selection.
  await expect.poll(() => said(lin, '周敏撤回了一条消息').count()).toBe(2)
  // The selection takes no menu that would end it
  await said(lin, '先别告诉别人').click({ button: 'right' })
  expect(await lin.getByRole('menuitem').count()).toBe(0)

  await button(lin, '逐条转发').click()
  await top(lin).getByPlaceholder('请输入搜索内容').fill('sunqian')
  await top(lin).locator('.pick-row').filter({ hasText: '孙倩', visible: true }).click()
  await button(lin, '发送').click()
  await said(sun, '下午三点再说').waitFor()
  const heard = await top(sun).getByRole('log').innerText()
  // What was said first has to stand first, although it was picked second.
  expect(heard.indexOf('先别告诉别人')).toBeLessThan(heard.indexOf('下午三点再说'))
  expect(heard).not.toContain('发错的一句')
  // The forwarded answer comes without the message it quoted.
  expect(await top(sun).locator('.quote').count()).toBe(0)
})

it('the field takes what a keyboard composes, and its emoji panel works at the cursor', async () => {
  const page = await app.signedIn('admin')
  // As at a desk, where the enter key sends
  await page.evaluate(() => {
    // Only the question for a fine pointer is answered with yes, by asking for "all" instead.
    // Without bind, the detached function would throw when called.
    const match = matchMedia.bind(window)
    window.matchMedia = (query) => match(query === '(pointer: fine)' ? 'all' : query)
  })
  await open(page, GROUP)
  await box(page).fill('gangjin')
  // Browsers report key code 229 for a key that an input method is handling, and 13 for a plain
  // Enter. The first only confirms a composition, so the text must stay; the second sends.
  const enter = (keyCode: number) => box(page).dispatchEvent('keydown', { key: 'Enter', keyCode })
  await enter(229)
  expect(await box(page).inputValue()).toBe('gangjin')
  await enter(13)
  await said(page, 'gangjin').waitFor()

  await box(page).pressSequentially('明天用 ')
  const keyboard = await page.context().newCDPSession(page)
  // Over the DevTools protocol the text stays in composition, as with a real input method. Sending
  // has to take it along, and must leave nothing behind in the field.
  await keyboard.send('Input.imeSetComposition', { text: 'C30', selectionStart: 3, selectionEnd: 3 })
  await button(page, '发送').click()
  await said(page, '明天用 C30').waitFor()
  expect(await box(page).inputValue()).toBe('')

  await box(page).fill('请到三号楼现场')
  await box(page).press('Home')
  // The cursor now stands after 请到. The emoji goes in there; the first deletion takes it whole,
  // though it is two UTF-16 units, and the second takes 到, which leaves 请三号楼现场.
  for (let i = 0; i < 2; i++) await box(page).press('ArrowRight')
  await button(page, '表情').click()
  await button(page, '😀').click()
  await button(page, '👷').waitFor({ state: 'detached' })
  await button(page, '删除').click()
  await button(page, '删除').click()
  expect(await box(page).inputValue()).toBe('请三号楼现场')
})

it('a draft belongs to the device on which it is written', async () => {
  const [phone, pad] = await Promise.all([app.signedIn('admin'), app.signedIn('admin')])
  // Both devices have the same chat open, and the phone's field stays empty throughout.
  await Promise.all([open(phone, '孙倩'), open(pad, '孙倩')])
  await box(phone).waitFor()
  await box(pad).fill('在平板上写到一半')
  await pad.goBack()
  const draft = (page: Page) => top(page).locator('.chat').filter({ hasText: '[草稿] 在平板上写到一半' })
  // It has reached the server, and the phone
  await draft(await app.signedIn('admin')).waitFor()
  // Leaving the chat with an empty field must not wipe the draft written on the other device.
  await phone.goBack()
  await top(phone).locator('.chat').first().waitFor()
  await draft(phone).waitFor()
})

it('what follows a file arrives behind it, and a file that went with the app has to be chosen again', async () => {
  const [lin, zhou] = await Promise.all([app.signedIn('admin'), app.signedIn('zhoumin')])
  await Promise.all([open(lin, '周敏'), open(zhou, '林远航')])
  const send = async (name: string) => {
    const chooser = lin.waitForEvent('filechooser')
    await button(lin, '文件').click()
    await (await chooser).setFiles({ name, mimeType: '', buffer: Buffer.alloc(2048) })
  }
  // The first upload takes 1.5 seconds, is stored, and still loses its answer. Meanwhile the
  // second file and the text could overtake it.
  app.backend.fault({ match: 'POST /media', delay: 1500, times: 1, acts: true, drop: true })
  await button(lin, '更多').click()
  await send('施工图.pdf')
  await send('说明.pdf')
  await top(lin).getByRole('log').getByText('说明.pdf').waitFor()
  await say(lin, '请按这两份做')
  // The text was sent last, so once it is here the files must be as well.
  await said(zhou, '请按这两份做').waitFor()
  const heard = await top(zhou).getByRole('log').innerText()
  const places = ['施工图.pdf', '说明.pdf', '请按这两份做'].map((text) => heard.indexOf(text))
  // Equal to its sorted copy means in order. A missing first file would give -1 and still pass,
  // which the next check rules out.
  expect(places).toEqual(places.toSorted((a, b) => a - b))
  expect(places[0]).toBeGreaterThan(0)

  await lin.context().setOffline(true)
  await button(lin, '更多').click()
  await send('隧道.pdf')
  await top(lin).getByRole('log').getByText('隧道.pdf').waitFor()
  // Nine seconds per upload make sure that the reload comes while the file is still on its way.
  app.backend.fault({ match: 'POST /media', delay: 9000 })
  await lin.context().setOffline(false)
  await lin.reload()
  const resend = button(lin, '发送失败，点击重发')
  await resend.waitFor()
  // Without a network the resend button answers with the connection problem; only with the server
  // in reach does it ask for the file to be chosen again.
  await lin.context().setOffline(true)
  await resend.click()
  await lin.getByText('没有连上服务器').waitFor()
  await lin.context().setOffline(false)
  await expect
    .poll(async () => {
      // Pressed again at each attempt, because the connection may need a while to return.
      await resend.click()
      return lin.getByText('请重新选择').count()
    })
    .toBe(1)
})

it('a photo that is tapped twice stays open, under its own number', async () => {
  const page = await app.signedIn('sunqian')
  await open(page, '林远航')
  await button(page, '更多').click()
  const chooser = page.waitForEvent('filechooser')
  await button(page, '相册').click()
  const buffer = readFileSync('public/static/task.png')
  await (
    await chooser
  ).setFiles(['1', '2', '3'].map((name) => ({ name: `${name}.png`, mimeType: 'image/png', buffer })))
  const photos = button(page, '图片')
  await expect.poll(() => photos.count()).toBe(3)
  await expect.poll(() => top(page).getByRole('status', { name: '正在发送' }).count()).toBe(0)

  // On a busy machine the second tap takes its time
  const now = Date.now()
  // Date stands still while timers go on, so both taps seem to happen at one instant however slow
  // the machine is.
  await page.clock.setFixedTime(now)
  const number = page.getByText('3 / 3')
  const tap = () => page.touchscreen.tap(195, 422)
  await photos.last().tap()
  await number.waitFor()
  // No time has passed since the opening tap, so this one must not close the photo.
  await tap()
  // A tap on a photo counts once no other has followed it
  await page.evaluate(() => new Promise((done) => setTimeout(done, 300)))
  expect(await number.count()).toBe(1)
  // A second later by the page's clock, the same tap counts as one of its own and closes the
  // photo.
  await page.clock.setFixedTime(now + 1000)
  await tap()
  await number.waitFor({ state: 'detached' })
  // The first tap has closed the panel, too
  await button(page, '相册').waitFor({ state: 'detached' })
})

it('a tap plays and pauses a video that one has swiped to', async () => {
  const page = await app.signedIn()
  await open(page, GROUP)
  await button(page, '图片').last().tap()
  await page.getByText('1 / 2').waitFor()
  // Until the photo has come to rest, no finger would be that quick
  await page.locator('.media-preview img').tap({ trial: true })
  await swipe(page, { from: { x: 330, y: 422 }, x: -260 })
  await page.getByText('2 / 2').waitFor()
  const video = page.locator('.media-preview video')
  // A short film would otherwise end and be paused without a tap.
  await video.evaluate((film: HTMLVideoElement) => (film.loop = true))
  // The preview has been open long enough for a tap to close it
  await page.clock.setFixedTime(Date.now() + 1000)
  // The film starts out still, so three taps play, pause and play it. It is left running for the
  // swipe below, which has to stop it.
  for (const paused of [false, true, false]) {
    await page.touchscreen.tap(195, 422)
    await page.evaluate(() => new Promise((done) => setTimeout(done, 300)))
    expect(await video.evaluate((film: HTMLVideoElement) => film.paused)).toBe(paused)
  }
  await swipe(page, { from: { x: 60, y: 300 }, x: 260 })
  await page.getByText('1 / 2').waitFor()
  expect(await video.evaluate((film: HTMLVideoElement) => film.paused)).toBe(true)
})

it('a voice falls silent with the chat in which it could be stopped', async () => {
  const page = await app.signedIn('chenzhiyuan')
  await page.evaluate(() => {
    // The element that plays is kept as a global, where the test can ask for its state, and looped
    // so that silence cannot come from its end.
    const { play } = HTMLMediaElement.prototype
    HTMLMediaElement.prototype.play = function () {
      this.loop = true
      Object.assign(globalThis, { voice: this })
      return play.call(this)
    }
  })
  await open(page, '刘建华')
  await voices(page).last().click()
  const isSilent = () => page.evaluate('voice.paused')
  // Playback has to be under way first, or the silence checked at the end would prove nothing.
  await expect.poll(isSilent).toBe(false)
  await app.open(page, '/views/hr/HrAddressBook/index')
  await top(page).getByText('文件传输助手').click()
  await top(page)
    .getByRole('heading', { name: /^文件传输助手/ })
    .waitFor()
  expect(await isSilent()).toBe(true)
})

it('each browser tab comes back with its own chat', async () => {
  const one = await app.signedIn('admin')
  await open(one, '周敏')
  await box(one).waitFor()
  // A tab in the same context shares local storage with the first but has its own session storage.
  const other = await one.context().newPage()
  await other.goto(app.backend.url)
  await login(other, 'admin')
  await open(other, '孙倩')
  await box(other).waitFor()
  // The other tab opened its chat last, so a memory shared by both would bring back the wrong one
  // here.
  await one.reload()
  await top(one).getByRole('heading', { name: /^周敏/ }).waitFor()
})
