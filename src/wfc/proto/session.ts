import { findLast } from '@/util/list'
import { Chats, emptyUnread, isUnread, protoConversation, Status, type Chat, type StoredMessage } from './chats'
import { CallError, Connection } from './connection'
import { Database } from './database'
import { Outbox, type SendCallbacks } from './outbox'
import {
  compareUid,
  conversationId,
  ErrorCode,
  isCounted,
  isPassing,
  mentionOf,
  memberEntries,
  randomId,
  type CallAnswer,
  type CallArguments,
  type CallName,
  type Change,
  type ConversationKey,
  type Group,
  type LoginAnswer,
  type Payload,
  type Personal,
  type ServerText,
  type Snapshot,
  type StatePatch,
  type UserRecord,
  type WireMessage,
} from './protocol'

/** The local id of a message that only passes. */
const NOT_STORED = -1

export const Connectivity = {
  kickedOff: -7,
  tokenIncorrect: -5,
  logout: -2,
  unconnected: -1,
  connecting: 0,
  connected: 1,
  receiving: 2,
} as const

export interface Device {
  clientId: string
  platform: number
  /** Native events go out here, always after the call that led to them has returned. */
  raise(name: string, ...args: unknown[]): void
}

const nobody = (): Personal => ({ friends: [], favouriteUsers: [], savedGroups: [], aliases: {}, requests: [] })
const received = { unread: Status.unread, unreadMention: Status.mentioned, unreadMentionAll: Status.allMentioned }

/** Everything about one signed-in user: his data in memory, their copy on disk, and the line to the server. */
export class Session {
  readonly chats = new Chats()
  readonly users = new Map<string, UserRecord>()
  readonly groups = new Map<string, Group>()
  personal = nobody()
  /** up to when each user's phone has received everything */
  delivered: Record<string, number> = {}
  /** server clock minus local clock */
  serverDelta = 0
  status: number = Connectivity.unconnected

  private readonly outbox: Outbox
  private database?: Database
  private connection?: Connection
  private progress = { epoch: '', seq: 0, lastId: 0 }
  /** uids of messages that the user deleted on this device; the server still has them */
  private deleted = new Set<string>()
  private readonly watched = new Map<number, Set<string>>()
  private readonly asked = new Set<string>()
  private asking: string[] = []
  /** Recalls and deletions of this device: whoever asked for them is told by the answer. */
  private readonly ownDoing = new Set<string>()
  private closed = false

  constructor(
    private readonly device: Device,
    readonly userId = '',
    private readonly token = '',
    /** the server, with its protocol and host */
    readonly origin = '',
  ) {
    this.outbox = new Outbox({
      origin,
      call: (name, args) => this.call(name, args),
      changed: (message) => this.messageChanged(message),
      accepted: (message, uid, time) => {
        if (isPassing(message.content.type)) return
        const givenUp = message.status === Status.failed
        this.chats.move(message, { messageUid: uid, timestamp: time, serverTime: time, status: Status.sent })
        this.messageChanged(message)
        if (givenUp) this.device.raise('onMessageUpdate', JSON.stringify(message))
      },
    })
  }

  // --- the line

  /** Reads the disk first, so that everything local is there before the first status. */
  async open(): Promise<void> {
    this.database = await Database.open(`korvane-im-${this.userId}`)
    const saved = await this.database?.read()
    if (this.closed) return void this.database?.close()
    if (saved) this.restore(saved)
    this.connection = new Connection(`${this.origin.replace(/^http/, 'ws')}/im/ws`, {
      onOpening: () => this.setStatus(Connectivity.connecting),
      onOpen: () => void this.login(),
      onText: (text) => this.hear(text),
      onLost: () => this.setStatus(Connectivity.unconnected),
    })
  }

  wake(): void {
    this.connection?.wake()
  }

  async close(): Promise<void> {
    this.closed = true
    this.connection?.close()
    this.outbox.close()
    await this.database?.close()
  }

  call<K extends CallName>(name: K, args: CallArguments<K>): Promise<CallAnswer<K>> {
    return this.connection?.call(name, args) ?? Promise.reject(new CallError(ErrorCode.notConnected))
  }

