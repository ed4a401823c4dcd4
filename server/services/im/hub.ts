/*
 * Keeps the whole chat in memory: groups, threads of messages, and for each user an account with a
 * log of changes. A message passes from post through keep into its thread and through deliver into
 * the log of each receiver, where record also pushes it to the connected sessions. A returning
 * device calls enter and gets the log entries it missed, or a snapshot if the log cannot continue
 * from its number. Threads must stay sorted by time and uid, because reading marks, paging and the
 * search for a uid all depend on it.
 */
import { randomUUID } from 'node:crypto'
import {
  compareUid,
  ConversationKind,
  conversationId,
  ErrorCode,
  freshState,
  isCounted,
  isPassing,
  MemberKind,
  mentionOf,
  type Change,
  type ConversationKey,
  type ConversationState,
  type Group,
  type OnlineState,
  type Payload,
  type Personal,
  type ServerText,
  type Snapshot,
  type StatePatch,
  type Unread,
  type UserRecord,
  type WireMessage,
} from '../../../src/wfc/proto/protocol'

export class ChatError extends Error {
  constructor(readonly code: number) {
    super(`chat error ${code}`)
  }
}

/** The firm's people, as the chat shows them. */
export interface Directory {
  get(id: string): UserRecord | undefined
  all(): UserRecord[]
}

export interface Session {
  userId: string
  platform: number
  clientId: string
  /**
   * Ids of the users whose coming and going announceOnline reports to this session.
   */
  watching: Set<string>
  push(text: ServerText): void
}

/**
 * The thread and the map of sent messages share one object, so a recall or rewrite shows in both.
 */
interface StoredMessage {
  uid: string
  from: string
  /**
   * An empty list means everybody in the conversation; otherwise only those named and the author
   * see the message.
   */
  to: string[]
  payload: Payload
  time: number
}

/**
 * Both sides of a single chat share one thread. Its conversation key is written from the side of
 * whoever opened it first, so seenBy must turn it round before it goes to a reader.
 */
interface Thread {
  conversation: ConversationKey
  /** both sides of a single chat, the one reader of a channel; a group's members are asked from the group */
  people: string[]
  messages: StoredMessage[]
}

interface Account {
  id: string
  log: Change[]
  /** sequence number before the first entry of the log */
  forgotten: number
  states: Map<string, ConversationState>
  personal: Personal
  sessions: Set<Session>
  /**
   * Up to this time the user's devices have the messages; deliver moves it while a session is
   * connected, enter when one arrives.
   */
  receivedTime: number
  lastSeen: { platform: number; time: number }
}

/**
 * A log may grow to twice this length before its older half is cut, so the cut is rare and at
 * least this many changes remain afterwards.
 */
const LOG_LIMIT = 20_000
/** How much of each conversation a new device gets at once; older messages it fetches when somebody scrolls back. */
const SNAPSHOT_MESSAGES = 20

export class ChatHub {
  /**
   * Sequence numbers count within one hub only; a device that brings another epoch must start from
   * a snapshot.
   */
  readonly epoch: string = randomUUID()
  readonly groups = new Map<string, Group>()
  private readonly accounts = new Map<string, Account>()
  private readonly threads = new Map<string, Thread>()
  private readonly threadOf = new Map<string, Thread>()
  /**
   * Finds a message by the client's `cid`, so that send can recognise a repeated attempt.
   */
  private readonly sent = new Map<string, StoredMessage>()
  private lastTime = 0
  private counter = 0

  constructor(
    readonly directory: Directory,
    /** A login on a second phone signs the first one out; off by default, so that several browsers can try one user. */
    private readonly singlePhone = false,
  ) {}

  /** Every message has a millisecond of its own: "read up to" then means exactly one message. */
  private now(): number {
    // If two messages fall into millisecond 1000, they get 1000 and 1001. A clock that is set back
    // does not lower the time either.
    this.lastTime = Math.max(Date.now(), this.lastTime + 1)
    return this.lastTime
  }

