import { messageConfig } from '../messages/messageConfig'
import { MessageContent, NotificationMessageContent, UnknownMessageContent } from '../messages/messageContent'
import { RecallMessageNotification } from '../messages/notifications'
import { PersistFlag } from '../messages/types'
import { names } from '../names'
import { longUtil, type Long } from '../util/long'
import { Conversation, type ProtoConversation } from './conversation'
import type { MessagePayload } from './messagePayload'

export enum MessageStatus {
  All = -1,
  Sending = 0,
  Sent = 1,
  SendFailure = 2,
  Mentioned = 3,
  AllMentioned = 4,
  Unread = 5,
  Readed = 6,
  Played = 7,
}

/** A message as the plugin delivers it. */
export interface ProtoMessage {
  conversation: ProtoConversation
  from?: string
  sender?: string
  to?: string | string[]
  content?: MessagePayload
  messageId: number | string
  messageUid?: Long | number
  direction?: number
  status?: MessageStatus
  timestamp?: Long | number
  serverTime?: Long | number
  localExtra?: string
}

export class Message {
  conversation: Conversation
  messageContent: MessageContent
  from = ''
  content: MessagePayload = {}
  /** The id on this device; 0 when the message is not stored here. */
  messageId = 0
  /** 0 sent by the current user, 1 received. */
  direction = 0
  status = MessageStatus.Sending
  /** The id on the server; not above 0 until the server has accepted the message. */
  messageUid: Long = '-1'
  timestamp = 0
  to: string | string[] = ''
  localExtra = ''

  constructor(conversation = new Conversation(), messageContent = new MessageContent()) {
    this.conversation = conversation
    this.messageContent = messageContent
  }

  /** Gives null for a record that must not be shown. */
  static fromProtoMessage(record: ProtoMessage | null | undefined): Message | null {
    if (!record?.conversation?.target) return null
    const messageId = Number(record.messageId)
    if (messageId === -1) return null
    const from = record.from || record.sender || ''
    const content = record.content ?? {}
    const messageContent = readContent(content, from)
    if (!messageContent) return null
    return Object.assign(new Message(), record, {
      messageId,
      from,
      content,
      messageContent,
      conversation: Conversation.fromProto(record.conversation),
      messageUid: longUtil.stringValue(record.messageUid ?? '-1'),
      timestamp: Number(record.timestamp) || Number(record.serverTime ?? 0),
      localExtra: record.localExtra ?? '',
    })
  }

  static messageContentFromMessagePayload(payload: MessagePayload, from: string): MessageContent {
    return markOwn(decodeContent(payload), from)
  }

  static toMessagePayload(message: Message): MessagePayload {
    return message.messageContent.encode()
  }
}

function decodeContent(payload: MessagePayload): MessageContent {
  const content = new (messageConfig.getMessageContentClazz(payload.type))()
  content.decode(payload)
  return content
}

function markOwn(content: MessageContent, from: string): MessageContent {
  if (content instanceof NotificationMessageContent) {
    const actor = content instanceof RecallMessageNotification ? content.operatorId : from
    content.fromSelf = actor === names().getUserId()
  }
  return content
}

/** A stored message stays in the chat even when it cannot be read; a passing one is dropped. */
export function readContent(payload: MessagePayload, from: string): MessageContent | null {
  const type = payload.type ?? payload.messageContentType
  let content: MessageContent
  try {
    content = decodeContent({ ...payload, type })
  } catch {
    // Without the error itself: it quotes the message.
    console.error('decode message payload failed, fallback to unkownMessage', type)
    const flag = messageConfig.getMessageContentPersitFlag(type)
    const stored = flag === PersistFlag.Persist || flag === PersistFlag.Persist_And_Count
    return stored ? new UnknownMessageContent(payload) : null
  }
  return markOwn(content, from)
}
