/*
 * Checks how plugin records become messages, conversation rows and search results, including
 * records that are incomplete or unreadable. Small builders supply a valid record, and each test
 * changes just the part it is about. The name source and the silenced console are set up before
 * each test.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { setNameSource } from '../names'
import { testNames } from '../testNames'
import { TipNotification } from '../messages'
import { utf8_to_b64 } from '../util/base64'
import {
  Conversation,
  ConversationInfo,
  ConversationSearchResult,
  Message,
  type ProtoConversationInfo,
  type ProtoMessage,
} from '.'

/**
 * Far above 2^53, where neighbouring doubles are 1024 apart, so a detour through `Number` would
 * change the digits and fail the tests.
 */
const UID = '9007199254740993123'

/**
 * Changes replace whole top-level fields: a new `content` does not inherit the type or text given
 * here.
 */
const record = (changes: Partial<ProtoMessage> = {}): ProtoMessage => ({
  conversation: { type: 1, target: 'g1', line: 0 },
  from: 'u1',
  content: { type: 1, searchableContent: '早' },
  messageId: 5,
  messageUid: UID,
  timestamp: 1000,
  ...changes,
})

beforeEach(() => {
  // Needed before any notification is read, because marking it as one's own asks for the current
  // user's id, which is 'me' here.
  setNameSource(testNames)
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

describe('a message from the plugin', () => {
  // Each row lists only the fields it is about. In the second, a timestamp of 0 counts as missing,
  // so '2000' is read from `serverTime` as 2000.
  it.each([
    ['all fields', {}, { messageUid: UID, messageId: 5, from: 'u1', timestamp: 1000 }],
    ['the server time where there is no other', { timestamp: 0, serverTime: '2000' }, { timestamp: 2000 }],
    ['the sender under its other name', { from: '', sender: 'u2' }, { from: 'u2' }],
    [
      'the type under its other name',
      { content: { messageContentType: 90, content: 'x' } },
      { messageContent: { tip: 'x' } },
    ],
  ])('takes %s', (_what, changes, expected) => {
    expect(Message.fromProtoMessage(record(changes))).toMatchObject(expected)
  })

  it('knows whose notification it is', () => {
    const content = { type: 90, content: 'x' }
    const mine = Message.fromProtoMessage(record({ from: 'me', content }))?.messageContent
    expect(mine).toBeInstanceOf(TipNotification)
    expect(mine).toMatchObject({ fromSelf: true })
    expect(Message.fromProtoMessage(record({ content }))?.messageContent).toMatchObject({ fromSelf: false })
  })

  it('keeps a stored message that cannot be read, and passes it on as it came', () => {
    // The text holds no closing brace, so `decodeObjectText` would cut it down to nothing and no
    // object could be parsed.
    const content = { type: 107, binaryContent: utf8_to_b64('秘密') }
    const message = Message.fromProtoMessage(record({ content }))
    expect(message?.messageContent.digest()).toBe('未知类型消息')
    expect(message && Message.toMessagePayload(message)).toEqual(content)
    // The log may name the type but must not contain the message's text.
    expect(JSON.stringify(vi.mocked(console.error).mock.calls)).not.toContain('秘密')
  })

  // The last row is dropped because its type is a passing signal; an unreadable stored type would
  // be kept, as in the test above.
  it.each([
    ['no record', null],
    ['no target', record({ conversation: { type: 0, target: '' } })],
    ['no local id', record({ messageId: -1 })],
    ['an unreadable signal', record({ content: { type: 402, binaryContent: '?' } })],
  ])('gives nothing for %s', (_what, bad) => {
    expect(Message.fromProtoMessage(bad)).toBeNull()
  })
})

describe('rows of the conversation list', () => {
  const row = (changes: Partial<ProtoConversationInfo> = {}): ConversationInfo =>
    ConversationInfo.protoConversationToConversationInfo({
      conversation: { type: 1, target: 'g1', line: 0 },
      lastMessage: record(),
      timestamp: '1000',
      draft: '',
      unreadCount: { unread: 1, unreadMention: 0, unreadMentionAll: 0 },
      ...changes,
    })

  it('reads the conversation also from a flat record', () => {
    // The explicit undefined removes the nested conversation of the base row, so that the flat
    // fields are used.
    const flat = row({ conversation: undefined, conversationType: 1, target: 'g1', line: 0 })
    expect(flat.conversation.equal(new Conversation(1, 'g1', 0))).toBe(true)
  })

  // The first row is equal because '1000' and 1000 both become the number 1000. With `lastMessage`
  // null, the id 5 is compared with undefined and differs.
  it.each<[boolean, Partial<ProtoConversationInfo>]>([
    [true, { timestamp: 1000 }],
    [false, { lastMessage: null }],
    [false, { draft: 'x' }],
    [false, { unreadCount: { unread: 1, unreadMention: 1, unreadMentionAll: 0 } }],
    [false, { conversation: { type: 0, target: 'g1', line: 0 } }],
  ])('equals is %s after %o', (same, changes) => {
    expect(ConversationInfo.equals(row(), row(changes))).toBe(same)
  })
})

it('a search result holds the message only when it is the only one', () => {
  const found = { conversation: { type: 1, target: 'g1' }, marchedMessage: record(), timestamp: 1 }
  // Called without its class, so the method must not depend on `this`.
  const read = ConversationSearchResult.fromProtoConversationSearchResult
  expect(read({ ...found, marchedCount: 1 }).matchMessage?.messageUid).toBe(UID)
  expect(read({ ...found, marchedCount: 2 })).toMatchObject({ matchCount: 2, matchMessage: undefined })
})
