/*
 * Checks the contents in four ways: their exact payload and the way back, tolerance for payloads
 * written differently, the line shown in lists, and the conversion to favourites and back. Tables
 * hold one case per row for a shared test body, so a further content is covered by adding a row.
 * Names in the expected sentences come from the name source that is set before the tests. The
 * small builders at the top make the messages and contents, some of them for more than one table.
 */
import { beforeAll, describe, expect, it, vi } from 'vitest'
import { Conversation, ConversationType, Message, type MessagePayload } from '../model'
import { setNameSource } from '../names'
import { testNames } from '../testNames'
import { b64_to_utf8, utf8_to_b64 } from '../util/base64'
import * as m from './index'

/**
 * Larger than 9007199254740991, the last integer a double holds safely, yet within a signed 64-bit
 * number. A step that turned it into a number would round it, so the expectations with this id
 * show that the digits pass as text.
 */
const UID = '9007199254740993123'
const group = new Conversation(ConversationType.Group, 'g1')

beforeAll(() => setNameSource(testNames))

/**
 * Changes the given object and returns it, so the class instance with its methods is kept; a
 * spread would give a plain object.
 */
const fill = <T extends object>(content: T, fields: Partial<T>): T => Object.assign(content, fields)

/**
 * The quoted text itself reads "u":1, like the key whose number loses its quotes. It must come out
 * escaped and unchanged, next to the real u with its digits bare.
 */
function quoted(): m.TextMessageContent {
  const quote = fill(new m.QuoteInfo(), {
    messageUid: UID,
    userId: 'u1',
    userDisplayName: '甲',
    messageDigest: '"u":1',
  })
  const text = new m.TextMessageContent('好的', 1, ['u1'])
  text.setQuoteInfo(quote)
  return text
}

const bundled = (messageContent: m.MessageContent, uid: string): Message =>
  fill(new Message(new Conversation(ConversationType.Group, 'g1'), messageContent), {
    messageUid: uid,
    from: 'u1',
    direction: 1,
    status: 6,
    timestamp: 1735190400123,
  })

/**
 * The two ids differ only in the last digit and would fall together as doubles. The photo has no
 * search text, so the bundle's is just '早 ', with the blank that follows each text found.
 */
function composite(): m.CompositeMessageContent {
  const content = fill(new m.CompositeMessageContent(), { title: '群的聊天记录' })
  const photo = new m.ImageMessageContent('', 'https://files/1.png')
  content.setMessages([bundled(new m.TextMessageContent('早'), UID), bundled(photo, '9007199254740993124')])
  return content
}

const articles = (): m.ArticlesMessageContent =>
  fill(new m.ArticlesMessageContent(), {
    topArticle: fill(new m.Article(), { articleId: '1', title: '安全月', url: 'https://a/1' }),
    subArticles: [fill(new m.Article(), { articleId: '2', title: '细则' })],
  })

