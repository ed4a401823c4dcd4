/*
 * Offers the methods of the chat plugin to a browser, on top of one `Session` that holds the
 * conversations, users, groups and personal lists. Queries read the memory of that session and
 * return JSON text at once, while requests to the server end in the caller's `ok` or `fail`,
 * mostly by way of `answer`. Arguments that come as JSON are parsed here, so the session works
 * with plain objects. `connect` and `disconnect` replace the session as a whole, which is why
 * queries look it up anew and find an empty one after a logout.
 */
import { isUnread, lastActivity, protoConversation, type Chat, type StoredMessage } from './chats'
import { CallError } from './connection'
import { uploadFile, wirePayload, type SendCallbacks } from './outbox'
import {
  ConversationKind,
  ErrorCode,
  memberEntries,
  randomId,
  type ConversationKey,
  type GroupChange,
  type Payload,
  type UserRecord,
} from './protocol'
import { Connectivity, Session, type Device } from './session'

type Ok<T = void> = (answer: T) => void
type Fail = (code: number) => void
/** How every change of a group ends: the lines that it concerns, a notification of its own, and the callbacks. */
type Ending = [lines: number[], ntf: string, ok: Ok, fail: Fail]

/** The store hangs fields of its own on a conversation; they are not part of its key. */
function conversationKey(json: string): ConversationKey {
  const { conversationType, type, target, line } = JSON.parse(json)
  return { type: conversationType ?? type, target, line: line ?? 0 }
}

/** A notification travels as the JSON text of its payload; the JSON text of an empty text stands for none. */
const notice = (json: string): Payload | undefined => JSON.parse(json || '""') || undefined

/** Remote results come through two callbacks; codes are the server's. */
function answer<T>(call: Promise<T>, ok?: Ok<T>, fail?: Fail): void {
  // Both handlers belong to the same `then`, so an error thrown inside `ok` does not lead to
  // `fail`: a caller hears of one outcome, not of both.
  call.then(ok, (error: unknown) => {
    if (!(error instanceof CallError)) console.error('chat call failed', error)
    // Only a `CallError` carries a code; another error is logged above and reported as
    // `badRequest`.
    fail?.(error instanceof CallError ? error.code : ErrorCode.badRequest)
  })
}

const inJson = (value: Promise<unknown>): Promise<string> => value.then((record) => JSON.stringify(record))

/**
 * The plugin "wf-uni-wfc-client" for browsers: the same methods with the same arguments as the phone's plugin.
 * Conversations, payloads and records travel as JSON texts; local queries answer at once.
 */
export class ChatClient {
  /**
   * Exists from the constructor on, at first without a user, so that queries have something to
   * read before a login.
   */
  private session: Session
  /**
   * Host, user and token of the current login in one text, empty after a logout. `connect`
   * compares it to tell a repeated call from a new login.
   */
  private started = ''

  constructor(private readonly device: Device) {
    this.session = new Session(device)
  }

  // --- connection

  initProto(): void {}

  connect(host: string, userId: string, token: string): void {
    // An incomplete login changes nothing; a running session goes on.
    if (!userId || !token) return
    const login = [host, userId, token].join(' ')
    // The same login again keeps the session with all it has loaded and merely wakes it.
    if (login === this.started) return this.session.wake()
    this.started = login
    const before = this.session.close()
    // Follows the protocol of the page. Where there is no `location`, as under Node, it is plain
    // http.
    const protocol = globalThis.location?.protocol === 'https:' ? 'https' : 'http'
    const session = new Session(this.device, userId, token, `${protocol}://${host}`)
    this.session = session
    // The new session is already in place, so queries read it from now on, but it opens only when
    // the old one has finished closing. Otherwise two sessions could work at the same time.
    void before.then(() => session.open())
  }

  async disconnect(): Promise<void> {
    // The old session is kept in a variable because the field is replaced before the wait.
    // Emptying `started` lets the same login connect again instead of waking a closed session.
    const { session } = this
    this.started = ''
    this.session = new Session(this.device)
    await session.close()
    // Told only after the closing is complete, when queries already find the empty session.
    this.device.raise('onConnectionStatusChange', Connectivity.logout)
  }