  private setStatus(status: number): void {
    this.status = status
    this.device.raise('onConnectionStatusChange', status)
  }

  private async login(): Promise<void> {
    const { userId, token, progress } = this
    const { clientId, platform } = this.device
    const { epoch, seq } = progress
    try {
      this.enter(await this.call('login', { userId, token, clientId, platform, epoch, seq }))
    } catch (error) {
      if (error instanceof CallError && error.code === ErrorCode.tokenIncorrect) this.leave(Connectivity.tokenIncorrect)
      else if (!(error instanceof CallError)) throw error
    }
  }

  private enter({ epoch, seq, time, changes, snapshot }: LoginAnswer): void {
    this.connection?.settled()
    this.serverDelta = time - Date.now()
    this.asked.clear()
    this.setStatus(Connectivity.receiving)
    if (snapshot) this.replace(snapshot)
    this.progress.epoch = epoch
    this.apply(changes, seq)
    this.setStatus(Connectivity.connected)
    this.outbox.resume()
    for (const chat of this.chats.all.values()) if (chat.unsaved) this.saveState(chat)
    for (const [type, targets] of this.watched) void this.watch(type, [...targets]).catch(() => {})
  }

  /** Signed out by the server: nothing tries again until the next login. */
  private leave(status: number): void {
    this.connection?.close()
    this.setStatus(status)
  }

  private hear(text: Exclude<ServerText, { id: number }>): void {
    if ('changes' in text) this.apply(text.changes, text.seq)
    else if ('passing' in text)
      this.device.raise('onReceiveMessage', JSON.stringify([this.read(text.passing, 0)]), false)
    else if ('online' in text) this.device.raise('onUserOnlineEvent', JSON.stringify(text.online))
    else this.leave(Connectivity.kickedOff)
  }

  // --- what comes from the server

  private apply(changes: Change[], seq: number): void {
    let arrived: StoredMessage[] = []
    const announce = (): void => {
      if (arrived.length) this.device.raise('onReceiveMessage', JSON.stringify(arrived), false)
      arrived = []
    }
    for (const change of changes) {
      if (change.kind === 'message') {
        const message = this.receive(change.message, change.cid)
        if (message) arrived.push(message)
      } else {
        announce()
        this.follow(change)
      }
    }
    announce()
    this.progress.seq = seq
    this.keepProgress()
  }

  /** A new message of the log; nothing when this device has it already. */
  private receive(wire: WireMessage, cid?: string): StoredMessage | undefined {
    if (this.chats.byMessageUid(wire.uid)) return undefined
    const own = cid && this.chats.byCid(cid)
    if (own) {
      this.outbox.accept(own, wire.uid, wire.time)
      return undefined
    }
    const message = this.store(wire)
    const chat = this.chats.chat(wire.conversation)
    chat.state.hidden = false
    if (message.direction && isCounted(wire.payload.type) && wire.time > chat.state.readTime)
      chat.unread[mentionOf(wire.payload, this.userId)]++
    this.keepChat(chat)
    return message
  }