/** The payload of each content, with `binaryContent` before it goes into Base64. */
const wire: [content: m.MessageContent, payload: MessagePayload][] = [
  [new m.TextMessageContent('你好'), { type: 1, searchableContent: '你好' }],
  [
    quoted(),
    {
      type: 1,
      searchableContent: '好的',
      mentionedType: 1,
      mentionedTargets: ['u1'],
      binaryContent: `{"quote":{"u":${UID},"i":"u1","n":"甲","d":"\\"u\\":1"}}`,
    },
  ],
  [
    new m.ImageMessageContent('', 'https://f/1.png', 'dGh1bWI='),
    { type: 3, mediaType: 1, localMediaPath: '', remoteMediaUrl: 'https://f/1.png', binaryContent: 'thumb' },
  ],
  [
    new m.VoiceMessageContent('/tmp/a.mp3', '', 7),
    { type: 2, mediaType: 2, localMediaPath: '/tmp/a.mp3', remoteMediaUrl: '', content: '{"duration":7}' },
  ],
  [
    new m.VideoMessageContent('', 'https://f/1.mp4', undefined, 5),
    { type: 6, mediaType: 3, localMediaPath: '', remoteMediaUrl: 'https://f/1.mp4', content: '{"d":5,"duration":5}' },
  ],
  [
    new m.FileMessageContent('', 'https://f/结算.xlsx', undefined, 2048),
    {
      type: 5,
      mediaType: 4,
      localMediaPath: '',
      remoteMediaUrl: 'https://f/结算.xlsx',
      searchableContent: '结算.xlsx',
      content: '2048',
    },
  ],
  [
    fill(new m.LinkMessageContent(), { title: 't', contentDigest: 'd', url: 'https://a' }),
    { type: 8, searchableContent: 't', binaryContent: '{"d":"d","u":"https://a","t":""}' },
  ],
  [
    new m.UserCardMessageContent(2, 'u1', '甲', '', 'u2'),
    { type: 10, content: 'u1', binaryContent: '{"t":2,"n":"","d":"甲","p":"","f":"u2"}' },
  ],
  [new m.TypingMessageContent(), { type: 91, content: '0' }],
  [
    fill(new m.MarkUnreadSyncMessageContent(UID), { timestamp: '1735190400123' }),
    { type: 31, binaryContent: `{"u":${UID},"t":1735190400123}` },
  ],
  [
    composite(),
    {
      type: 11,
      content: '群的聊天记录',
      searchableContent: '早 ',
      binaryContent:
        `{"ms":[{"uid":${UID},"type":1,"target":"g1","line":0,"from":"u1","tos":"","direction":1,"status":6,` +
        '"serverTime":1735190400123,"ctype":1,"csc":"早","cmt":0,"cmts":[]},' +
        '{"uid":9007199254740993124,"type":1,"target":"g1","line":0,"from":"u1","tos":"","direction":1,"status":6,' +
        '"serverTime":1735190400123,"ctype":3,"cmt":0,"cmts":[],"mt":1,"mru":"https://files/1.png"}]}',
    },
  ],
  [
    articles(),
    {
      type: 13,
      binaryContent:
        '{"top":{"id":"1","title":"安全月","url":"https://a/1"},"subArticles":[{"id":"2","title":"细则"}]}',
    },
  ],
  [
    fill(new m.RichNotificationMessageContent(), {
      title: '审批事项',
      desc: '入库单',
      exName: '去审批',
      exUrl: '/a?id=1',
    }),
    { type: 12, pushContent: '审批事项', content: '入库单', binaryContent: '{"exName":"去审批","exUrl":"/a?id=1"}' },
  ],
  [new m.RecallMessageNotification('u1', UID), { type: 80, content: 'u1', binaryContent: UID }],
  [
    fill(new m.KickOffGroupMemberVisibleNotification('u1', ['u2']), { groupId: 'g1' }),
    { type: 120, binaryContent: '{"g":"g1","ms":["u2"],"o":"u1"}' },
  ],
  [
    fill(new m.SetGroupManagerNotification('u1', 0, ['u2']), { groupId: 'g1' }),
    { type: 117, binaryContent: '{"g":"g1","o":"u1","n":"0","ms":["u2"]}' },
  ],
  [
    fill(new m.CallStartMessageContent(), { callId: 'c', targetIds: ['u1', 'u2'], audioOnly: true, connectTime: 3 }),
    { type: 400, content: 'c', binaryContent: '{"c":3,"a":1,"ts":["u1","u2"],"t":"u1"}' },
  ],
  [
    fill(new m.CallAcceptMessageContent(), { callId: 'c', audioOnly: true, inviteMessageUid: UID }),
    { type: 401, content: 'c', binaryContent: '1', extra: `{"u":${UID}}` },
  ],
  [
    fill(new m.CallEndMessageContent(), { callId: 'c', reason: 2, inviteMsgUid: UID }),
    { type: 402, content: 'c', binaryContent: `{"r":2,"u":${UID}}`, pushData: `{"r":2,"u":${UID}}` },
  ],
  [
    new m.ConferenceInviteMessageContent('c', 'u1', '周会', '', 9, true, false, true),
    { type: 408, content: 'c', binaryContent: '{"h":"u1","s":9,"t":"周会","d":"","audience":0,"advanced":1,"a":1}' },
  ],
  [new m.ConferenceChangeModeMessageContent('c', true), { type: 410, content: 'c', binaryContent: '{"a":true}' }],
]

