/*
 * Runs the store against a test backend, with a second chat client playing a colleague who writes,
 * reads and recalls. Both connections are opened once, and the tests share them and the state of
 * the store, so each starts from what the earlier ones left. Most tests act through the store or
 * the client and then wait until the state shows the result. The fake IndexedDB is imported first
 * because the import itself puts it into the global scope.
 */
import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { watch } from 'vue'
import { WebSocket } from 'ws'
import { Config } from '@/config'
import { mentionCandidates } from '@/pages/conversation/input/mentions'
import { connectChat, disconnectChat } from '@/wfc'
import wfc from '@/wfc/client/wfcManager'
import {
  CompositeMessageContent,
  MessageContentMediaType,
  QuoteInfo,
  TextMessageContent,
  TypingMessageContent,
} from '@/wfc/messages'
import { Conversation, FileRecord, ForwardType, Message, type ConversationInfo } from '@/wfc/model'
import { ChatClient } from '@/wfc/proto/client'
import { useClient } from '../../tests/client'
import {
  _patchFileRecords,
  conversationDraft,
  createConversation,
  forwardMessage,
  getMessageByUid,
  loadConversationHistoryMessages,
  quoteMessage,
  setConversationTop,
  setCurrentConversation,
  setCurrentConversationInfo,
  sharedContactState,
  sharedConversationState as state,
  sharedMiscState,
  uploadBigFile,
} from '.'

// Vitest lifts this above the imports, so `connectChat` and `disconnectChat` are the real ones
// here even where a setup file mocks the module.
vi.unmock('@/wfc')

const client = useClient()
const zhou = new Conversation(0, 'zhoumin')
const site = new Conversation(1, 'grp_binjiang_hospital')
/**
 * The single chat as the colleague addresses it: for her the target is the user under test.
 */
const me = { type: 0, target: 'chenzhiyuan', line: 0 }

/** A colleague with a phone of her own. */
const peer = new ChatClient({ clientId: 'peer', platform: 2, raise: () => {} })
/**
 * Resolves with the uid of the message once sending has succeeded, and rejects when it fails.
 * Conversation and payload are passed as JSON text, because `ChatClient` is called directly here
 * and not through `wfc`.
 */
const peerSays = (text: string, conversation: object = me): Promise<string> =>
  new Promise((resolve, reject) => {
    const payload = JSON.stringify(new TextMessageContent(text).encode())
    const ok = ([uid]: [string, number]): void => resolve(uid)
    peer.sendMessage(JSON.stringify(conversation), payload, [], 0, undefined, undefined, ok, reject)
  })

beforeAll(async () => {
  setActivePinia(createPinia())
  vi.stubEnv('VITE_IM_SIGN', 'korvane-im-dev')
  // Has to be in place before `connectChat` opens a socket. A later test also holds back a frame
  // through the prototype of this very class.
  vi.stubGlobal('WebSocket', WebSocket)
  Config.IM_SERVER_HOST = new URL(client.backend.url).host
  await connectChat({ imOpenId: 'chenzhiyuan' })
  const answer = await fetch('/im/ext/loginWithImOpenId', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ imOpenId: 'zhoumin', sign: 'korvane-im-dev', clientId: 'peer', platform: 2 }),
  })
  // The colleague gets her token over HTTP, under the same `clientId` and platform that her client
  // was built with.
  const { userId, token } = (await answer.json()).result
  peer.connect(Config.IM_SERVER_HOST, userId, token)
  await vi.waitFor(() => expect([wfc.connectionStatus, peer.getConnectionStatus()]).toEqual([1, 1]))
  // Being connected is not enough: the tests look up rows, so the conversation list must have
  // arrived too.
  await vi.waitFor(() => expect(state.conversationInfoList.length).toBeGreaterThan(10))
})
afterAll(async () => {
  await peer.disconnect()
  await disconnectChat()
  // Disconnecting must also empty the store, so that nothing of this user is left in the lists.
  expect([state.conversationInfoList, sharedContactState.friendList]).toEqual([[], []])
})

const texts = (): string[] =>
  state.currentConversationMessageList.map((message) => message.messageContent.digest(message))