  /**
   * The time fills the bits above the lowest 22 and the counter those below, so uids sort by time
   * first: time 1 and counter 5 give 4194309. BigInt is needed because a present-day time shifted
   * this far exceeds the exact range of a number. The counter returns to 0 after 4194303.
   */
  private newUid(time: number): string {
    this.counter = (this.counter + 1) & 0x3fffff
    return String((BigInt(time) << 22n) | BigInt(this.counter))
  }

  /**
   * Creates the account on first use, for any id, without asking the directory.
   */
  account(id: string): Account {
    let account = this.accounts.get(id)
    if (!account) {
      account = {
        id,
        log: [],
        forgotten: 0,
        states: new Map(),
        personal: { friends: [], favouriteUsers: [], savedGroups: [], aliases: {}, requests: [] },
        sessions: new Set(),
        receivedTime: 0,
        lastSeen: { platform: 2, time: 0 },
      }
      this.accounts.set(id, account)
    }
    return account
  }

  group(id: string): Group {
    const group = this.groups.get(id)
    if (!group) throw new ChatError(ErrorCode.notFound)
    return group
  }

  // --- conversations

  private thread(userId: string, { type, target, line }: ConversationKey): Thread {
    const people = type === ConversationKind.group ? [] : type === ConversationKind.single ? [userId, target] : [userId]
    // The sorted pair makes a writing to b and b writing to a meet in the same thread. A channel
    // has its reader in the key, so each reader has a separate thread; for a group the people are
    // empty and all members share one.
    const id = [
      type,
      line,
      type === ConversationKind.single ? people.toSorted().join('|') : `${target}|${people}`,
    ].join(':')
    let thread = this.threads.get(id)
    if (!thread) {
      thread = { conversation: { type, target, line }, people, messages: [] }
      this.threads.set(id, thread)
    }
    return thread
  }

  /**
   * Group members are read at the moment of the call, so a newcomer counts and a former member
   * does not. The set covers a chat with oneself, which names the same person twice.
   */
  private audience({ conversation, people }: Thread): string[] {
    if (conversation.type !== ConversationKind.group) return [...new Set(people)]
    return this.groups.get(conversation.target)?.members.map(({ memberId }) => memberId) ?? []
  }

  /** A single chat has the other person as its target, whoever looks. */
  private seenBy(userId: string, { conversation, people }: Thread): ConversationKey {
    // With people a and b, a sees b as the target and b sees a. In a chat with oneself nobody else
    // is found, and the reader is the target.
    if (conversation.type !== ConversationKind.single) return conversation
    return { ...conversation, target: people.find((id) => id !== userId) ?? userId }
  }

  /**
   * The copy keeps the payload of this moment: recall and rewrite put a new object into the
   * message, so entries already in a log do not change.
   */
  private wire(userId: string, thread: Thread, message: StoredMessage): WireMessage {
    return { ...message, conversation: this.seenBy(userId, thread) }
  }

  /**
   * Answers the live object, created when missing; callers change it directly and must call record
   * themselves if devices are to know.
   */
  state(userId: string, conversation: ConversationKey): ConversationState {
    const { states } = this.account(userId)
    const id = conversationId(conversation)
    let state = states.get(id)
    if (!state) {
      state = freshState(conversation)
      states.set(id, state)
    }
    return state
  }

  changeState(session: Session, conversation: ConversationKey, patch: StatePatch): void {
    const { userId } = session
    const state = this.state(userId, conversation)
    const before = state.readTime
    Object.assign(state, patch)
    // The log gets a copy, since the live state goes on changing. Passing the session as author
    // spares it its own change.
    this.record(userId, { kind: 'state', state: { ...state } }, session)
    // Senders hear of it only when the mark moves forward, not when a patch sets it back or leaves
    // it alone.
    if (state.readTime > before) this.tellSenders(userId, conversation, before, state.readTime)
  }

