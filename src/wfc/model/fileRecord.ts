/*
 * Turns a plugin's file record into a `FileRecord`, with the conversation as an object and the
 * message id as text.
 */
import { longUtil, type Long } from '../util/long'
import { Conversation, type ProtoConversation } from './conversation'

interface ProtoFileRecord extends Partial<ProtoConversation> {
  userId: string
  conversation?: ProtoConversation
  messageUid: Long | number
  name: string
  url: string
  size: number
  downloadCount: number
  timestamp: number
}

/** A file shared in a conversation. */
export class FileRecord {
  userId = ''
  conversation = new Conversation()
  messageUid: Long = '0'
  name = ''
  url = ''
  size = 0
  downloadCount = 0
  timestamp = 0

  static fromProtoFileRecord(record: ProtoFileRecord): FileRecord {
    const { userId, name, url, size, downloadCount, timestamp, conversationType, type, target = '', line } = record
    // Copies named fields only, so unknown keys of the record are dropped. The conversation may be
    // nested or stand flat in the record; a flat one without a target gets ''.
    return Object.assign(new FileRecord(), {
      userId,
      name,
      url,
      size,
      downloadCount,
      timestamp,
      messageUid: longUtil.stringValue(record.messageUid),
      conversation: Conversation.fromProto(record.conversation ?? { conversationType, type, target, line }),
    })
  }
}
