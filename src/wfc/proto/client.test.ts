/*
 * Runs complete chat clients against a backend started in the same process and checks what the
 * people at both ends see. A `Phone` wraps one client, records its events and turns its callbacks
 * into promises, while `Line` replaces the global WebSocket so that a test can break connections.
 * Most effects reach the other side later, hence the many `waitFor` calls before an expectation.
 * The backend lives through all tests, but the two standard phones are created anew for each, so a
 * conversation can already hold messages of an earlier test.
 */
import 'fake-indexeddb/auto'
import { request } from 'node:http'
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { startBackend, type Backend } from '../../../server/index'
import { ChatClient } from './client'
import { Connection } from './connection'
import { MemberKind, type MemberRecord } from './protocol'
import type { StoredMessage } from './chats'

/** A line that can be cut, kept down, and broken off just after a message has gone out. */
class Line extends WebSocket {
  static down = false
  static breakAfterSend = false
  static lines = new Set<Line>()

  constructor(url: string) {
    // While `down` is set, new lines go to a port where no server is expected, so that connecting
    // fails.
    super(Line.down ? 'ws://localhost:1' : url)
    Line.lines.add(this)
  }

  override send(text: string): void {
    // The callback runs once the text has been written, so the message can reach the server
    // although the line breaks before the client is done with it. The flag is cleared first, so
    // only one send breaks its line and a repetition gets through.
    super.send(text, () => {
      if (!Line.breakAfterSend || !text.includes('"call":"send"')) return
      Line.breakAfterSend = false
      setTimeout(() => this.terminate())
    })
  }
}

let backend: Backend
beforeAll(async () => {
  // Must come before the first phone connects; a socket opened earlier would not be a `Line`.
  vi.stubGlobal('WebSocket', Line)
  backend = await startBackend()
})
afterAll(() => backend.close())

function login(imOpenId: string): Promise<{ userId: string; token: string }> {
  return new Promise((resolve, reject) => {
    const body = JSON.stringify({ imOpenId, sign: 'korvane-im-dev', clientId: 'test', platform: 2 })
    const call = request(`${backend.url}/im/ext/loginWithImOpenId`, { method: 'POST' }, async (answer) => {
      const parts: Buffer[] = []
      for await (const part of answer) parts.push(part)
      resolve(JSON.parse(String(Buffer.concat(parts))).result)
    })
    call.on('error', reject)
    call.end(body)
  })
}

type Call = (...args: unknown[]) => void

class Phone {
  readonly events: { name: string; args: unknown[] }[] = []
  readonly plugin = new ChatClient({
    clientId: 'test',
    platform: 2,
    // Events are recorded in a microtask, so a test sees them only after it has awaited something.
    raise: (name, ...args) => queueMicrotask(() => this.events.push({ name, args })),
  })

  constructor(readonly id: string) {}

  async start(): Promise<this> {
    const { userId, token } = await login(this.id)
    // A phone may be started again: the client only wakes its session if the login data are
    // unchanged, and opens a new one otherwise.
    this.plugin.connect(`localhost:${backend.port}`, userId, token)
    await vi.waitFor(() => expect(this.plugin.getConnectionStatus()).toBe(1))
    return this
  }

  /** Texts of all messages that arrived as events. */
  get heard(): string[] {
    return this.events
      .filter(({ name }) => name === 'onReceiveMessage')
      .flatMap(({ args }) => JSON.parse(String(args[0])) as StoredMessage[])
      .map(({ content }) => content.searchableContent ?? `#${content.type}`)
  }

  messages(conv: string): StoredMessage[] {
    // Starting at 0 and going back gives the newest 1000 messages, oldest first; the empty list
    // and the empty user filter nothing.
    return JSON.parse(this.plugin.getMessages(conv, [], 0, true, 1000, ''))
  }

  texts(conv: string): string[] {
    // A message without a searchable text appears as its type, so a notification of type 104 reads
    // `#104`.
    return this.messages(conv).map(({ content }) => content.searchableContent ?? `#${content.type}`)
  }

  unread(conv: string) {
    return JSON.parse(this.plugin.getConversationInfo(conv)).unreadCount
  }