  private follow(change: Exclude<Change, { kind: 'message' }>): void {
    const { raise } = this.device
    switch (change.kind) {
      case 'content': {
        const message = this.chats.byMessageUid(change.message.uid)
        if (!message) return
        if (change.recalledBy) this.uncount(message)
        message.content = this.localPayload(change.message.payload)
        this.messageChanged(message)
        if (!change.recalledBy) raise('onMessageUpdate', JSON.stringify(message))
        else if (!this.ownDoing.delete(message.messageUid))
          raise('onRecallMessage', change.recalledBy, message.messageUid)
        return
      }
      case 'delete': {
        const message = this.chats.byMessageUid(change.uid)
        if (!message) return
        this.uncount(message)
        this.forget(message)
        if (!this.ownDoing.delete(change.uid)) raise('onDeleteMessage', change.uid)
        return
      }
      case 'clear':
        this.clearMessages(change.conversation)
        return raise('onSettingUpdate')
      case 'state': {
        const chat = this.chats.chat(change.state.conversation)
        Object.assign(chat.state, change.state, chat.unsaved)
        this.recount(chat)
        this.keepChat(chat)
        return raise('onSettingUpdate')
      }
      case 'read': {
        const { conversation, userId, time } = change
        const chat = this.chats.chat(conversation)
        chat.reads[userId] = Math.max(chat.reads[userId] ?? 0, time)
        this.keepChat(chat)
        const receipt = { userId, conversation: protoConversation(conversation), readDt: time }
        return raise('onMessageRead', JSON.stringify([receipt]))
      }
      case 'delivered':
        Object.assign(this.delivered, change.users)
        return raise('onMessageDelivered', JSON.stringify(change.users))
      case 'group':
        return this.takeGroup(change.group)
      case 'personal':
        this.personal = change.personal
        return raise(
          { friends: 'onFriendListUpdate', requests: 'onFriendRequestUpdate', settings: 'onSettingUpdate' }[
            change.about
          ],
        )
    }
  }

  private takeGroup(group: Group): void {
    const { target } = group.info
    this.groups.set(target, group)
    this.database?.put('groups', target, group)
    this.device.raise('onGroupInfoUpdate', JSON.stringify([group.info]))
    this.device.raise('onGroupMembersUpdate', target, JSON.stringify(memberEntries(group)))
  }

  /** The server's picture of everything; only what has never reached it is kept. */
  private replace({ conversations, groups, users, personal, delivered }: Snapshot): void {
    const unsent = this.chats.waiting
    const unsaved = [...this.chats.all.values()].filter((chat) => chat.unsaved)
    this.database?.clear()
    this.chats.clear()
    this.groups.clear()
    for (const { state, unread, messages, reads } of conversations) {
      const chat = this.chats.chat(state.conversation)
      Object.assign(chat, { state, unread, reads })
      for (const message of messages) if (!this.deleted.has(message.uid)) this.store(message)
      this.keepChat(chat)
    }
    for (const { state, unsaved: patch } of unsaved) this.changeState(state.conversation, patch!)
    for (const message of unsent) {
      this.chats.insert(message)
      this.messageChanged(message)
    }
    for (const group of groups) {
      this.groups.set(group.info.target, group)
      this.database?.put('groups', group.info.target, group)
    }
    this.takeUsers(users)
    this.personal = personal
    this.delivered = delivered
  }

  // --- messages

  private read({ uid, conversation, from, to, payload, time }: WireMessage, messageId: number): StoredMessage {
    const own = from === this.userId
    return {
      messageId,
      messageUid: uid,
      conversation: protoConversation(conversation),
      from,
      to,
      content: this.localPayload(payload),
      direction: own ? 0 : 1,
      status: own ? Status.sent : received[mentionOf(payload, this.userId)],
      timestamp: time,
      serverTime: time,
      localExtra: '',
    }
  }

  private localPayload(payload: Payload): Payload {
    const url = payload.remoteMediaUrl
    return url?.startsWith('/') ? { ...payload, remoteMediaUrl: this.origin + url } : payload
  }

  private store(wire: WireMessage): StoredMessage {
    const message = this.read(wire, this.newId())
    this.chats.insert(message)
    this.messageChanged(message)
    return message
  }

  private newId(): number {
    this.progress.lastId++
    this.keepProgress()
    return this.progress.lastId
  }

  /** The page before a message as the server has it. Only pages that continue the local history become part of it. */
  async history(
    conversation: ConversationKey,
    before: string,
    count: number,
    types: number[],
  ): Promise<StoredMessage[]> {
    const oldest = this.chats.chat(conversation).messages.find(({ messageUid }) => messageUid !== '0')
    const continues = !types.length && (!oldest || (before !== '' && compareUid(before, oldest.messageUid) <= 0))
    const page = await this.call('history', { conversation, before, count, types })
    const shown = page.filter(({ uid }) => !this.deleted.has(uid))
    if (page.length && !shown.length) return this.history(conversation, page[0].uid, count, types)
    return shown.map((wire) => this.chats.byMessageUid(wire.uid) ?? (continues ? this.store(wire) : this.read(wire, 0)))
  }