  /** Whoever wrote what has just been read learns of it. */
  private tellSenders(userId: string, conversation: ConversationKey, after: number, time: number): void {
    if (conversation.type === ConversationKind.channel) return
    const thread = this.thread(userId, conversation)
    const senders = new Set<string>()
    // Walks from the newest message back and stops at the first one that had been read before, so
    // a long thread costs only its new part.
    for (let i = thread.messages.length - 1; i >= 0 && thread.messages[i].time > after; i--)
      senders.add(thread.messages[i].from)
    senders.delete(userId)
    for (const sender of senders)
      this.record(sender, { kind: 'read', conversation: this.seenBy(sender, thread), userId, time })
  }

  private visible(userId: string, { clearedTime }: ConversationState, { from, to, time }: StoredMessage): boolean {
    return time > clearedTime && (!to.length || from === userId || to.includes(userId))
  }

  private unread(userId: string, state: ConversationState, thread: Thread): Unread {
    const unread: Unread = { unread: 0, unreadMention: 0, unreadMentionAll: 0 }
    for (let i = thread.messages.length - 1; i >= 0; i--) {
      const message = thread.messages[i]
      // Messages are in order of time, so everything before this one has been read too.
      if (message.time <= state.readTime) break
      if (message.from !== userId && isCounted(message.payload.type) && this.visible(userId, state, message))
        unread[mentionOf(message.payload, userId)]++
    }
    return unread
  }

  // --- messages

  /** A message from a person. Its `cid` names it over repeated attempts, so that it arrives once. */
  send(from: string, conversation: ConversationKey, payload: Payload, to: string[], cid: string): StoredMessage {
    // A repeated attempt gets the message stored the first time, even if its author has been muted
    // since.
    const known = this.sent.get(cid)
    if (known) return known
    if (conversation.type === ConversationKind.group) this.checkMaySpeak(from, conversation.target)
    const message = this.post(from, conversation, payload, to, cid)
    this.sent.set(cid, message)
    return message
  }

  /**
   * Posts without asking whether the author may speak; send does that for people. Without a `cid`
   * a repeated call makes a second message.
   */
  post(from: string, conversation: ConversationKey, payload: Payload, to: string[] = [], cid?: string): StoredMessage {
    const time = this.now()
    const message: StoredMessage = { uid: this.newUid(time), from, to, payload: this.portable(payload), time }
    const thread = this.thread(from, conversation)
    // A name in `to` counts only if that person belongs to the conversation, and the author always
    // stays among the receivers if present in the audience.
    const receivers = this.audience(thread).filter((id) => !to.length || id === from || to.includes(id))
    // Passing messages go straight to the connected sessions of the others. They enter neither
    // thread nor log, so a device that is away does not get them later.
    if (isPassing(payload.type)) {
      for (const id of receivers.filter((one) => one !== from))
        for (const session of this.account(id).sessions) session.push({ passing: this.wire(id, thread, message) })
      return message
    }
    this.keep(thread, message)
    // Only the author's own entry carries the `cid`, which ties it to the attempt that sent it.
    for (const id of receivers) this.deliver(id, thread, message, id === from ? cid : undefined)
    // Receivers without a session are left out here; tellDelivered reports for them when they
    // enter.
    const received = receivers.filter((id) => id !== from && this.account(id).sessions.size)
    if (received.length)
      this.record(from, { kind: 'delivered', users: Object.fromEntries(received.map((id) => [id, time])) })
    return message
  }

  /** A notification of the system: one channel conversation for each reader. */
  sendFromChannel(channel: string, reader: string, payload: Payload): void {
    const time = this.now()
    const thread = this.thread(reader, { type: ConversationKind.channel, target: channel, line: 0 })
    const message = { uid: this.newUid(time), from: channel, to: [], payload, time }
    this.keep(thread, message)
    this.deliver(reader, thread, message)
  }

  /** Puts a message of the past in its place; nobody is told. */
  seed(from: string, conversation: ConversationKey, payload: Payload, time: number, owner = from): string {
    // The owner is the user from whose side the conversation key is read, which need not be the
    // author.
    const thread = this.thread(owner, conversation)
    const message = { uid: this.newUid(time), from, to: [], payload, time }
    // The message is appended, not sorted in, so a caller must seed each thread from old to new.
    this.keep(thread, message)
    // Asking for the state creates it, and a snapshot lists only conversations that have one.
    for (const id of this.audience(thread)) this.state(id, this.seenBy(id, thread))
    return message.uid
  }