describe('contents on the wire', () => {
  it.each(wire)('%# %o', (content, expected) => {
    const payload = content.encode()
    // Contents without binaryContent skip the decoding and keep undefined, which toEqual treats
    // like a missing key.
    const binaryContent = payload.binaryContent && b64_to_utf8(payload.binaryContent)
    // The row comes last, so its mention values replace the defaults, as for the quoted text with
    // mentionedType 1.
    expect({ ...payload, binaryContent }).toEqual({ mentionedType: 0, mentionedTargets: [], ...expected })

    const received = Message.messageContentFromMessagePayload(payload, 'u1')
    expect(received).toBeInstanceOf(content.constructor)
    // Encoding what was read must give the same payload again, so a field lost or altered in
    // reading shows up here without being listed.
    expect(received.encode()).toEqual(payload)
  })

  it('reads what other clients write differently', () => {
    const read = (payload: MessagePayload): m.MessageContent => Message.messageContentFromMessagePayload(payload, 'u1')
    const inBase64 = (type: number, json: string): m.MessageContent => read({ type, binaryContent: utf8_to_b64(json) })

    expect(read({ type: 6, content: '{"duration":5}' })).toMatchObject({ duration: 5 })
    // An empty file name makes the size stay 0, although the content says 9.
    expect(read({ type: 5, searchableContent: '', content: '9' })).toMatchObject({ name: '', size: 0 })
    // The list may come under the key mentionedTarget, which counts when mentionedTargets is
    // empty.
    expect(read({ type: 1, mentionedTarget: ['me'], mentionedTargets: [] })).toMatchObject({ mentionedTargets: ['me'] })
    expect(read({ type: 408, content: 'c' })).toMatchObject({ callId: 'c', host: '' })
    // Only t is given, so it becomes the whole list; for the flag, 2 is not 1 and therefore reads
    // as false.
    expect(inBase64(400, '{"t":"u1","a":2}')).toMatchObject({ targetIds: ['u1'], audioOnly: false })
    // Zero characters after the JSON must not disturb the parsing.
    expect(inBase64(11, '{"ms":[]}\0\0')).toMatchObject({ messages: [] })
    // A missing list reads as empty, but a missing flag stays undefined and is not taken for 0,
    // which has a meaning of its own.
    expect(inBase64(118, '{"g":"g1","o":"u1"}')).toMatchObject({ memberIds: [], muteFlag: undefined })
    expect(read({ type: 80, content: 'u1', extra: `{"s":"u2","t":1,"sc":"早","ts":${UID}}` })).toMatchObject({
      originalSender: 'u2',
      originalContentType: 1,
      originalSearchableContent: '早',
      originalMessageTimestamp: UID,
    })
    // Text that is no JSON record is refused instead of giving an object with default fields.
    expect(() => inBase64(107, 'no record')).toThrow()
  })

  it('keeps one unreadable message from spoiling its bundle', () => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    // The first entry has type 104 but no body to read, so it turns into an unknown message; the
    // second must still be read and keep its place.
    const json = '{"ms":[{"uid":1,"target":"g1","ctype":104},{"uid":2,"target":"g1","ctype":1,"csc":"早"}]}'
    const content = new m.CompositeMessageContent()
    content.decode({ type: 11, binaryContent: utf8_to_b64(json) })
    const digests = content.messages.map(({ messageContent }) => messageContent.digest())
    expect(digests).toEqual(['未知类型消息', '早'])
  })

  it('takes path, name and size from a picked file', () => {
    // A picked file wins over the other arguments: its folder and name are joined to /tmp/a.pdf,
    // the remote path stays empty and b.pdf is ignored.
    const file = new m.FileMessageContent({ name: 'a.pdf', path: '/tmp/', size: 3 }, 'https://ignored', 'b.pdf')
    expect(file).toMatchObject({ localPath: '/tmp/a.pdf', remotePath: '', name: 'a.pdf', size: 3 })
  })

  it('never cuts an emoji in half when it quotes', () => {
    // An emoji takes two UTF-16 units, and the leading a makes the pairs start at odd positions.
    // The result has 1 + 2 × 47 = 95 units; a 96th would be the first half of the next pair.
    const quote = m.QuoteInfo.initWithMessage(bundled(new m.TextMessageContent('a' + '😀'.repeat(60)), UID))
    expect(quote).toMatchObject({ messageUid: UID, userDisplayName: '甲', messageDigest: 'a' + '😀'.repeat(47) })
  })

  it('finds the type of a content, also of one whose class derives from another', () => {
    const types = [new m.TextMessageContent(), new m.PTextMessageContent(), new m.QuitGroupVisibleNotification()]
    // The method is handed to map on its own, so it must work without this. The second result has
    // to be 9: a search that accepted parent classes could answer 1.
    expect(types.map(m.messageConfig.getMessageContentType)).toEqual([1, 9, 121])
  })
})

