import { endingOf } from '@/util/fileKind'
import wfc from '@/wfc/client/wfcManager'
import { CompositeMessageContent } from '@/wfc/messages'
import {
  ConversationType,
  type Conversation,
  type ConversationInfo,
  type FileRecord,
  type Message,
  type UserInfo,
} from '@/wfc/model'
import { dateFormat, getFiletypeIcon, humanSize, timeFormat } from './imHelper'
import type { NamedUser, ShownConversationInfo, ShownFileRecord, ShownMessage, Target } from './records'

const FIVE_MINUTES = 300_000

export const groupOf = ({ type, target }: Conversation): string => (type === ConversationType.Group ? target : '')

/** With a group, under the name that the user has there. */
export function named(user: UserInfo, groupId = ''): NamedUser {
  const _displayName = groupId ? wfc.getGroupMemberDisplayNameEx(user) : wfc.getUserDisplayNameEx(user)
  return Object.assign(user, { _displayName })
}

/** The name under which everybody knows him, without the user's own note on him. */
export const publicName = ({ groupAlias, displayName, uid }: UserInfo): string => groupAlias || displayName || uid

function sender({ from, conversation }: Pick<Message, 'from' | 'conversation'>): NamedUser {
  const groupId = groupOf(conversation)
  return named(wfc.getUserInfo(from, false, groupId), groupId)
}

/** Adds what the screens show of a message. Its time is shown when it came long after the one before it. */
export function _patchMessage(message: Message, previousTimestamp = 0): ShownMessage {
  if (message.messageContent instanceof CompositeMessageContent) _patchCompositeMessageContent(message.messageContent)
  const late = previousTimestamp > 0 && message.timestamp - previousTimestamp > FIVE_MINUTES
  return Object.assign(message, {
    _from: sender(message),
    _timeStr: timeFormat(message.timestamp),
    ...(late && { _showTime: true }),
  })
}

/** The messages in their order, each after the one before it. */
export const patchMessages = (messages: Message[]): ShownMessage[] =>
  messages.map((message, i) => _patchMessage(message, messages[i - 1]?.timestamp))

export function _patchCompositeMessageContent({ messages }: CompositeMessageContent): void {
  patchMessages(messages)
}

function targetOf({ type, target }: Conversation): Target | undefined {
  switch (type) {
    case ConversationType.Single:
      return named(wfc.getUserInfo(target, false))
    case ConversationType.Group: {
      const group = wfc.getGroupInfo(target, false)
      return Object.assign(group, { _displayName: group.name, _isFav: wfc.isFavGroup(target) })
    }
    case ConversationType.Channel: {
      const channel = wfc.getChannelInfo(target, false)
      return Object.assign(channel, { _displayName: channel.name ?? '' })
    }
    default:
      return undefined
  }
}

/** Its last message is completed when it is drawn: most rows of a long list never are. */
export function _patchConversationInfo(info: ConversationInfo): ShownConversationInfo {
  const { conversation, timestamp, unreadCount } = info
  const { unread, unreadMention, unreadMentionAll } = unreadCount
  return Object.assign(info, {
    conversation: Object.assign(conversation, { _target: targetOf(conversation) }),
    _timeStr: dateFormat(timestamp),
    _unread: unread + unreadMention + unreadMentionAll,
  })
}

export const _patchFileRecords = (records: FileRecord[]): ShownFileRecord[] =>
  records.map((record) => {
    const { userId, conversation, name, size, timestamp } = record
    const target = targetOf(conversation)?._displayName ?? ''
    return Object.assign(record, {
      _userDisplayName: sender({ from: userId, conversation })._displayName,
      _conversationDisplayName: conversation.type === ConversationType.Single ? `与${target}的聊天` : target,
      _timeStr: dateFormat(timestamp),
      _sizeStr: humanSize(size),
      _fileIconName: getFiletypeIcon(endingOf(name)),
    })
  })