  private keep(thread: Thread, message: StoredMessage): void {
    thread.messages.push(message)
    this.threadOf.set(message.uid, thread)
  }

  private deliver(userId: string, thread: Thread, message: StoredMessage, cid?: string): void {
    // A new message brings a hidden conversation back into view.
    this.state(userId, this.seenBy(userId, thread)).hidden = false
    const account = this.account(userId)
    if (account.sessions.size) account.receivedTime = message.time
    this.record(userId, { kind: 'message', message: this.wire(userId, thread, message), cid })
  }

  private checkMaySpeak(userId: string, groupId: string): void {
    const group = this.group(groupId)
    const kind = group.members.find(({ memberId }) => memberId === userId)?.type
    if (kind === undefined) throw new ChatError(ErrorCode.notAllowed)
    const free = kind === MemberKind.owner || kind === MemberKind.manager || kind === MemberKind.allowed
    // A muted member is silent everywhere; a mute of the whole group stops those who are neither
    // owner, manager nor allowed.
    if (kind === MemberKind.muted || (group.info.mute && !free)) throw new ChatError(ErrorCode.muted)
  }

  /** Media of this server are addressed without its host, which each device may know by another name. */
  private portable({ localMediaPath: _path, localContent: _content, ...payload }: Payload): Payload {
    // The host is cut off only if the path goes on with /im/media/; other addresses stay whole.
    // The two local fields are dropped in either case.
    const url = payload.remoteMediaUrl?.replace(/^https?:\/\/[^/]+(?=\/im\/media\/)/, '')
    return url === undefined ? payload : { ...payload, remoteMediaUrl: url }
  }

  private find(userId: string, uid: string): { thread: Thread; message: StoredMessage } {
    const thread = this.threadOf.get(uid)
    // position also answers for an unknown uid, with the place where it would stand, so the uid
    // found there has to be compared.
    const message = thread?.messages[position(thread.messages, uid)]
    if (!thread || message?.uid !== uid || !this.audience(thread).includes(userId))
      throw new ChatError(ErrorCode.notFound)
    return { thread, message }
  }

  message(userId: string, uid: string): WireMessage {
    const { thread, message } = this.find(userId, uid)
    return this.wire(userId, thread, message)
  }

  /**
   * Lets the author or a manager of the group through. find runs first, so an author who has left
   * the group gets notFound.
   */
  private ownOrManaged(userId: string, uid: string): { thread: Thread; message: StoredMessage } {
    const found = this.find(userId, uid)
    const { type, target } = found.thread.conversation
    const managed = type === ConversationKind.group && this.manages(userId, this.group(target))
    if (found.message.from !== userId && !managed) throw new ChatError(ErrorCode.notAllowed)
    return found
  }

  manages(userId: string, { members }: Group): boolean {
    const kind = members.find(({ memberId }) => memberId === userId)?.type
    return kind === MemberKind.owner || kind === MemberKind.manager
  }

  recall(userId: string, uid: string): void {
    const { thread, message } = this.ownOrManaged(userId, uid)
    const { type, searchableContent, content, extra } = message.payload
    // Gathered before the payload is replaced, because afterwards the original content exists only
    // in this record.
    const recalled = { s: message.from, t: type, sc: searchableContent, c: content, e: extra, ts: message.time }
    message.payload = {
      type: 80,
      content: userId,
      binaryContent: Buffer.from(uid).toString('base64'),
      extra: JSON.stringify(recalled),
    }
    this.announceContent(thread, message, userId)
  }

  rewrite(userId: string, uid: string, payload: Payload): void {
    const { thread, message } = this.ownOrManaged(userId, uid)
    message.payload = this.portable(payload)
    this.announceContent(thread, message)
  }