  say(conv: string, text: string, more = {}): Promise<string> {
    // `more` is spread last and so replaces defaults: `{ type: 91 }` turns the text into a signal.
    const payload = JSON.stringify({
      type: 1,
      searchableContent: text,
      mentionedType: 0,
      mentionedTargets: [],
      ...more,
    })
    // Resolves with the uid that the server gave the message and rejects with the error code.
    return new Promise((resolve, reject) =>
      this.plugin.sendMessage(conv, payload, [], 0, undefined, undefined, ([uid]) => resolve(uid), reject),
    )
  }

  /** Runs a call whose last arguments are the two callbacks. */
  ask(call: (ok: Call, fail: Call) => void): Promise<unknown> {
    return new Promise((resolve, reject) => call(resolve, reject))
  }
}

const chatWith = (target: string): string =>
  JSON.stringify({ type: 0, conversationType: 0, target, line: 0, _target: {} })
const inGroup = (target: string): string => JSON.stringify({ type: 1, conversationType: 1, target, line: 0 })
const none = '""'

let gao: Phone
let tian: Phone
beforeEach(async () => {
  gao = await new Phone('gupan').start()
  tian = await new Phone('tianxiufang').start()
})
afterEach(async () => {
  // Clock, spies and line are restored before the phones disconnect, so nothing of a test's setup
  // reaches the next one.
  vi.useRealTimers()
  vi.restoreAllMocks()
  Line.down = false
  await Promise.all([gao.plugin.disconnect(), tian.plugin.disconnect()])
})

test('two people talk: receive, read, recall and delete', async () => {
  const [toTian, toGao] = [chatWith('tianxiufang'), chatWith('gupan')]
  // A signal reaches whoever is there and stays nowhere
  await gao.say(toTian, '正在输入', { type: 91 })
  const first = await gao.say(toTian, '浇筑几点开始？')
  const second = await gao.say(toTian, '发错了')
  // Above 2^53 a JavaScript number no longer holds every integer, which is why uids travel and are
  // compared as texts.
  expect(BigInt(first) > 2n ** 53n).toBe(true)
  await vi.waitFor(() => expect(tian.heard).toEqual(['正在输入', '浇筑几点开始？', '发错了']))
  // Three messages were heard, but the signal neither counts as unread nor takes a place in the
  // conversation.
  expect(tian.unread(toGao).unread).toBe(2)
  // Direction 1 with status 5 is a received, unread message; the sender keeps the same uid with
  // direction 0 and status 1.
  expect(tian.messages(toGao)[0]).toMatchObject({ messageUid: first, direction: 1, status: 5, from: 'gupan' })
  expect(gao.messages(toTian)[0]).toMatchObject({ messageUid: first, direction: 0, status: 1 })
  expect(gao.heard).toEqual([])

  await gao.ask((ok, fail) => gao.plugin.recall(second, ok, fail))
  await vi.waitFor(() => expect(tian.events.at(-1)).toEqual({ name: 'onRecallMessage', args: ['gupan', second] }))
  // A recalled message keeps its place: its content becomes type 80 with the id of the person who
  // recalled it, and the unread count falls from 2 to 1.
  expect(tian.messages(toGao)[1].content).toMatchObject({ type: 80, content: 'gupan' })
  expect(tian.unread(toGao).unread).toBe(1)

  tian.plugin.clearConversationUnreadStatus(toGao)
  expect(tian.unread(toGao).unread).toBe(0)
  // Reading is told to the sender as a time, which equals that of the newest message in the
  // conversation.
  await vi.waitFor(() =>
    expect(JSON.parse(gao.plugin.getConversationRead(toTian)).tianxiufang).toBe(tian.messages(toGao)[1].timestamp),
  )
  expect(JSON.parse(gao.plugin.getConversationDelivery(toTian)).tianxiufang).toBeGreaterThan(0)

  await gao.ask((ok, fail) => gao.plugin.deleteRemoteMessage(first, ok, fail))
  await vi.waitFor(() => expect(tian.texts(toGao)).toEqual(['#80']))
  // Tian did not send this message, and the refusal arrives as code 13.
  await expect(tian.ask((ok, fail) => tian.plugin.recall(second, ok, fail))).rejects.toBe(13)
})