  async fetchMessage(uid: string): Promise<StoredMessage> {
    return this.chats.byMessageUid(uid) ?? this.read(await this.call('message', { uid }), 0)
  }

  send(conversation: ConversationKey, content: Payload, to: string[], callbacks: SendCallbacks): void {
    const time = Date.now() + this.serverDelta
    const message: StoredMessage = {
      messageId: 0,
      messageUid: '0',
      conversation: protoConversation(conversation),
      from: this.userId,
      to,
      content,
      direction: 0,
      status: Status.sending,
      timestamp: time,
      serverTime: time,
      localExtra: '',
      cid: randomId(),
    }
    if (!isPassing(content.type)) {
      message.messageId = this.newId()
      const chat = this.chats.chat(conversation)
      // Never above what it answers to, however far the clocks are apart.
      message.timestamp = Math.max(time, (chat.messages.at(-1)?.timestamp ?? 0) + 1)
      this.chats.insert(message)
      chat.state.hidden = false
      this.keepChat(chat)
      this.messageChanged(message)
    }
    queueMicrotask(() => callbacks.prepare?.([message.messageId || NOT_STORED, message.timestamp]))
    this.outbox.add(message, callbacks)
  }

  private messageChanged(message: StoredMessage): void {
    if (message.messageId) this.database?.put('messages', message.messageId, message)
  }

  /** Deletes on this device only. */
  delete(message: StoredMessage): void {
    if (message.messageUid !== '0') this.deleted.add(message.messageUid)
    this.uncount(message)
    this.forget(message)
    this.keepProgress()
  }

  private forget(message: StoredMessage): void {
    if (message.cid) this.outbox.drop(message.cid)
    this.chats.remove(message)
    this.database?.remove('messages', message.messageId)
  }

  clearMessages(conversation: ConversationKey, until = Infinity): void {
    const chat = this.chats.chat(conversation)
    chat.touched = Math.max(chat.touched, chat.messages.at(-1)?.timestamp ?? 0)
    for (const message of chat.messages.filter(({ timestamp }) => timestamp <= until)) this.forget(message)
    this.recount(chat)
    this.keepChat(chat)
  }

  /** Runs a call that removes or replaces a message; the caller learns of it by the answer, not by an event. */
  async changeMessage(name: 'recall' | 'remove', uid: string): Promise<void> {
    this.ownDoing.add(uid)
    try {
      await this.call(name, { uid })
    } finally {
      this.ownDoing.delete(uid)
    }
  }

  // --- the state of conversations

  changeState(conversation: ConversationKey, patch: StatePatch): void {
    const chat = this.chats.chat(conversation)
    Object.assign(chat.state, patch)
    if (patch.readTime !== undefined) this.recount(chat)
    chat.unsaved = { ...chat.unsaved, ...patch }
    this.keepChat(chat)
    this.saveState(chat)
  }

  private saveState(chat: Chat): void {
    const patch = chat.unsaved!
    this.call('state', { conversation: chat.state.conversation, patch })
      .then(() => {
        if (chat.unsaved !== patch) return
        delete chat.unsaved
        this.keepChat(chat)
      })
      .catch(() => {
        // It stays marked and goes out after the next login.
      })
  }

  readAll(conversation: ConversationKey): void {
    const chat = this.chats.chat(conversation)
    const last = chat.messages.at(-1)
    if (last && isUnread(chat)) this.changeState(conversation, { readTime: last.timestamp })
  }

  unreadFrom(conversation: ConversationKey, time: number): void {
    this.changeState(conversation, { readTime: time - 1 })
  }

  lastReceived(conversation: ConversationKey): StoredMessage | undefined {
    const { messages } = this.chats.chat(conversation)
    return findLast(messages, ({ direction, content }) => direction === 1 && isCounted(content.type))
  }