  private announceContent(thread: Thread, message: StoredMessage, recalledBy?: string): void {
    for (const id of this.audience(thread))
      this.record(id, { kind: 'content', message: this.wire(id, thread, message), recalledBy })
  }

  remove(userId: string, uid: string): void {
    const { thread, message } = this.ownOrManaged(userId, uid)
    // Removing one entry keeps the order of the rest. The `cid` stays known in `sent`, so a late
    // repeated attempt does not bring the message back.
    thread.messages.splice(thread.messages.indexOf(message), 1)
    this.threadOf.delete(uid)
    for (const id of this.audience(thread)) this.record(id, { kind: 'delete', uid })
  }

  clear(userId: string, conversation: ConversationKey): void {
    const state = this.state(userId, conversation)
    // The messages stay in the thread for the other people; this user just no longer sees anything
    // up to this time.
    state.clearedTime = this.now()
    this.record(userId, { kind: 'clear', conversation: state.conversation })
  }

  /** The page before a message, oldest first. */
  history(
    userId: string,
    conversation: ConversationKey,
    before: string,
    count: number,
    types: number[],
  ): WireMessage[] {
    const thread = this.thread(userId, conversation)
    // Somebody outside the conversation gets an empty page instead of an error.
    if (!this.audience(thread).includes(userId)) return []
    const state = this.state(userId, conversation)
    const page: WireMessage[] = []
    let index = before ? position(thread.messages, before) : thread.messages.length
    // The index is lowered before use, so the message named by `before` is not repeated on the
    // page. A page ends at 1000 messages even if more are asked for.
    while (--index >= 0 && page.length < Math.min(count, 1000)) {
      const message = thread.messages[index]
      // Everything further back is older still and was cleared with it.
      if (message.time <= state.clearedTime) break
      const wanted = !types.length || types.includes(message.payload.type)
      if (wanted && this.visible(userId, state, message)) page.push(this.wire(userId, thread, message))
    }
    return page.reverse()
  }

  // --- devices

  /** Writes a change into the user's log and hands it to the devices that are there; its author knows it already. */
  record(userId: string, change: Change, author?: Session): void {
    const account = this.account(userId)
    account.log.push(change)
    // With 40,001 entries the oldest 20,000 go and `forgotten` rises by as many, so the sequence
    // number below is still 40,001.
    if (account.log.length > 2 * LOG_LIMIT) account.forgotten += account.log.splice(0, LOG_LIMIT).length
    const seq = account.forgotten + account.log.length
    // The author gets an empty list but the new number, so that its count stays in step with the
    // log.
    for (const session of account.sessions) session.push({ seq, changes: session === author ? [] : [change] })
  }

  /** From here on the session gets every change, beginning with those it missed. */
  enter(session: Session, epoch: string, known: number) {
    const account = this.account(session.userId)
    const seq = account.forgotten + account.log.length
    // With 20,000 forgotten and 20,005 as the latest number, a device that knows 20,003 gets the
    // last two entries. One that knows less than 20,000 or more than 20,005 gets a snapshot.
    const continues = epoch === this.epoch && known >= account.forgotten && known <= seq
    // Kept before the next line overwrites it: tellDelivered needs the old time to find what
    // arrived in between.
    const since = account.receivedTime
    account.receivedTime = this.now()
    const answer = {
      epoch: this.epoch,
      seq,
      time: Date.now(),
      changes: continues ? account.log.slice(known - account.forgotten) : [],
      snapshot: continues ? undefined : this.snapshot(account),
    }
    // A reconnecting device with the same client id is not signed out, only another device of the
    // same platform.
    if (this.singlePhone)
      for (const other of account.sessions)
        if (other.platform === session.platform && other.clientId !== session.clientId) {
          other.push({ kicked: true })
          this.leave(other)
        }
    // Joined after the answer is built, so the changes it contains are not pushed to this session
    // as well.
    account.sessions.add(session)
    this.tellDelivered(account, since)
    this.announceOnline(session.userId)
    return answer
  }