  getConnectionStatus = (): number => this.session.status
  getClientId = (): string => this.device.clientId
  getServerDeltaTime = (): number => this.session.serverDelta
  isReceiptEnabled = (): boolean => true
  isUserReceiptEnabled = (): boolean => true

  // --- messages

  getMessages(conv: string, types: number[], from: number, before: boolean, count: number, user: string): string {
    return this.page([this.chat(conv)], types, from, before, count, user)
  }

  getMessagesEx(
    kinds: number[],
    lines: number[],
    types: number[],
    from: number,
    before: boolean,
    count: number,
    user: string,
  ): string {
    // All conversations of these kinds and lines are merged into one sequence by time before the
    // page is cut.
    return this.page(this.session.chats.some(kinds, lines), types, from, before, count, user)
  }

  getUserMessages(user: string, conv: string, types: number[], from: number, before: boolean, count: number): string {
    return this.page([this.chat(conv)], types, from, before, count, user)
  }

  getUserMessagesEx(
    user: string,
    kinds: number[],
    lines: number[],
    types: number[],
    from: number,
    before: boolean,
    count: number,
  ): string {
    return this.page(this.session.chats.some(kinds, lines), types, from, before, count, user)
  }

  private page(chats: Chat[], types: number[], from: number, before: boolean, count: number, user: string): string {
    // An empty list of types or an empty user sets no limit; otherwise both must fit. The test is
    // applied while the page is filled, so `count` means matching messages: asking for 20 of type
    // 1 passes over others until 20 are found or the conversation ends.
    const wanted = (message: StoredMessage): boolean =>
      (!types.length || types.includes(message.content.type)) && (!user || message.from === user)
    return JSON.stringify(this.session.chats.page(chats, from, before, count, wanted))
  }

  getMessageById(id: number): string {
    // The index has numbers as keys, and a lookup with the text "7" would miss message 7. An
    // unknown id gives an empty text.
    const message = this.session.chats.byMessageId(Number(id))
    return message ? JSON.stringify(message) : ''
  }

  getRemoteMessages(conv: string, uid: string, count: number, ok: Ok<string>, fail: Fail, types: number[]): void {
    // A uid of 0 means from the end, which the session takes as an empty text. The number serves
    // only for this comparison, as large uids lose digits in it; the text itself is passed on.
    const before = Number(uid) > 0 ? uid : ''
    answer(inJson(this.session.history(conversationKey(conv), before, count, types)), ok, fail)
  }

  getRemoteMessage(uid: string, ok: Ok<string>, fail: Fail): void {
    // One message is delivered as a list, the same form as a page of history.
    answer(inJson(this.session.fetchMessage(uid).then((message) => [message])), ok, fail)
  }

  sendMessage(
    conv: string,
    pl: string,
    to: string[],
    _expires: number,
    prepare?: SendCallbacks['prepare'],
    progress?: SendCallbacks['progress'],
    ok?: SendCallbacks['ok'],
    fail?: Fail,
  ): void {
    // Does not go through `answer`, because a single promise could not report preparation and
    // progress as well as the end.
    this.session.send(conversationKey(conv), JSON.parse(pl), to, { prepare, progress, ok, fail })
  }

  recall(uid: string, ok: Ok, fail: Fail): void {
    answer(this.session.changeMessage('recall', uid), ok, fail)
  }

  deleteRemoteMessage(uid: string, ok: Ok, fail: Fail): void {
    answer(this.session.changeMessage('remove', uid), ok, fail)
  }

  updateRemoteMessageContent(uid: string, pl: string, _share: boolean, _only: boolean, ok: Ok, fail: Fail): void {
    answer(this.session.call('rewrite', { uid, payload: wirePayload(JSON.parse(pl)) }), ok, fail)
  }

  clearRemoteConversationMessages(conv: string, ok: Ok, fail: Fail): void {
    answer(this.session.call('clear', { conversation: conversationKey(conv) }), ok, fail)
  }

  deleteMessage(id: number): void {
    const message = this.session.chats.byMessageId(Number(id))
    // An id that is not in memory is ignored.
    if (message) this.session.delete(message)
  }