test('a group: mention, new member, removed member', async () => {
  const create = (ok: Call, fail: Call): void =>
    gao.plugin.createGroup('', 2, '样板段', '', '', ['gupan', 'tianxiufang'], '', [0], none, ok, fail)
  const id = String(await gao.ask(create))
  const group = inGroup(id)
  await vi.waitFor(() => expect(tian.heard).toEqual(['#104']))
  // The notification about the new group is stored but does not count as unread.
  expect(tian.unread(group)).toEqual({ unread: 0, unreadMention: 0, unreadMentionAll: 0 })

  await gao.say(group, '@田秀芳 请复核', { mentionedType: 1, mentionedTargets: ['tianxiufang'] })
  await gao.say(group, '@所有人 开会', { mentionedType: 2 })
  // A mention counts only in its own counter, so the plain count stays 0 after two messages.
  await vi.waitFor(() => expect(tian.unread(group)).toEqual({ unread: 0, unreadMention: 1, unreadMentionAll: 1 }))
  // In order: the creation notice (5, unread), the personal mention (3) and the one for everybody
  // (4).
  expect(tian.messages(group).map(({ status }) => status)).toEqual([5, 3, 4])

  const shi = await new Phone('shilei').start()
  await tian.ask((ok, fail) => tian.plugin.addGroupMembers(id, ['shilei'], '', [0], none, ok, fail))
  await vi.waitFor(() => expect(shi.texts(group)).toEqual(['#105']))
  // Removed members stay in the list with a type of their own; the parentheses make them visible
  // in the expectations.
  const memberIds = (phone: Phone): string[] =>
    JSON.parse(phone.plugin.getGroupMembers(id, false)).map(({ memberId, type }: MemberRecord) =>
      type === MemberKind.removed ? `(${memberId})` : memberId,
    )
  expect(memberIds(shi)).toEqual(['gupan', 'tianxiufang', 'shilei'])

  const kick = (phone: Phone, whom: string): Promise<unknown> =>
    phone.ask((ok, fail) => phone.plugin.kickoffGroupMembers(id, [whom], [0], none, ok, fail))
  // An ordinary member could add Shi Lei above but may not remove him; the creator may.
  await expect(kick(tian, 'shilei')).rejects.toBe(13)
  await kick(gao, 'shilei')
  await vi.waitFor(() => expect(memberIds(tian)).toEqual(['gupan', 'tianxiufang', '(shilei)']))
  await gao.say(group, '继续')
  await vi.waitFor(() => expect(tian.texts(group).at(-1)).toBe('继续'))
  // Checked after Tian has the later message: Shi Lei's chat ends with the notice of the removal,
  // and it begins with that of the joining.
  expect(shi.texts(group)).toEqual(['#105', '#106'])
  await expect(shi.say(group, '还在吗')).rejects.toBe(13)
  await shi.plugin.disconnect()
})

test('a lost line loses nothing and repeats nothing', async () => {
  const [toTian, toGao] = [chatWith('tianxiufang'), chatWith('gupan')]
  // Earlier tests may have left messages here, so the expectations build on this starting point.
  const before = tian.texts(toGao)
  Line.breakAfterSend = true
  // Resolves although the line breaks just after sending; the next expectation finds the message
  // exactly once.
  await gao.say(toTian, '回执丢失')
  await vi.waitFor(() => expect(tian.texts(toGao)).toEqual([...before, '回执丢失']))

  Line.down = true
  // A copy fixes which lines are cut, since looping over the set itself would also visit lines
  // added meanwhile.
  const sockets = [...Line.lines]
  const phones = [gao, tian]
  for (const line of sockets) line.terminate()
  await vi.waitFor(() => expect(phones.map(({ plugin }) => plugin.getConnectionStatus())).not.toContain(1))
  // Not awaited yet: without a line both messages wait with status 0 and are accepted only after
  // the reconnection.
  const waiting = [gao.say(toTian, '断网一'), gao.say(toTian, '断网二')]
  expect(gao.messages(toTian).at(-1)).toMatchObject({ status: 0 })
  // Pinned while offline; the restarted phone at the end must still know it.
  tian.plugin.setConversationTop(toGao, 1)
  Line.down = false
  await gao.start()
  await Promise.all(waiting)
  await gao.say(toTian, '恢复后')
  await tian.start()
  await vi.waitFor(() => expect(tian.texts(toGao)).toEqual([...before, '回执丢失', '断网一', '断网二', '恢复后']))
  expect(gao.texts(toTian)).toEqual(tian.texts(toGao))
  // The same phone has recorded events throughout the test, so a message delivered twice would
  // show up here.
  expect(tian.heard).toEqual(['回执丢失', '断网一', '断网二', '恢复后'])

  // A restart reads everything from the disk before the first status is told.
  await tian.plugin.disconnect()
  expect(tian.texts(toGao)).toEqual([])
  // With no line available, whatever the restarted phone shows must come from the disk. The login
  // still works, because it goes over HTTP.
  Line.down = true
  const restarted = new Phone('tianxiufang')
  const { userId, token } = await login('tianxiufang')
  restarted.plugin.connect(`localhost:${backend.port}`, userId, token)
  await vi.waitFor(() => expect(restarted.events.length).toBeGreaterThan(0))
  expect(restarted.texts(toGao)).toEqual(gao.texts(toTian))
  expect(JSON.parse(restarted.plugin.getConversationInfo(toGao)).isTop).toBe(1)
  await restarted.plugin.disconnect()
})

