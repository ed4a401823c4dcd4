/*
 * Turns the raw records of conversation and group searches into model objects. Each static factory
 * starts from an object with defaults, builds the nested model from the raw part of the record and
 * moves the `marched...` fields to their `match...` names. Numbers that may come as `Long` are
 * made plain on the way.
 */
import type { Long } from '../util/long'
import { Conversation, type ProtoConversation } from './conversation'
import { GroupInfo } from './groupInfo'
import { Message, type ProtoMessage } from './message'

export interface ProtoConversationSearchResult {
  conversation: ProtoConversation
  marchedCount: number
  marchedMessage?: ProtoMessage
  timestamp: Long | number
}

/** A conversation that matches a local search. */
export class ConversationSearchResult {
  conversation = new Conversation()
  /** Only when exactly one message matched. */
  matchMessage?: Message
  matchCount = 0
  timestamp = 0

  static fromProtoConversationSearchResult(record: ProtoConversationSearchResult): ConversationSearchResult {
    const result = new ConversationSearchResult()
    result.conversation = Conversation.fromProto(record.conversation)
    result.matchCount = record.marchedCount
    // The count decides, not the presence of a message: with a count of 3 the field stays
    // undefined even if the record carries one. A null from the factory becomes undefined too.
    if (record.marchedCount === 1) result.matchMessage = Message.fromProtoMessage(record.marchedMessage) ?? undefined
    result.timestamp = Number(record.timestamp)
    return result
  }
}

export interface ProtoGroupSearchResult {
  groupInfo: Partial<GroupInfo>
  marchedType: number
  marchedMemberNames?: string[]
}

/** A group that matches a search. */
export class GroupSearchResult {
  groupInfo = new GroupInfo()
  matchType = 0
  /** Names of the members that matched. */
  matchMembers: string[] = []

  static fromProtoGroupSearchResult(record: ProtoGroupSearchResult): GroupSearchResult {
    return Object.assign(new GroupSearchResult(), {
      groupInfo: new GroupInfo(record.groupInfo),
      matchType: record.marchedType,
      matchMembers: record.marchedMemberNames ?? [],
    })
  }
}
