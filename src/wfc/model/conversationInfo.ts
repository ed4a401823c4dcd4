import { longUtil, type Long } from '../util/long'
import { Conversation, type ProtoConversation } from './conversation'
import { Message, type ProtoMessage } from './message'

export class UnreadCount {
  unread = 0
  unreadMention = 0
  unreadMentionAll = 0
}

/** A row of the conversation list as the plugin delivers it; the conversation may stand flat in the record. */
export interface ProtoConversationInfo extends Partial<ProtoConversation> {
  conversation?: ProtoConversation
  lastMessage?: ProtoMessage | null
  timestamp?: Long | number
  draft?: string
  unreadCount?: Partial<UnreadCount>
  isTop?: number
  isSilent?: boolean
}

export class ConversationInfo {
  conversation = new Conversation()
  /** Null when it cannot be shown. */
  lastMessage: Message | null = null
  timestamp = 0
  /** Empty, a plain text, or the record that `conversationDraft` writes. */
  draft = ''
  unreadCount = new UnreadCount()
  /** Above 0 when pinned to the top. */
  isTop = 0
  isSilent = false
  target?: string

  static protoConversationToConversationInfo(record: ProtoConversationInfo): ConversationInfo {
    const { conversation, conversationType, type, target = '', line } = record
    return Object.assign(new ConversationInfo(), record, {
      conversation: Conversation.fromProto(conversation ?? { conversationType, type, target, line }),
      lastMessage: Message.fromProtoMessage(record.lastMessage),
      timestamp: longUtil.numberValue(record.timestamp ?? 0),
      unreadCount: Object.assign(new UnreadCount(), record.unreadCount),
    })
  }

  /** Whether two rows show the same thing. */
  static equals(a: ConversationInfo | null | undefined, b: ConversationInfo | null | undefined): boolean {
    return (
      !!a &&
      !!b &&
      a.conversation.equal(b.conversation) &&
      a.unreadCount.unread === b.unreadCount.unread &&
      a.unreadCount.unreadMention === b.unreadCount.unreadMention &&
      a.unreadCount.unreadMentionAll === b.unreadCount.unreadMentionAll &&
      a.lastMessage?.messageId === b.lastMessage?.messageId &&
      a.timestamp === b.timestamp &&
      a.draft === b.draft
    )
  }
}
