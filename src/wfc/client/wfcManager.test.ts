/*
 * Drives a `WfcManager` against a fake plugin and checks both directions: which calls reach the
 * plugin, and which events and objects come out. Plugin events are imitated with `tell`, plugin
 * callbacks by taking them out of the noted calls. `answers` and `calls` are shared by all tests,
 * so the setup before each test resets them and builds a new manager.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { loadPlugin } from '@/platform/plugins'
import { ImageMessageContent, MarkUnreadSyncMessageContent, TextMessageContent } from '../messages'
import { Conversation, ConversationInfo, GroupInfo, GroupType, Message } from '../model'
import { CLIENT_PLUGIN } from './nativeClient'
import { UserOnlineState } from './userOnlineState'
import { WfcManager } from './wfcManager'

type Answer = (...args: never[]) => unknown

/** A plugin that notes every call and answers what the test has laid down. */
const calls: unknown[][] = []
let answers: Record<string, Answer> = {}
const native = new Proxy(
  {},
  {
    // Any property is a function that notes its call, except `then`. With a function there, a
    // promise that resolves to this object would take it for another promise and wait for it.
    get: (_, name) =>
      name === 'then'
        ? undefined
        : (...args: never[]) => {
            calls.push([name, ...args])
            // A method without a laid-down answer gives undefined, but its call is noted all the
            // same.
            return answers[String(name)]?.(...args)
          },
  },
)

/**
 * Imitates an event of the plugin; the arguments travel as one list, as texts or numbers.
 */
const tell = (name: string, ...args: unknown[]): void => bus.emit('wfc-event', { name, args })
const chat = new Conversation(0, 'peer', 0)

/**
 * The messageUid is a text because 7650000000000000123 is beyond 2^53 and would lose its last
 * digits as a JavaScript number.
 */
const record = (messageId: number, payload: object, from = 'peer'): object => ({
  conversation: chat,
  from,
  content: payload,
  messageId,
  messageUid: '7650000000000000123',
  timestamp: 0,
  serverTime: 1_700_000_000_000,
})
const text = (messageId: number): object => record(messageId, new TextMessageContent(`第${messageId}条`).encode())

let wfc: WfcManager
beforeAll(() => loadPlugin(CLIENT_PLUGIN, () => native))
beforeEach(() => {
  answers = { getConnectionStatus: () => -1 }
  wfc = new WfcManager()
  wfc.init()
  wfc.connect('me', 'token')
  // Clears the notes last, so `calls[0]` in a test is the first call the test itself caused, not
  // one from `init` or `connect`.
  calls.length = 0
})

test('what arrives during the first synchronisation is history, afterwards it is news', () => {
  const heard: number[] = []
  wfc.eventEmitter.on('receiveMsg', ({ messageId }) => heard.push(messageId))
  // One event can bring several messages, as a JSON list.
  const receive = (...ids: number[]): void => tell('onReceiveMessage', JSON.stringify(ids.map(text)), false)

  receive(1)
  // The status comes once as text and otherwise as a number; both forms must be understood.
  tell('onConnectionStatusChange', '1')
  tell('onConnectionStatusChange', 2)
  receive(2)
  tell('onConnectionStatusChange', 1)
  // The message with id -1 must not be announced, while its neighbours 3 and 4 are.
  receive(3, -1, 4)
  tell('onConnectionStatusChange', 2)
  // Status 2 comes a second time here, but the first synchronisation is over, so message 5 counts
  // as news.
  receive(5)
  expect(heard).toEqual([3, 4, 5])
})

test('another device of the user marks a conversation as unread', () => {
  tell('onConnectionStatusChange', 1)
  const content = new MarkUnreadSyncMessageContent('7650000000000000123')
  content.timestamp = '1700000000000'
  // The sender has to be the user himself, since the message stands for something done on his
  // other device.
  tell('onReceiveMessage', JSON.stringify([record(0, content.encode(), 'me')]), false)
  const marked = ['setLastReceivedMessageUnRead', JSON.stringify(chat), '7650000000000000123', '1700000000000']
  expect(calls).toContainEqual(marked)
})

test('a refusal drops the line only of somebody who was in', () => {
  const disconnect = vi.spyOn(wfc, 'disconnect')
  // No connection has come about yet, so the refusal with -3 must leave the line alone. After
  // status 1 the same code ends it.
  tell('onConnectionStatusChange', -3)
  expect(disconnect).not.toHaveBeenCalled()
  tell('onConnectionStatusChange', 1)
  tell('onConnectionStatusChange', -3)
  expect(disconnect).toHaveBeenCalledOnce()
})