/** fromSelf, content, sentence */
const sentences: [boolean, m.MessageContent, string][] = [
  [true, new m.CreateGroupNotification('u1', '三院'), '您创建了群组 三院'],
  [false, new m.CreateGroupNotification('u1', '三院'), '用户甲创建了群组 三院'],
  [true, new m.AddGroupMemberNotification('u1', ['u1']), '您加入了群组'],
  [false, new m.AddGroupMemberNotification('u1', ['u1']), '甲 加入了群组'],
  [false, new m.AddGroupMemberNotification('u3', ['u1', 'u2']), '丙邀请: 用户甲 用户乙加入了群组'],
  [true, new m.KickOffGroupMemberNotification('u3', ['u1', 'u2']), '您把  甲 乙 移除了群组'],
  [false, new m.QuitGroupNotification('u1'), '甲退出了群组'],
  [false, new m.DismissGroupNotification('u1'), '甲解散了群组'],
  [true, new m.TransferGroupOwnerNotification('u1', 'u2'), '您把群转让给了 乙'],
  [false, new m.ChangeGroupNameNotification('u1', '三院'), '甲修改群名称为：三院'],
  [true, new m.ModifyGroupAliasNotification('u1', '老甲'), '你修改群昵称为老甲'],
  [false, fill(new m.ModifyGroupAliasNotification('u9', '老乙'), { memberId: 'u2' }), 'u9修改乙的群昵称为老乙'],
  [false, new m.ChangeGroupPortraitNotification('u1'), ''],
  [true, new m.MuteGroupNotification('u1', 0), '您 关闭了全员禁言'],
  [false, new m.MuteGroupNotification('u1', 1), '甲 开启了全员禁言'],
  [false, new m.ChangeJoinTypeNotification('u1', 1), '甲 仅允许群成员邀请加入群组'],
  [true, new m.ChangeJoinTypeNotification('u1', 3), '您'],
  [false, new m.ChangePrivateChatNotification('u1', 0), '甲 开启了成员私聊'],
  [false, new m.SetGroupManagerNotification('u3', 1, ['u1', 'u2']), '丙把  甲 乙 设置为了管理员'],
  [true, new m.MuteGroupMemberNotification('u3', 1, ['u1']), '您把 甲设置了禁言'],
  [true, new m.MuteGroupMemberNotification('u3'), '您把取消了禁言'],
  [false, new m.AllowGroupMemberNotification('u3', 0, ['u1']), '丙把 甲取消群禁言时发言权限'],
  [false, new m.ModifyGroupExtraNotification('u1', 'x'), '甲修改群附加信息为x'],
  [true, new m.ModifyGroupMemberExtraNotification('u1', 'x'), '你修改群成员信息为x'],
  [false, new m.RecallMessageNotification('me'), '你撤回了一条消息'],
  [true, new m.RecallMessageNotification('u1'), '甲撤回了一条消息'],
  [false, new m.DeleteMessageNotification('u1'), '消息已删除'],
  [false, new m.StartSecretChatNotification(), '密聊会话已取消'],
  [false, new m.VoipMultiCallOngoingMessageContent('c', 'u1'), '甲 发起的通话'],
  [false, articles(), '安全月'],
  [false, new m.UserCardMessageContent(7, 'u1', '甲'), '[名片]甲'],
  [false, fill(new m.LinkMessageContent(), { contentDigest: '  ', url: 'https://a' }), 'https://a'],
]

// In the recall rows the operator decides, not fromSelf: 'me' gives 你 and u1 gives a name. Values
// outside the known ones give a shorter form, as join type 3 leaves only 您 and card type 7 gives
// [名片].
it.each(sentences)('the line in lists (from self: %s) %o', (fromSelf, content, sentence) => {
  // Only notifications take the flag, so for the other contents the first column has no effect.
  if (content instanceof m.NotificationMessageContent) content.fromSelf = fromSelf
  expect(content.digest(new Message(group, content))).toBe(sentence)
})

describe('favourites', () => {
  // favType repeats the payload's type number, and details besides the url go into data as JSON: a
  // voice message keeps its duration, a file its size, an image nothing.
  it.each([
    [new m.TextMessageContent('早'), { favType: 1, title: '早', origin: '项目部' }],
    [new m.ImageMessageContent('', 'https://f/1.png'), { favType: 3, url: 'https://f/1.png', data: undefined }],
    [
      new m.VoiceMessageContent('', 'https://f/1.mp3', 7),
      { favType: 2, url: 'https://f/1.mp3', data: '{"duration":7}' },
    ],
    [new m.FileMessageContent('', 'https://f/a.pdf', 'a.pdf', 3), { favType: 5, title: 'a.pdf', data: '{"size":3}' }],
    [composite(), { favType: 11, title: '群的聊天记录' }],
  ])('turn a message into an item and back: %o', (content, expected) => {
    const item = m.FavItem.fromMessage(bundled(content, UID))
    expect(item).toMatchObject({ messageUid: UID, sender: 'u1', ...expected })
    const message = item.toMessage()
    expect(message.messageUid).toBe(UID)
    // The way back is compared by the line shown in lists, which for the bundle includes the
    // restored title.
    expect(message.messageContent.digest()).toBe(content.digest())
  })
})