  clearMessages(conv: string): void {
    // Timestamps of messages are in server time, so the limit must be too: if the local clock is 5
    // seconds slow, the delta adds 5000.
    this.clearMessagesByTime(conv, Date.now() + this.session.serverDelta)
  }

  clearMessagesByTime(conv: string, before: number | string): void {
    const conversation = conversationKey(conv)
    this.session.clearMessages(conversation, Number(before))
    // Besides removing the messages, the time is kept in the state of the conversation, so the
    // clearing is known beyond the messages now in memory.
    this.session.changeState(conversation, { clearedTime: Number(before) })
  }

  searchMessage(conv: string, keyword: string): string {
    return JSON.stringify(this.matches(this.chat(conv), keyword))
  }

  private matches({ messages }: Chat, keyword: string): StoredMessage[] {
    // A blank keyword finds nothing rather than everything. Case does not matter, and messages
    // without a searchable text do not match.
    const word = keyword.trim().toLowerCase()
    return word ? messages.filter(({ content }) => content.searchableContent?.toLowerCase().includes(word)) : []
  }

  uploadMedia(
    name: string,
    base64: string,
    _mediaType: number,
    ok: Ok<string>,
    fail: Fail,
    progress: SendCallbacks['progress'],
  ): void {
    // `atob` yields one character per byte, with codes from 0 to 255, so each code is the byte
    // itself.
    const bytes = Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0))
    answer(uploadFile(this.session.origin, new Blob([bytes]), name || 'file', progress), ok, fail)
  }

  /** Type 1: posted as a form to the address, with the key that names the file from then on. */
  getUploadMediaUrl(
    name: string,
    _mediaType: number,
    _contentType: string,
    ok: Ok<[upload: string, remote: string, backup: string, type: number]>,
    _fail?: Fail,
  ): void {
    const address = `${this.session.origin}/im/media`
    // The random part keeps files of the same name apart, and only the last part of a path is
    // used: "a/b c.jpg" becomes the random id, a slash and "b c.jpg".
    const key = `${randomId()}/${name.split('/').at(-1)}`
    // Encoded piece by piece, so that the slash stays a separator while "b c.jpg" becomes
    // "b%20c.jpg".
    const remote = `${address}/${key.split('/').map(encodeURIComponent).join('/')}`
    // Nothing is fetched, but the microtask lets `ok` run after this method has returned, as with
    // other remote results. The upload text joins address, user and unencoded key with question
    // marks.
    queueMicrotask(() => ok([`${address}?${this.session.userId}?${key}`, remote, '', 1]))
  }

  // --- conversations

  private chat(conv: string): Chat {
    // An unknown conversation is created empty in memory, so callers need no check. It stays out
    // of the list until it has a message or a time of its own.
    return this.session.chats.chat(conversationKey(conv))
  }

  private describe(chat: Chat): object {
    // Without messages `lastMessage` is null, while the timestamp may still come from `touched`.
    const { state, unread, messages } = chat
    return {
      conversation: protoConversation(state.conversation),
      target: state.conversation.target,
      lastMessage: messages.at(-1) ?? null,
      timestamp: lastActivity(chat),
      draft: state.draft,
      unreadCount: unread,
      isTop: state.top,
      isSilent: state.silent,
    }
  }

  getConversationList(types: number[], lines: number[]): string {
    return JSON.stringify(this.session.chats.listed(types, lines).map((chat) => this.describe(chat)))
  }

  getConversationInfo(conv: string): string {
    return JSON.stringify(this.describe(this.chat(conv)))
  }

  searchConversation(keyword: string, types: number[], lines: number[]): string {
    // Searches the same conversations as the list shows, so hidden ones are left out. Those
    // without a match drop out through the empty array.
    const found = this.session.chats.listed(types, lines).flatMap((chat) => {
      const messages = this.matches(chat, keyword)
      if (!messages.length) return []
      const result = {
        conversation: protoConversation(chat.state.conversation),
        marchedCount: messages.length,
        timestamp: messages.at(-1)!.timestamp,
      }
      // The message goes along only if it is the sole match; `ConversationSearchResult` reads it
      // under the same condition. The timestamp is that of the newest match, as messages are kept
      // oldest first.
      return messages.length === 1 ? { ...result, marchedMessage: messages[0] } : result
    })
    return JSON.stringify(found)
  }

  removeConversation(conv: string, clearMessages: boolean): void {
    // Clearing is optional: without it the conversation is only marked as read and hidden, and its
    // messages stay.
    if (clearMessages) this.clearMessages(conv)
    this.session.readAll(conversationKey(conv))
    this.session.changeState(conversationKey(conv), { hidden: true })
  }

  setConversationTimestamp(conv: string, time: number): void {
    const chat = this.chat(conv)
    // Both changes are needed for a place in the list, which omits hidden conversations and those
    // whose last activity is 0.
    chat.touched = Number(time)
    this.session.changeState(chat.state.conversation, { hidden: false })
  }

  setConversationDraft(conv: string, draft: string): void {
    // An unchanged draft causes no change of state, so repeated saving costs nothing.
    if (this.chat(conv).state.draft !== draft) this.session.changeState(conversationKey(conv), { draft })
  }

  setConversationTop(conv: string, top: number): void {
    // The list subtracts these values to sort, so a number is stored; `true` would become 1.
    this.session.changeState(conversationKey(conv), { top: Number(top) })
  }

  setConversationSilent(conv: string, silent: boolean): void {
    this.session.changeState(conversationKey(conv), { silent })
  }

  clearConversationUnreadStatus(conv: string): void {
    this.session.readAll(conversationKey(conv))
  }

  markConversationAsUnread(conv: string, _sync: boolean): void {
    const conversation = conversationKey(conv)
    const last = this.session.lastReceived(conversation)
    // Needs a received message to start from, and leaves a conversation alone that already has
    // something unread, whose count would otherwise be set anew.
    if (last && !isUnread(this.chat(conv))) this.session.unreadFrom(conversation, last.timestamp)
  }

  setLastReceivedMessageUnRead(conv: string, _uid: string, timestamp: string): void {
    this.session.unreadFrom(conversationKey(conv), Number(timestamp))
  }

  getConversationDelivery(conv: string): string {
    // Delivery times are held per user for the whole session, whereas read times below belong to
    // one conversation.
    return JSON.stringify(this.others(conversationKey(conv), (id) => this.session.delivered[id]))
  }

  getConversationRead(conv: string): string {
    const { reads } = this.chat(conv)
    return JSON.stringify(this.others(conversationKey(conv), (id) => reads[id]))
  }

  private others({ type, target }: ConversationKey, time: (id: string) => number | undefined): Record<string, number> {
    // In a group everybody counts, elsewhere only the other person. A group that is not loaded has
    // no members here and gives an empty record.
    const ids = type === ConversationKind.group ? this.members(target).map(({ memberId }) => memberId) : [target]
    // The user's own id is left out and a missing time becomes 0: for members a and b, seen by a,
    // with nothing known of b, the result is b with 0.
    return Object.fromEntries(ids.filter((id) => id !== this.session.userId).map((id) => [id, time(id) ?? 0]))
  }

  watchOnlineState(type: number, targets: string[], _seconds: number, ok: Ok<string>, fail: Fail): void {
    answer(inJson(this.session.watch(type, targets)), ok, fail)
  }

  unwatchOnlineState(type: number, targets: string[]): void {
    this.session.unwatch(type, targets)
  }

  // --- users and friends

  private user(id: string, groupId = ''): (UserRecord & { friendAlias: string; groupAlias: string }) | undefined {
    const user = this.session.users.get(id)
    if (!user) return undefined
    // The alias in the group is looked up only if a group is named; without a group, a member or
    // an alias it ends as an empty text.
    const alias = groupId && this.members(groupId).find(({ memberId }) => memberId === id)?.alias
    // A copy, so that the two aliases do not get into the session's own record.
    return { ...user, friendAlias: this.session.personal.aliases[id] ?? '', groupAlias: alias || '' }
  }

  getUserInfo(id: string, refresh: boolean, groupId?: string): string {
    // Requests the record without waiting for it. The answer is what memory holds now, so an
    // unknown user gives an empty text at first.
    this.session.wantUsers([id], refresh)
    const user = this.user(id, groupId)
    return user ? JSON.stringify(user) : ''
  }

  getUserInfos(ids: string[], groupId: string): string {
    this.session.wantUsers(ids)
    // Unknown users are left out, so the list can be shorter than `ids` and must not be matched by
    // position.
    return JSON.stringify(ids.flatMap((id) => this.user(id, groupId) ?? []))
  }

  getUserInfoEx(id: string, refresh: boolean, ok: Ok<string>, fail: Fail): void {
    const fetched = async (): Promise<unknown> => {
      // Unlike `getUserInfo`, this waits for the server if the user is unknown or a refresh is
      // wanted.
      if (refresh || !this.session.users.has(id))
        this.session.takeUsers(await this.session.call('users', { ids: [id] }))
      // Read back from memory rather than from the reply, which adds the friend alias. A user
      // still missing then ends in `fail` with `notFound`.
      const user = this.user(id)
      if (!user) throw new CallError(ErrorCode.notFound)
      return user
    }
    answer(inJson(fetched()), ok, fail)
  }

  searchUser(keyword: string, type: number, _page: number, ok: Ok<string>, fail: Fail): void {
    const search = this.session.call('searchUsers', { keyword, type }).then((users) => {
      // Found users enter the session, so that a later `getUserInfo` can answer at once.
      this.session.takeUsers(users)
      return users
    })
    answer(inJson(search), ok, fail)
  }

  friendIds = (): string => JSON.stringify(this.session.personal.friends)
  favouriteUserIds = (): string => JSON.stringify(this.session.personal.favouriteUsers)
  savedGroupIds = (): string => JSON.stringify(this.session.personal.savedGroups)
  isMyFriend = (id: string): boolean => this.session.personal.friends.includes(id)

  sendFriendRequest(userId: string, reason: string, extra: string, ok: Ok, fail: Fail): void {
    answer(this.session.call('requestFriend', { userId, reason, extra }), ok, fail)
  }

  handleFriendRequest(userId: string, accept: boolean, extra: string, ok: Ok, fail: Fail): void {
    answer(this.session.call('answerFriend', { userId, accept, extra }), ok, fail)
  }

  getIncommingFriendRequest(): string {
    return JSON.stringify(this.incoming())
  }

  private incoming() {
    return this.session.personal.requests.filter(({ direction }) => direction === 1)
  }

  getUnreadFriendRequestCount = (): number => this.incoming().filter(({ readStatus }) => !readStatus).length

  clearUnreadFriendRequestStatus(): void {
    // The server is asked only if something is unread. No callbacks are given, so a refusal by the
    // server passes silently.
    if (this.getUnreadFriendRequestCount()) answer(this.session.call('readFriendRequests', {}))
  }

  setFriendAlias(userId: string, alias: string, ok: Ok, fail: Fail): void {
    answer(this.session.call('friendAlias', { userId, alias }), ok, fail)
  }

  // --- groups

  private members(groupId: string) {
    // A group that is not loaded gives an empty list; nothing is requested here.
    return this.session.groups.get(groupId)?.members ?? []
  }

  getGroupInfo(id: string, refresh: boolean): string {
    const group = this.session.groups.get(id)
    // Requests the group in the background and answers from memory; an empty text means that it is
    // not known yet.
    if (refresh || !group) this.session.wantGroup(id)
    return group ? JSON.stringify(group.info) : ''
  }

  getGroupMembers(id: string, refresh: boolean): string {
    const group = this.session.groups.get(id)
    if (refresh || !group) this.session.wantGroup(id)
    return group ? JSON.stringify(memberEntries(group)) : ''
  }

  private async group(id: string, refresh: boolean) {
    // Memory is enough unless a refresh is wanted; otherwise the caller waits for the server.
    return (!refresh && this.session.groups.get(id)) || this.session.fetchGroup(id)
  }

  getGroupInfoEx(id: string, refresh: boolean, ok: Ok<string>, fail: Fail): void {
    answer(inJson(this.group(id, refresh).then(({ info }) => info)), ok, fail)
  }

  getGroupMembersEx(id: string, refresh: boolean, ok: Ok<string>, fail: Fail): void {
    answer(inJson(this.group(id, refresh).then(memberEntries)), ok, fail)
  }

  createGroup(
    id: string,
    type: number,
    name: string,
    portrait: string,
    extra: string,
    members: string[],
    memberExtra: string,
    _lines: number[],
    ntf: string,
    ok: Ok<string>,
    fail: Fail,
  ): void {
    const group = { id, type, name, portrait, extra, members, memberExtra }
    // The server returns the group it made, of which `ok` gets only the id.
    answer(
      this.session.call('createGroup', { group, notice: notice(ntf) }).then((made) => made.id),
      ok,
      fail,
    )
  }

  private change(id: string, change: GroupChange, [, ntf, ok, fail]: Ending): void {
    // The common end of the methods below: each describes its change by a `kind` and hands over
    // its last four arguments unchanged. The lines among them are not used.
    answer(this.session.call('changeGroup', { id, change, notice: notice(ntf) }), ok, fail)
  }

  addGroupMembers(id: string, members: string[], extra: string, ...ending: Ending): void {
    this.change(id, { kind: 'add', members, extra }, ending)
  }

  kickoffGroupMembers(id: string, members: string[], ...ending: Ending): void {
    this.change(id, { kind: 'kick', members }, ending)
  }

  setGroupManager(id: string, on: boolean, members: string[], ...ending: Ending): void {
    this.change(id, { kind: 'managers', on, members }, ending)
  }

  allowGroupMember(id: string, on: boolean, members: string[], ...ending: Ending): void {
    this.change(id, { kind: 'allow', on, members }, ending)
  }

  muteGroupMember(id: string, on: boolean, members: string[], ...ending: Ending): void {
    this.change(id, { kind: 'mute', on, members }, ending)
  }

  quitGroup(id: string, ...ending: Ending): void {
    this.change(id, { kind: 'quit' }, ending)
  }

  dismissGroup(id: string, ...ending: Ending): void {
    this.change(id, { kind: 'dismiss' }, ending)
  }

  modifyGroupInfo(id: string, field: number, value: string, ...ending: Ending): void {
    // The value is sent as text for all fields, so a number 1 becomes "1".
    this.change(id, { kind: 'info', field, value: String(value) }, ending)
  }

  modifyGroupAlias(id: string, alias: string, ...ending: Ending): void {
    // The user's own alias is an ordinary member alias with the own id filled in.
    this.modifyGroupMemberAlias(id, this.session.userId, alias, ...ending)
  }

  modifyGroupMemberAlias(id: string, member: string, value: string, ...ending: Ending): void {
    this.change(id, { kind: 'alias', member, value }, ending)
  }

  modifyGroupMemberExtra(id: string, member: string, value: string, ...ending: Ending): void {
    this.change(id, { kind: 'memberExtra', member, value }, ending)
  }

  isFavGroup = (id: string): boolean => this.session.personal.savedGroups.includes(id)

  setFavGroup(groupId: string, on: boolean, ok: Ok, fail: Fail): void {
    answer(this.session.call('saveGroup', { groupId, on }), ok, fail)
  }

  // --- what this server does not have: channels of its own, chat rooms, secret chats

  getChannelInfo = (_id: string, _refresh: boolean): string => ''
  /**
   * An empty text, as other getters give for an unknown record.
   */
  getSecretChatInfo = (_target: string): string => ''

  getChatroomInfo(_id: string, _updateDt: number, _ok: Ok<string>, fail: Fail): void {
    // The rejected promise takes the usual way through `answer`, so `fail` comes after the return,
    // just as with a refusal by the server.
    answer(Promise.reject(new CallError(ErrorCode.notFound)), undefined, fail)
  }

  getChatroomMemberInfo(_id: string, _count: number, _ok: Ok<string>, fail: Fail): void {
    answer(Promise.reject(new CallError(ErrorCode.notFound)), undefined, fail)
  }
}