test('a sent message is one object from the first moment to the last', () => {
  const events: unknown[][] = []
  // The status is copied into the note at once: the object itself changes later, and all notes
  // would otherwise show its last status.
  wfc.eventEmitter.on('sendMsg', (message) => events.push(['sendMsg', message, message.status]))
  wfc.eventEmitter.on('msgStatusUpdate', (message) => events.push(['msgStatusUpdate', message, message.status]))
  const message = new Message(chat, new ImageMessageContent('/photo.jpg'))
  const uploaded = new ImageMessageContent(undefined, 'http://media/photo.jpg').encode()
  // The record read back after sending holds the remote path, which the content given to
  // `sendMessage` did not have.
  answers.getMessageById = () => JSON.stringify(record(9, uploaded, 'me'))
  wfc.sendMessage(message)

  // Takes the arguments of the first noted call apart by position. The gap between `prepare` and
  // `ok` skips a callback that this test does not use.
  const [[, conv, payload, toUsers, zero, prepare, , ok, fail]] = calls as [
    string,
    string,
    string,
    [],
    0,
    ...Answer[],
  ][]
  expect([conv, toUsers, zero]).toEqual([JSON.stringify(chat), [], 0])
  expect(JSON.parse(payload)).toMatchObject({ type: 3, localMediaPath: '/photo.jpg' })
  // The callback gets one list with the id and the time. The time is a text here and must arrive
  // in the message as a number.
  prepare(...([[9, '1700000000000']] as never[]))
  expect(message).toMatchObject({ messageId: 9, timestamp: 1_700_000_000_000, from: 'me' })
  ok(...([['7650000000000000123', 1_700_000_000_001]] as never[]))
  expect(message).toMatchObject({
    messageUid: '7650000000000000123',
    messageContent: { remotePath: 'http://media/photo.jpg' },
  })
  // Failing after success is only a way to see the third status on the same object; 0, 1 and 2 are
  // expected in turn.
  fail(...([14] as never[]))
  expect(events).toEqual([
    ['sendMsg', message, 0],
    ['msgStatusUpdate', message, 1],
    ['msgStatusUpdate', message, 2],
  ])
})

test('arguments reach the plugin in its order', () => {
  answers = { getMessagesEx: () => '[]', getChannelInfo: () => '' }
  // The last argument, [1], has to move to third place in the plugin's call.
  wfc.getMessagesEx([0], [0], 7, true, 20, '', [1])
  // Null for id and picture must reach the plugin as empty texts, the missing notification as
  // '""', and the user himself as the last member.
  wfc.createGroup(null, GroupType.Restricted, '项目部', null, undefined, ['a', 'b'])
  expect(wfc.getChannelInfo('actChannel')).toMatchObject({ name: '审批', status: 31 })
  expect(wfc.getChannelInfo('nobody')).toMatchObject({ channelId: 'nobody' })
  expect(calls.slice(0, 3)).toEqual([
    ['getMessagesEx', [0], [0], [1], 7, true, 20, ''],
    ['createGroup', '', 2, '项目部', '', '', ['a', 'b', 'me'], '', [0], '""', expect.anything(), expect.anything()],
    ['getChannelInfo', 'actChannel', false],
  ])
})

test('a failure with code 0 is none', () => {
  const failure = vi.fn()
  wfc.getUserInfoEx('peer', true, undefined, failure)
  // The last argument is the wrapped failure callback, not `failure` itself, so calling it tests
  // the filter for code 0.
  const fail = calls[0].at(-1) as (code: number) => void
  fail(0)
  expect(failure).not.toHaveBeenCalled()
  fail(12)
  expect(failure).toHaveBeenCalledWith(12)
})

// Each pair is a platform and its state, where 0 means online. The rows cover a client online, a
// mobile one offline, a desktop one offline, and a custom state that outranks a client online.
test.each([
  [0, '', [[1, 0]], 'iOS 在线'],
  [0, '', [[2, 1]], 'Android 不久前在线'],
  [0, '', [[3, 1]], ''],
  [1, '开会', [[1, 0]], '开会忙碌'],
])('presence %i %s %j reads "%s"', (customState, customText, clients, words) => {
  const states = clients.map(([platform, state]) => ({ platform, state, lastSeen: 0 }))
  expect(new UserOnlineState({ userId: 'peer', customState, customText, states }).desc()).toBe(words)
})

test('for what the plugin does not know there are placeholders and empty lists', () => {
  // Whatever the method, the answer is an empty text.
  answers = new Proxy({}, { get: () => () => '' })
  expect(wfc.getGroupInfo('g')).toMatchObject({ target: 'g', name: '群聊' })
  expect(wfc.getUserInfos(['a', 'b']).map(({ uid }) => uid)).toEqual(['a', 'b'])
  expect(wfc.getConversationInfo(chat)).toMatchObject({ conversation: chat, unreadCount: { unread: 0 } })
  expect([wfc.getGroupMembers('g'), wfc.getMessages(chat), wfc.getMessageById(7)]).toEqual([[], [], null])
})

// The event brings the id as the text '9', while the message that listeners get carries the number
// 9.
test.each(['onSendSuccess', 'onSendFail'])('%s settles a message that the app did not send itself', (event) => {
  const settled = vi.fn()
  wfc.eventEmitter.on('msgStatusUpdate', settled)
  answers.getMessageById = (id: number) => JSON.stringify(text(id))
  tell(event, '9')
  expect(settled).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ messageId: 9 }))
})

test('a null in a record leaves its default', () => {
  const row = { conversation: chat, unreadCount: { unread: null }, lastMessage: null, draft: null, timestamp: null }
  // Covers three depths: a null within the unread counts, a null in place of all the counts, and a
  // null in place of a whole row. The last is dropped, so three entries give two conversations.
  answers.getConversationList = () => JSON.stringify([row, { ...row, unreadCount: null }, null])
  answers.getGroupInfo = () => JSON.stringify({ target: 'g', name: null, extra: null })
  const empty = Object.assign(new ConversationInfo(), { conversation: chat })
  expect(wfc.getConversationList([0], [0])).toEqual([empty, empty])
  expect(wfc.getGroupInfo('g')).toEqual(new GroupInfo({ target: 'g' }))
})