  private recount(chat: Chat): void {
    chat.unread = emptyUnread()
    for (let i = chat.messages.length - 1; i >= 0; i--) {
      const { timestamp, direction, content } = chat.messages[i]
      if (timestamp <= chat.state.readTime) break
      if (direction && isCounted(content.type)) chat.unread[mentionOf(content, this.userId)]++
    }
  }

  /** A message that goes away before it was read no longer counts. */
  private uncount({ conversation, direction, content, timestamp }: StoredMessage): void {
    const chat = this.chats.chat(conversation)
    if (!direction || !isCounted(content.type) || timestamp <= chat.state.readTime) return
    const kind = mentionOf(content, this.userId)
    chat.unread[kind] = Math.max(0, chat.unread[kind] - 1)
    this.keepChat(chat)
  }

  private keepChat({ state, unread, reads, touched, unsaved }: Chat): void {
    this.database?.put('chats', conversationId(state.conversation), { state, unread, reads, touched, unsaved })
  }

  // --- people

  /** Fetches records that are missing (or wanted anew) and tells when they are there. */
  wantUsers(ids: string[], anew = false): void {
    const wanted = ids.filter((id) => id && (anew || !this.users.has(id)) && !this.asked.has(id))
    if (!wanted.length) return
    for (const id of wanted) this.asked.add(id)
    if (!this.asking.length)
      queueMicrotask(() => {
        const asked = this.asking
        this.asking = []
        this.call('users', { ids: asked })
          .then((users) => {
            for (const { uid } of users) this.asked.delete(uid)
            const changed = users.filter((user) => JSON.stringify(user) !== JSON.stringify(this.users.get(user.uid)))
            this.takeUsers(changed)
            if (changed.length) this.device.raise('onUserInfoUpdate', JSON.stringify(changed))
          })
          .catch(() => asked.forEach((id) => this.asked.delete(id)))
      })
    this.asking.push(...wanted)
  }

  takeUsers(users: UserRecord[]): void {
    for (const user of users) {
      this.users.set(user.uid, user)
      this.database?.put('users', user.uid, user)
    }
  }

  async fetchGroup(id: string): Promise<Group> {
    const group = await this.call('group', { id })
    if (JSON.stringify(group) !== JSON.stringify(this.groups.get(id))) this.takeGroup(group)
    return group
  }

  wantGroup(id: string): void {
    if (!id || this.asked.has(id)) return
    this.asked.add(id)
    this.fetchGroup(id).catch(() => {
      // A group that nobody knows keeps its placeholder.
    })
  }

  watch(type: number, targets: string[]) {
    this.watched.set(type, new Set([...(this.watched.get(type) ?? []), ...targets]))
    return this.call('watch', { type, targets })
  }

  unwatch(type: number, targets: string[]): void {
    for (const target of targets) this.watched.get(type)?.delete(target)
    this.call('unwatch', { type, targets }).catch(() => {
      // Without a line nothing is watched.
    })
  }

  // --- the disk

  private keepProgress(): void {
    const { progress, personal, delivered } = this
    this.database?.put('device', 'device', { ...progress, personal, delivered, deleted: [...this.deleted] })
  }

  private restore(saved: Awaited<ReturnType<Database['read']>>): void {
    for (const chat of saved.chats) Object.assign(this.chats.chat(chat.state.conversation), chat)
    for (const message of saved.messages) this.chats.insert(message)
    for (const user of saved.users) this.users.set(user.uid, user)
    for (const group of saved.groups) this.groups.set(group.info.target, group)
    for (const { personal, delivered, deleted, ...progress } of saved.device)
      Object.assign(this, { personal, delivered, progress, deleted: new Set(deleted) })
    for (const message of this.chats.waiting) {
      if (message.status !== Status.sending) continue
      // Its file went with the page that had chosen it.
      const lost = message.content.localMediaPath && !message.content.remoteMediaUrl
      if (lost) this.messageChanged(Object.assign(message, { status: Status.failed }))
      else this.outbox.add(message, { ok: () => this.device.raise('onMessageUpdate', JSON.stringify(message)) })
    }
  }
}