  leave(session: Session): void {
    const account = this.account(session.userId)
    // A second call for the same session ends here, so lastSeen keeps the time of the first.
    if (!account.sessions.delete(session)) return
    account.lastSeen = { platform: session.platform, time: Date.now() }
    this.announceOnline(session.userId)
  }

  /**
   * Each sender gets one entry, however many messages were waiting. Channels are passed over, as
   * no person waits for their delivery.
   */
  private tellDelivered({ id, states, receivedTime }: Account, since: number): void {
    const senders = new Set<string>()
    for (const { conversation } of states.values()) {
      if (conversation.type === ConversationKind.channel) continue
      const { messages } = this.thread(id, conversation)
      for (let i = messages.length - 1; i >= 0 && messages[i].time > since; i--) senders.add(messages[i].from)
    }
    senders.delete(id)
    for (const sender of senders) this.record(sender, { kind: 'delivered', users: { [id]: receivedTime } })
  }

  private snapshot({ id, states, personal }: Account): Snapshot {
    const groups = [...this.groups.values()].filter(({ members }) => members.some(({ memberId }) => memberId === id))
    const conversations = [...states.values()].map((state) => {
      const thread = this.thread(id, state.conversation)
      // Read marks are collected for the others only; asking for them creates their state if they
      // had none.
      const others = this.audience(thread).filter((other) => other !== id)
      return {
        state,
        unread: this.unread(id, state, thread),
        messages: this.history(id, state.conversation, '', SNAPSHOT_MESSAGES, []),
        reads: Object.fromEntries(
          others.map((other) => [other, this.state(other, this.seenBy(other, thread)).readTime] as const),
        ),
      }
    })
    // Gathers everyone the device may have to show: the user, friends, people with requests, group
    // members and partners of single chats.
    const people = new Set([id, ...personal.friends, ...personal.requests.map(({ target }) => target)])
    for (const { members } of groups) for (const { memberId } of members) people.add(memberId)
    for (const { state } of conversations)
      if (state.conversation.type === ConversationKind.single) people.add(state.conversation.target)
    return {
      conversations,
      groups,
      users: this.users([...people]),
      personal,
      delivered: Object.fromEntries([...people].map((other) => [other, this.account(other).receivedTime])),
    }
  }

  // --- people

  users(ids: string[]): UserRecord[] {
    // An id unknown to the directory adds nothing, so the answer can be shorter than the list of
    // ids.
    return ids.flatMap((id) => this.directory.get(id) ?? [])
  }

  onlineState(userId: string): OnlineState {
    const { sessions, lastSeen } = this.account(userId)
    // Two sessions on one platform count as one entry.
    const states = [...new Set([...sessions].map(({ platform }) => platform))].map((platform) => ({
      platform,
      state: 0,
      lastSeen: Date.now(),
    }))
    // The last platform is named only when nobody is connected; a time of 0 means never seen and
    // leaves the list empty.
    if (!states.length && lastSeen.time) states.push({ platform: lastSeen.platform, state: 1, lastSeen: lastSeen.time })
    return { userId, customState: 0, customText: '', states }
  }

  private announceOnline(userId: string): void {
    const online = [this.onlineState(userId)]
    for (const { sessions } of this.accounts.values())
      for (const session of sessions) if (session.watching.has(userId)) session.push({ online })
  }

  /**
   * Turns groups into their members and leaves user ids as they are; a member of two groups
   * appears twice.
   */
  watched(type: number, targets: string[]): string[] {
    if (type !== ConversationKind.group) return targets
    return targets.flatMap((id) => this.groups.get(id)?.members.map(({ memberId }) => memberId) ?? [])
  }
}

/** Where the message with this id stands, or would stand. */
function position(messages: StoredMessage[], uid: string): number {
  // Halves the range until one place is left. Among 10, 20 and 30, looking for 25 moves low to 2,
  // then high to 2, and answers 2; looking for 40 answers 3, the length.
  let low = 0
  let high = messages.length
  while (low < high) {
    const middle = (low + high) >> 1
    if (compareUid(messages[middle].uid, uid) < 0) low = middle + 1
    else high = middle
  }
  return low
}