/**
 * Compares with `equal`, since the rows hold conversation objects of their own; gives undefined
 * when there is no row.
 */
const row = (conversation: Conversation) =>
  state.conversationInfoList.find((info) => info.conversation.equal(conversation))

test('the open chat follows what both sides do', async () => {
  setCurrentConversation(zhou)
  const before = texts()
  expect(before.at(-1)).toBe('钢筋到场了，入库单已经提交，麻烦您今天审批一下。')
  // The uid is needed twice below, to recognise the last message of the row and to recall it.
  const uid = await peerSays('图纸改了')
  await vi.waitFor(() => expect(texts()).toEqual([...before, '图纸改了']))
  expect(state.currentConversationMessageList.at(-1)).toMatchObject({
    _from: { _displayName: '周敏' },
    _showTime: true,
  })
  // Having the chat open does not by itself clear its unread count.
  await vi.waitFor(() => expect(row(zhou)).toMatchObject({ _unread: 2, lastMessage: { messageUid: uid } }))

  // What draws the last message sees each of its states.
  const drawn: string[] = []
  // The getter returns the message without reading its status, so the watcher fires only if the
  // store puts a new object in its place. `flush: 'sync'` reports each change at once; batched,
  // the steps 0 and 1 could merge into one.
  const stop = watch(
    () => state.currentConversationMessageList.at(-1),
    (last) => drawn.push(`${last?.messageContent.digest()} ${last?.status}`),
    { flush: 'sync' },
  )
  wfc.sendConversationMessage(zhou, new TextMessageContent('收到'))
  await vi.waitFor(() => expect(drawn).toEqual(['收到 0', '收到 1']))
  stop()

  // Works only if the store replaces this value. If it were changed in place, the comparison below
  // would set it against itself and never find a difference.
  const read = state.currentConversationRead
  peer.clearConversationUnreadStatus(JSON.stringify(me))
  await vi.waitFor(() => expect(state.currentConversationRead).not.toEqual(read))
  peer.recall(
    uid,
    () => {},
    () => {},
  )
  // The notice takes the place of the recalled message, above the later answer, instead of joining
  // the end.
  await vi.waitFor(() => expect(texts()).toEqual([...before, '周敏撤回了一条消息', '收到']))
  wfc.deleteMessage(state.currentConversationMessageList.at(-1)!.messageId)
  expect(texts()).toEqual([...before, '周敏撤回了一条消息'])
})

test('an answer does not stand under a question that came after it', async () => {
  setCurrentConversation(zhou)
  const { send } = WebSocket.prototype
  let goOn = () => {}
  // Holds back one frame, the question, until `goOn` sends it on the same socket. The colleague
  // uses the same prototype, but by then the single replacement is used up and the spy calls the
  // real `send`.
  vi.spyOn(WebSocket.prototype, 'send').mockImplementationOnce(function (this: WebSocket, text) {
    goOn = () => Reflect.apply(send, this, [text])
  })
  wfc.sendConversationMessage(zhou, new TextMessageContent('这面墙可以拆吗？'))
  await peerSays('可以')
  // While the question is still unsent it stands where it was written; once it goes out after the
  // answer, it moves below.
  await vi.waitFor(() => expect(texts().slice(-2)).toEqual(['这面墙可以拆吗？', '可以']))
  goOn()
  await vi.waitFor(() => expect(texts().slice(-2)).toEqual(['可以', '这面墙可以拆吗？']))
})

test('neither a passing signal nor the update of an old message joins the open chat', async () => {
  setCurrentConversation(site)
  const before = texts()
  // Waits for the callback that reports the message as prepared, so the comparison below does not
  // run too early.
  await new Promise((prepared) => wfc.sendConversationMessage(site, new TypingMessageContent(), [], prepared))
  const [first] = state.currentConversationMessageList
  // Stands for a message that is not among the loaded ones. Its status update may change a message
  // in the list, but must not add one.
  const old = Object.assign(new Message(site, new TextMessageContent('去年')), { messageId: 99_999, from: first!.from })
  wfc.eventEmitter.emit('msgStatusUpdate', old)
  expect(texts()).toEqual(before)
})

