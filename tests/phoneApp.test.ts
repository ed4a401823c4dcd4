/*
 * Runs the app inside a simulated phone host and checks that chat, files, recording and notices
 * all go through it. `playPhoneApp` is injected into the page before the app starts and puts two
 * objects on `window`: the host that the app uses, and `played`, through which the test looks in
 * and sends messages. The calls worth checking are appended to `asked` in the order they happen,
 * and the test compares that list as a whole at the end.
 */
import { expect, it } from 'vitest'
import type { PhoneApp } from '../src/platform/phoneApp'
import { login, useApp } from './app'

const app = useApp()

interface Played {
  /** what the page has asked of the phone */
  asked: unknown[][]
  receive(texts: string[]): void
}
/**
 * Exists only inside the page, so it can be used in functions passed to `page.evaluate` and
 * nowhere else in the test.
 */
declare const played: Played

/** Runs in the page. Its chat plugin knows one conversation and nothing else. */
function playPhoneApp(): void {
  const asked: unknown[][] = []
  const conversation = { type: 1, target: 'site', line: 0 }
  let listener: (record: unknown) => void
  const raise = (name: string, ...args: unknown[]) => listener({ name, args })
  let id = 0
  const known: Record<string, unknown> = {
    getClientId: () => 'phone',
    getConnectionStatus: () => -1,
    // The timer lets `connect` return before the event is raised, and `listener` must have been
    // set by `listen` by then.
    connect: () => setTimeout(() => raise('onConnectionStatusChange', 1)),
    getConversationList: () => JSON.stringify([{ conversation, timestamp: Date.now() }]),
    sendMessage(_to: string, payload: string, _users: [], _zero: 0, prepare: (pair: number[]) => void) {
      asked.push(['send', JSON.parse(payload).localMediaPath])
      // Hands back a message id and a time, as the number pair that the callback takes. The
      // counter is shared with received messages, so ids do not repeat.
      prepare([++id, Date.now()])
    },
  }
  // A method missing from `known` still gives a function, one that returns an empty string, so the
  // app can call more of the plugin than is listed here.
  const chat = new Proxy({}, { get: (_, name: string) => known[name] ?? (() => '') })
  let stopped: (path: string, milliseconds: number) => void

  const korvaneHost: PhoneApp = {
    version: '1.0.0',
    plugins: {
      get: (name) => (name === 'wf-uni-wfc-client' ? chat : undefined),
      listen: (_event, handler) => (listener = handler),
    },
    files: {
      pathOf: async (_file, name) => `/data/${name}`,
      addressOf: () => '/static/task.png',
      save: async (_file, name) => `/kept/${name}`,
      open: (path) => asked.push(['open', path]),
    },
    recorder: {
      permission: async () => 1,
      start(settings, onStop) {
        asked.push(['record', settings])
        // `stop` reports through this callback, so it works only after `start`. Its 3700
        // milliseconds are shown as 3 seconds.
        stopped = onStop
      },
      stop: () => stopped('/data/voice.mp3', 3700),
    },
    notify(_title, body) {
      asked.push(['notify', body])
      // Thrown after the text is recorded. The second message must still be announced although the
      // first notice has failed.
      throw new Error('notices are switched off')
    },
  }
  const receive: Played['receive'] = (texts) => {
    // The page has to count as hidden, the state in which the test expects notices for new
    // messages.
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' })
    const record = (searchableContent: string) => ({
      conversation,
      from: 'peer',
      direction: 1,
      status: 5,
      messageId: ++id,
      timestamp: Date.now(),
      content: { type: 1, searchableContent },
    })
    raise('onReceiveMessage', JSON.stringify(texts.map(record)), false)
  }
  Object.assign(window, { korvaneHost, played: { asked, receive } })
}

it('a phone app brings its own chat plugin, files, recorder and notices', async () => {
  const page = await app.phone()
  // Playwright sends the function to the page as source text, so it may use nothing from this
  // module. It takes effect with the reload below.
  await page.addInitScript(playPhoneApp)
  await page.reload()
  await login(page, 'admin')
  await page.locator('.chat').getByRole('heading', { name: '群聊' }).click()

  await page.getByRole('button', { name: '更多', exact: true }).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '文件' }).click()
  await (await chooser).setFiles({ name: '进度.xlsx', mimeType: '', buffer: Buffer.alloc(8) })
  await page.getByRole('log').getByText('进度.xlsx').click()
  // Sending gives one entry and opening the second. Waiting for both keeps the recording that
  // follows from getting in between.
  await expect.poll(() => page.evaluate(() => played.asked.length)).toBe(2)

  await page.getByRole('button', { name: '语音', exact: true }).click()
  await page.getByRole('button', { name: '按住说话' }).hover()
  await page.mouse.down()
  await page.getByText('正在录音').waitFor()
  await page.mouse.up()
  await page.getByRole('button', { name: '语音 3 秒' }).waitFor()

  await page.evaluate(() => played.receive(['一', '二 :smile:']))
  await page.getByRole('log').getByText('二 😄').waitFor()
  // The notices carry the raw text with `:smile:`, while the log above shows the emoji.
  expect(await page.evaluate(() => played.asked)).toEqual([
    ['send', '/data/进度.xlsx'],
    ['open', '/kept/进度.xlsx'],
    ['record', { duration: 60_000, sampleRate: 44_100, format: 'mp3' }],
    ['send', '/data/voice.mp3'],
    ['notify', '一'],
    ['notify', '二 :smile:'],
  ])
})
