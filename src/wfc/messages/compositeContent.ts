/*
 * Packs whole messages, with sender, conversation and content, into one message and unpacks them
 * again. When encoding, the messages' own payloads are made first, then turned by toEntry into
 * short-keyed records and written as JSON in Base64; decoding goes the same way back through
 * toMessage. Ids and times are held as strings while packing but stand as plain numbers in the
 * final JSON.
 */
import { Conversation } from '../model/conversation'
import { Message, readContent } from '../model/message'
import type { MessagePayload } from '../model/messagePayload'
import { utf8_to_b64 } from '../util/base64'
import { longUtil } from '../util/long'
import { MediaMessageContent, MessageContent, UnknownMessageContent } from './messageContent'
import { MessageContentType } from './types'
import { decodeObjectText, parseObject } from './wire'

/** One bundled message; the keys are written in this order. */
interface Entry {
  uid: string
  type: number
  target: string
  line: number
  from: string
  tos?: Message['to']
  direction: number
  status: number
  serverTime: string | number
  ctype?: number
  csc?: string
  cpc?: string
  cpd?: string
  cc?: string
  cmt?: number
  cmts?: string[]
  ce?: string
  cbc?: string
  mt?: number
  mru?: string
}

/**
 * Values that are undefined vanish from the JSON, which is why an empty binaryContent becomes
 * undefined. The media type and remote path are set for media contents only.
 */
function toEntry(message: Message, payload: MessagePayload): Entry {
  const { conversation, messageContent } = message
  const media = messageContent instanceof MediaMessageContent ? messageContent : undefined
  return {
    uid: longUtil.stringValue(message.messageUid),
    type: conversation.type,
    target: conversation.target,
    line: conversation.line,
    from: message.from,
    tos: message.to,
    direction: message.direction,
    status: message.status,
    serverTime: longUtil.stringValue(message.timestamp),
    ctype: payload.type,
    csc: payload.searchableContent,
    cpc: payload.pushContent,
    cpd: payload.pushData,
    cc: payload.content,
    cmt: payload.mentionedType,
    cmts: payload.mentionedTargets,
    ce: payload.extra,
    cbc: payload.binaryContent || undefined,
    mt: media?.mediaType,
    mru: media?.remotePath,
  }
}

function toMessage(entry: Entry): Message {
  const payload: MessagePayload = {
    type: entry.ctype,
    searchableContent: entry.csc,
    pushContent: entry.cpc,
    pushData: entry.cpd,
    content: entry.cc,
    mentionedType: entry.cmt,
    mentionedTargets: entry.cmts,
    extra: entry.ce,
    binaryContent: entry.cbc,
    mediaType: entry.mt,
    remoteMediaUrl: entry.mru,
  }
  // A content that cannot be read becomes an unknown one around its payload, so that the other
  // messages of the bundle survive.
  const content = readContent(payload, entry.from) ?? new UnknownMessageContent(payload)
  const message = new Message(new Conversation(entry.type, entry.target, entry.line), content)
  return Object.assign(message, {
    messageUid: longUtil.stringValue(entry.uid),
    from: entry.from,
    to: entry.tos ?? '',
    direction: entry.direction,
    status: entry.status,
    timestamp: longUtil.numberValue(entry.serverTime),
    content: payload,
  })
}

/** A bundle of whole messages. */
export class CompositeMessageContent extends MessageContent {
  title = ''
  messages: Message[] = []

  constructor() {
    super(MessageContentType.Composite_Message)
  }

  setMessages(messages: Message[]): void {
    this.messages = messages
  }

  override digest(): string {
    return `[聊天记录]${this.title}`
  }

  override encode(): MessagePayload {
    // Encoded once and used twice: for the entries, paired by index, and for the search text. A
    // text 早 and an image without search text give '早 '.
    const payloads = this.messages.map(Message.toMessagePayload)
    const json = JSON.stringify({ ms: this.messages.map((message, i) => toEntry(message, payloads[i]!)) })
    const searchable = payloads
      .map(({ searchableContent }) => (searchableContent ? `${searchableContent} ` : ''))
      .join('')
    // The fold takes the JSON through two passes, one for uid and one for serverTime, that remove
    // the quotes around the digits. "uid":"9007199254740993123" becomes a number in the text
    // without passing through a double, which would round it.
    return {
      ...super.encode(),
      content: this.title,
      searchableContent: searchable || undefined,
      binaryContent: utf8_to_b64(['uid', 'serverTime'].reduce(longUtil._patchToJavaLong, json)),
    }
  }

  override decode(payload: MessagePayload): void {
    super.decode(payload)
    this.title = payload.content ?? ''
    const { ms } = parseObject(decodeObjectText(payload.binaryContent))
    // An empty list is accepted, a missing one is not: it would otherwise look like a bundle
    // without messages.
    if (!Array.isArray(ms)) throw new TypeError('a list of messages was expected')
    this.messages = ms.map(toMessage)
  }
}