// The two lookups differ on purpose: the member records still contain someone who was removed, the
// ids do not.
test('a removed member is no member', () => {
  expect(wfc.getGroupMembers(site.target).map(({ memberId }) => memberId)).toContain('leiming')
  expect(wfc.getGroupMemberIds(site.target)).not.toContain('leiming')
})

test('friend requests get their names when the users become known', async () => {
  sharedContactState.friendRequestList = []
  // The event carries no users; its arrival alone must make the store fill the emptied list again,
  // now with names.
  wfc.eventEmitter.emit('userInfosUpdate', [])
  await vi.waitFor(() => expect(sharedContactState.friendRequestList[0]?._target?.displayName).toBe('谭建军'))
})

test('a shared file says who sent it where', () => {
  const shared = (conversation: Conversation) =>
    Object.assign(new FileRecord(), { conversation, userId: 'caowenbo', name: '方案.v2.pdf' })
  // The file name has two dots, and only the part after the last one decides the icon. A group
  // gives its own name, a single chat a phrase around the name of the peer.
  expect(_patchFileRecords([shared(site), shared(zhou)])).toMatchObject([
    { _userDisplayName: '曹总工', _conversationDisplayName: '滨江三院迁建项目部', _fileIconName: 'pdf.png' },
    { _conversationDisplayName: '与周敏的聊天' },
  ])
})

test('older pages come from the phone, then from the server, each message once', async () => {
  setCurrentConversation(site)
  expect(state.currentConversationMessageList).toHaveLength(20)
  // True means that a page was loaded, false that there are no more, which ends the loop below.
  const older = (): Promise<boolean> =>
    new Promise((resolve) =>
      loadConversationHistoryMessages(
        () => resolve(true),
        () => resolve(false),
      ),
    )
  while (await older());
  const list = state.currentConversationMessageList
  expect(list.length).toBeGreaterThan(50)
  // A message that came both from the local store and from the server would make the set smaller
  // than the list.
  expect(new Set(list.map(({ messageUid }) => messageUid)).size).toBe(list.length)
  // Runs parallel to `list`. A message must show its time exactly when it is more than 300_000
  // after the one before; the very first has none before it and shows no time.
  const times = list.map(({ timestamp }) => timestamp)
  expect(times).toEqual(times.toSorted((a, b) => a - b))
  // Across the borders of pages too, a long pause shows its time.
  expect(list.filter(({ _showTime }, i) => !!_showTime !== (i > 0 && times[i]! - times[i - 1]! > 300_000))).toEqual([])
})

test('a burst of messages moves only their conversation, to its place', async () => {
  // Closes the group left open by the test before, so that the burst reaches a conversation that
  // is not being viewed.
  setCurrentConversationInfo(null)
  const build = vi.spyOn(wfc, 'getConversationList')
  await Promise.all(Array.from({ length: 30 }, (_, i) => peerSays(`第 ${i} 车`, site)))
  // The burst brings 30, on top of 3 that were unread before.
  await vi.waitFor(() => expect(row(site)?._unread).toBe(33))
  // Must be checked before the next comparison, which calls `getConversationList` itves as the
  // reference for the right order.
  expect(build).not.toHaveBeenCalled()
  const targets = (rows: readonly ConversationInfo[]) => rows.map(({ conversation }) => conversation.target)
  expect(targets(state.conversationInfoList)).toEqual(targets(wfc.getConversationList([0, 1, 3], [0])))
  setConversationTop(zhou, 1)
  // Another chat was pinned already, so two now lead the list. The change shows at once, without
  // waiting.
  expect(state.conversationInfoList.slice(0, 2).map(({ isTop }) => isTop)).toEqual([1, 1])
  expect(row(zhou)?.isTop).toBe(1)
})

