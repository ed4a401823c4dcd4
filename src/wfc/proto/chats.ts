import {
  compareUid,
  conversationId,
  freshState,
  type ConversationKey,
  type ConversationState,
  type Payload,
  type StatePatch,
  type Unread,
} from './protocol'

export const Status = { sending: 0, sent: 1, failed: 2, mentioned: 3, allMentioned: 4, unread: 5 } as const

/** A message as the plugin keeps and hands it out. */
export interface StoredMessage {
  messageId: number
  /** "0" until the server has accepted the message */
  messageUid: string
  conversation: ConversationKey & { conversationType: number }
  from: string
  to: string[]
  content: Payload
  direction: number
  status: number
  timestamp: number
  serverTime: number
  localExtra: string
  /** names an own message before it has a uid */
  cid?: string
}

export interface Chat {
  state: ConversationState
  unread: Unread
  /** how far the others have read */
  reads: Record<string, number>
  /** gives a conversation without messages its place in the list */
  touched: number
  /** changes of the state that the server does not know yet */
  unsaved?: StatePatch
  /** oldest first */
  messages: StoredMessage[]
}

export const emptyUnread = (): Unread => ({ unread: 0, unreadMention: 0, unreadMentionAll: 0 })

export const isUnread = ({ unread }: Chat): boolean =>
  unread.unread + unread.unreadMention + unread.unreadMentionAll > 0

export const protoConversation = ({ type, target, line }: ConversationKey): StoredMessage['conversation'] => ({
  type,
  conversationType: type,
  target,
  line,
})

/** By time, as the server orders them; messages that are still on their way follow. */
const compare = (a: StoredMessage, b: StoredMessage): number =>
  a.timestamp - b.timestamp || compareUid(a.messageUid, b.messageUid) || a.messageId - b.messageId

/** All conversations in memory, indexed so that no event and no page walks through all messages. */
export class Chats {
  readonly all = new Map<string, Chat>()
  private readonly byId = new Map<number, StoredMessage>()
  private readonly byUid = new Map<string, StoredMessage>()
  private readonly unsent = new Map<string, StoredMessage>()

  chat(conversation: ConversationKey): Chat {
    const id = conversationId(conversation)
    let chat = this.all.get(id)
    if (!chat) {
      chat = { state: freshState(conversation), unread: emptyUnread(), reads: {}, touched: 0, messages: [] }
      this.all.set(id, chat)
    }
    return chat
  }

  byMessageId(id: number): StoredMessage | undefined {
    return this.byId.get(id)
  }

  byMessageUid(uid: string): StoredMessage | undefined {
    return this.byUid.get(uid)
  }

  /** Own messages that the server has not accepted: on their way, or failed. */
  get waiting(): StoredMessage[] {
    return [...this.unsent.values()]
  }

  byCid(cid: string): StoredMessage | undefined {
    return this.unsent.get(cid)
  }

  clear(): void {
    for (const index of [this.all, this.byId, this.byUid, this.unsent]) index.clear()
  }

  insert(message: StoredMessage): void {
    const { messages } = this.chat(message.conversation)
    const last = messages.at(-1)
    if (!last || compare(last, message) < 0) messages.push(message)
    else messages.splice(position(messages, message), 0, message)
    this.byId.set(message.messageId, message)
    if (message.messageUid !== '0') this.byUid.set(message.messageUid, message)
    else if (message.cid) this.unsent.set(message.cid, message)
  }

  remove(message: StoredMessage): void {
    const { messages } = this.chat(message.conversation)
    const index = position(messages, message)
    if (messages[index] === message) messages.splice(index, 1)
    this.byId.delete(message.messageId)
    this.byUid.delete(message.messageUid)
    if (message.cid) this.unsent.delete(message.cid)
  }

  /** Changes what decides the place of a message. */
  move(message: StoredMessage, change: Partial<StoredMessage>): void {
    this.remove(message)
    this.insert(Object.assign(message, change))
  }

  /** A page before (or after) a message, oldest first; 0 stands for the end of the conversation. */
  page(
    chats: Chat[],
    fromId: number,
    before: boolean,
    count: number,
    wanted: (message: StoredMessage) => boolean,
  ): StoredMessage[] {
    const messages = chats.length === 1 ? chats[0].messages : chats.flatMap((chat) => chat.messages).sort(compare)
    const from = fromId ? this.byId.get(fromId) : undefined
    if (fromId && !from) return []
    const start = from ? position(messages, from) : messages.length
    const page: StoredMessage[] = []
    const step = before ? -1 : 1
    for (let i = start + step; i >= 0 && i < messages.length && page.length < count; i += step)
      if (wanted(messages[i])) page.push(messages[i])
    return before ? page.reverse() : page
  }

  some(types: number[], lines: number[]): Chat[] {
    return [...this.all.values()].filter(
      ({ state: { conversation } }) => types.includes(conversation.type) && lines.includes(conversation.line),
    )
  }

  /** Pinned conversations first, then by their last activity. */
  listed(types: number[], lines: number[]): Chat[] {
    return this.some(types, lines)
      .filter((chat) => !chat.state.hidden && lastActivity(chat))
      .sort((a, b) => b.state.top - a.state.top || lastActivity(b) - lastActivity(a))
  }
}

export const lastActivity = ({ messages, touched }: Chat): number => Math.max(messages.at(-1)?.timestamp ?? 0, touched)

function position(messages: StoredMessage[], message: StoredMessage): number {
  let low = 0
  let high = messages.length
  while (low < high) {
    const middle = (low + high) >> 1
    if (compare(messages[middle], message) < 0) low = middle + 1
    else high = middle
  }
  return low
}
