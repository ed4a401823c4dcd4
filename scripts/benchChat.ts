/*
 * Measures the chat in two ways against the large back end. One half drives the pages in a browser
 * and times what a user sees, such as the list after a restart or a conversation being opened; the
 * other signs in two ChatClients in this Node process and times their calls without any page. The
 * page half has to scroll through the whole conversation once before it times the reopening, and
 * the client half first fetches the older messages, so both then work on a full store.
 */
import type { Browser, Page } from 'playwright-core'
import { WebSocket } from 'ws'
import type { Backend } from '../server/index'
import { ChatClient } from '../src/wfc/proto/client'
import { login, median, phone, report, RUNS, scroll } from './benchTools'

const LOG = '施工日志汇总'

async function medianOf(run: () => Promise<number>, rounds = RUNS): Promise<string> {
  const times: number[] = []
  for (let i = 0; i < rounds; i++) times.push(await run())
  const time = median(times)
  // Below 10 ms two decimals are kept: 3.456 gives 3.46 ms, while 12.6 gives 13 ms.
  return `${time < 10 ? time.toFixed(2) : time.toFixed(0)} ms`
}

// --- what the user sees

/** From the empty page to the first row, with everything read from the phone's own store. */
async function restart(page: Page): Promise<number> {
  await page.reload()
  const shown = await page.waitForFunction(() => Reflect.get(window, 'listShown') as number | undefined)
  await page.waitForLoadState('networkidle')
  return (await shown.jsonValue())!
}

/** From the tap to the frame in which the newest message stands. */
async function openLog(page: Page): Promise<number> {
  const time = await page
    .locator('.chat')
    .filter({ hasText: LOG })
    .evaluate(async (row) => {
      // Timed inside the page, so the round trips between this process and the browser are not
      // counted.
      const start = performance.now()
      if (row instanceof HTMLElement) row.click()
      while (!document.querySelector('[role=log] .bubble')) await new Promise(requestAnimationFrame)
      // The callback runs before its frame is painted, so one more is awaited to let the bubble
      // appear.
      await new Promise(requestAnimationFrame)
      return performance.now() - start
    })
  await page.waitForLoadState('networkidle')
  return time
}

async function closeLog(page: Page): Promise<void> {
  await page.goBack()
  // Without this wait the next openLog would find a bubble of the old page and stop at once.
  await page.getByRole('log').waitFor({ state: 'detached' })
}

export async function benchChatPages(browser: Browser, { url }: Backend): Promise<void> {
  const { page } = await phone(browser)
  await login(page, url)
  await page.locator('.chat').first().waitFor()
  // Takes effect from the next load on, so each reload in restart sets both times anew.
  await page.addInitScript(() => {
    const look = new MutationObserver(() => {
      const row = document.querySelector('.chat')
      if (!row) return
      look.disconnect()
      // listOpened is read in the frame callback, after both observers have run, so it is there
      // even when the list and its first row arrive in one change.
      requestAnimationFrame((now) => Reflect.set(window, 'listShown', now - Reflect.get(window, 'listOpened')))
    })
    const wait = new MutationObserver(() => {
      if (!document.querySelector('.listing')) return
      wait.disconnect()
      Reflect.set(window, 'listOpened', performance.now())
    })
    for (const observer of [wait, look]) observer.observe(document, { childList: true, subtree: true })
  })
  report('1,000 conversations: opened after a restart', await medianOf(() => restart(page)))
  report('… while scrolling, usual and slow frame', await scroll(page, 5))

  await page.reload()
  await page.locator('.chat').filter({ hasText: LOG }).waitFor()
  await openLog(page)
  report('10,000 messages: scrolling up to the first, usual and slow frame', await scroll(page, 90, -800))
  await closeLog(page)
  const reopen = async () => {
    const time = await openLog(page)
    await closeLog(page)
    return time
  }
  report('… opened, with all of them on the phone', await medianOf(reopen))
  await openLog(page)
  report('… while scrolling, usual and slow frame', await scroll(page, 5, -400))
  await page.context().close()
}

// --- what the browser's chat plugin answers

Object.assign(globalThis, { WebSocket })
const events = new EventTarget()

async function signIn({ url, port }: Backend, imOpenId: string): Promise<ChatClient> {
  const body = JSON.stringify({ imOpenId, sign: 'korvane-im-dev' })
  const headers = { 'Content-Type': 'application/json' }
  const answer = await fetch(`${url}/im/ext/loginWithImOpenId`, { method: 'POST', headers, body })
  const { result } = await answer.json()
  // Prefixes each event with the user, so the two clients can share one EventTarget: "chenzhiyuan
  // onReceiveMessage" is not raised by li's client.
  const raise = (name: string): boolean => events.dispatchEvent(new Event(`${imOpenId} ${name}`))
  const client = new ChatClient({ clientId: imOpenId, platform: 2, raise })
  client.connect(`localhost:${port}`, result.userId, result.token)
  while (client.getConnectionStatus() !== 1) await new Promise((resolve) => setTimeout(resolve, 5))
  return client
}

export async function benchChatPlugin(backend: Backend): Promise<void> {
  const [chen, li] = await Promise.all([signIn(backend, 'chenzhiyuan'), signIn(backend, 'liguodong')])
  const log = JSON.stringify({ type: 1, target: 'grp_large_log', line: 0 })
  const oldest = (): string => JSON.parse(chen.getMessages(log, [], 0, true, 20_000, ''))[0].messageUid
  const older = (): Promise<string> =>
    new Promise((ok, fail) => chen.getRemoteMessages(log, oldest(), 1000, ok, fail, []))
  // Each call asks for up to 1,000 messages before the oldest one held; an empty list, '[]', means
  // the beginning is reached.
  while ((await older()) !== '[]');

  const say = (): Promise<void> =>
    new Promise((resolve, reject) => {
      // Listens before sending, so a quick delivery is not missed; once removes the listener, or
      // they would pile up over the 21 rounds.
      events.addEventListener('chenzhiyuan onReceiveMessage', () => resolve(), { once: true })
      const payload = JSON.stringify({ type: 1, searchableContent: '收到', mentionedType: 0 })
      li.sendMessage(log, payload, [], 0, undefined, undefined, undefined, reject)
    })
  const time = (what: string, run: () => unknown) =>
    medianOf(async () => {
      const start = performance.now()
      await run()
      return performance.now() - start
    }, 21).then((figure) => report(what, figure))

  await time('chat plugin: newest page of 10,000 messages', () => chen.getMessages(log, [], 0, true, 20, ''))
  await time('… list of 1,000 conversations', () => chen.getConversationList([0, 1, 3], [0]))
  await time('… message from one phone to the other', say)
  await time('… search in the conversation', () => chen.searchMessage(log, '日志 1234'))
  await time('… search in all conversations', () => chen.searchConversation('出勤', [0, 1, 2], [0, 1, 2]))
  await Promise.all([chen.disconnect(), li.disconnect()])
}