test('drafts remember text, mentions and quote', () => {
  setCurrentConversation(site)
  const quoted = state.currentConversationMessageList.at(-1)!
  quoteMessage(quoted)
  // The text begins with a brace as JSON would, and must still come back as plain text.
  conversationDraft.setConversationDraft(site, '{草稿', QuoteInfo.initWithMessage(quoted), [])
  expect(conversationDraft.getConversationDraft(site)).toMatchObject({ text: '{草稿', quotedMessage: quoted })
  setCurrentConversation(zhou)
  expect(state.quotedMessage).toBeNull()
  // Once another chat is open the quoted message is no longer at hand, but `quotes` still tells
  // that the draft has one.
  expect(conversationDraft.getConversationDraft(site)).toMatchObject({
    text: '{草稿',
    quotedMessage: null,
    quotes: true,
  })
})

test('one user opens a single chat, several a group named after them; messages are forwarded in order', async () => {
  const users = wfc.getUserInfos(['liguodong', 'zhoumin', 'wangxuemei', 'sunqian', 'liujianhua', 'macheng'])
  // Nothing is awaited, because a single chat needs no answer from the server and is current as
  // soon as the call returns.
  createConversation(users.slice(0, 1))
  expect(state.currentConversationInfo?.conversation).toMatchObject({ type: 0, target: 'liguodong' })
  const group = await new Promise<Conversation>((resolve, reject) => createConversation(users, resolve, reject))
  expect(row(group)?.conversation._target?.name).toBe('陈志远、李国栋、周敏、王雪梅、孙倩')
  // The six picked users and the creator, although the name lists only five.
  await vi.waitFor(() => expect(wfc.getGroupMemberIds(group.target)).toHaveLength(7))

  const messages = wfc.getMessages(site).slice(-2)
  forwardMessage(ForwardType.ONE_BY_ONE, [group], messages, '请看')
  forwardMessage(ForwardType.COMPOSITE, [group], messages)
  // `createConversation` has opened the group, so `texts` shows what arrives there. The first
  // entry is left out, as it was there before anything was forwarded.
  await vi.waitFor(() =>
    expect(texts().slice(1)).toEqual([
      ...messages.map((m) => m.messageContent.digest(m)),
      '请看',
      '[聊天记录]群的聊天记录',
    ]),
  )
  const bundle = state.currentConversationMessageList.at(-1)?.messageContent
  // The copies in the bundle keep the uids of their originals, in the same order.
  expect(bundle instanceof CompositeMessageContent && bundle.messages.map(({ messageUid }) => messageUid)).toEqual(
    messages.map(({ messageUid }) => messageUid),
  )
  // The originals lie in a chat that is not open, and their copies inside the bundle are not found
  // either.
  expect(getMessageByUid(messages[0]!.messageUid)).toBeUndefined()
})

test('a note on a colleague shows everywhere at once, and is never sent', async () => {
  setCurrentConversation(zhou)
  await new Promise<void>((resolve, reject) => wfc.setFriendAlias('zhoumin', '周姐(急)', resolve, reject))
  // The open chat and its row in the list are both read, since each must pick up the note.
  const name = () => state.currentConversationInfo?.conversation._target?._displayName
  await vi.waitFor(() =>
    expect([name(), row(zhou)?.conversation._target?._displayName]).toEqual(Array(2).fill('周姐(急)')),
  )
  // Mentions and the title of a bundle reach other people, so both must use the public name.
  expect(mentionCandidates(site).map(({ key }) => key)).toContain('周敏')
  forwardMessage(ForwardType.COMPOSITE, [zhou], wfc.getMessages(zhou).slice(-1))
  await vi.waitFor(() => expect(texts().at(-1)).toBe('[聊天记录]陈志远和周敏的聊天记录'))
})

test('a file outside of messages is uploaded with its progress', async () => {
  const file = new File(['%PDF-1.7'], '竣工图 1.pdf')
  const address = await new Promise<string>((resolve, reject) =>
    uploadBigFile(file, MessageContentMediaType.File, undefined, (_name, url) => resolve(url), reject),
  )
  // Matching an array also fixes its length, so the upload has exactly one entry, and that one is
  // finished.
  expect(sharedMiscState.uploadBigFiles).toMatchObject([{ remoteUrl: address, status: 2, progress: 100 }])
  // Fetching the address proves that it works as returned, even for a file name with a space and
  // Chinese characters.
  expect(await (await fetch(address, { method: 'GET' })).text()).toBe('%PDF-1.7')
})