test('an idle line gets a heartbeat, before a gateway would close it', async () => {
  // Only intervals are faked, and before the phone starts, so that its heartbeat runs on the
  // test's clock.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const idle = await new Phone('gupan').start()
  // Set after the connection stands, so the sends of the login do not count.
  const sent = vi.spyOn(Line.prototype, 'send')
  vi.advanceTimersByTime(30_000)
  expect(sent).toHaveBeenCalledWith(expect.stringContaining('"call":"ping"'))
  await idle.plugin.disconnect()
})

test('a line that is closed between two attempts does not come back', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  Line.down = true
  const onOpening = vi.fn()
  // Resolves when the first attempt has failed, which leaves the connection between two attempts.
  // `made` can be used in `onLost` because that runs only after the constructor has returned.
  const connection = await new Promise<Connection>((lost) => {
    const made: Connection = new Connection('', { onOpening, onOpen() {}, onText() {}, onLost: () => lost(made) })
  })
  connection.close()
  vi.advanceTimersByTime(60_000)
  // The one call is the first attempt; a whole minute after closing brings no second.
  expect(onOpening).toHaveBeenCalledTimes(1)
})

test('history goes on at the server where the phone ends, and what was deleted or cleared stays away', async () => {
  const admin = await new Phone('admin').start()
  const site = inGroup('grp_binjiang_hospital')
  const older = async (): Promise<StoredMessage[]> => {
    // Each page starts before the oldest message that the phone has, so repeated calls walk back
    // through the history.
    const uid = admin.messages(site)[0].messageUid
    const page = admin.ask((ok, fail) => admin.plugin.getRemoteMessages(site, uid, 20, ok, fail, []))
    return JSON.parse(String(await page))
  }
  expect(admin.messages(site)).toHaveLength(20)
  const [first] = admin.messages(site)
  // Deleted only on the phone. The next page begins right where this message was, so the server
  // could hand it out again.
  admin.plugin.deleteMessage(first.messageId)
  const page = await older()
  expect(page.map(({ messageUid }) => messageUid)).not.toContain(first.messageUid)
  expect(page.every(({ messageId }) => messageId > 0)).toBe(true)
  // Fetched messages join the local conversation and move its oldest uid back, until a page comes
  // empty.
  while ((await older()).length);
  const times = admin.messages(site).map(({ timestamp }) => timestamp)
  expect(times).toHaveLength(50)
  // `toSorted` sorts a copy, so this compares the order as stored with the order by time.
  expect(times).toEqual(times.toSorted((a, b) => a - b))

  admin.plugin.clearMessages(site)
  expect(admin.messages(site)).toEqual([])
  // The uid 0 asks from the end of the conversation, yet the cleared history does not return.
  const rest = await admin.ask((ok, fail) => admin.plugin.getRemoteMessages(site, '0', 20, ok, fail, []))
  expect(rest).toBe('[]')
  await admin.plugin.disconnect()
})
