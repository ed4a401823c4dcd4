/*
 * Words how far an own message has got, from one time of receiving and one of reading per person.
 * A single chat gives one state, a group gives counts out of its members.
 */
import type { ComputedRef, InjectionKey } from 'vue'
import { Config } from '@/config'
import { sharedConversationState as state } from '@/imStore'
import { ConversationType, type Message } from '@/wfc/model'

type Times = ReadonlyMap<string, number> | null

/** The members of the open group, worked out once for all its messages. */
export const memberIdsKey: InjectionKey<ComputedRef<string[]>> = Symbol('members')

/** Who has received and read an own message. */
export function receiptText(
  { conversation, timestamp }: Message,
  members: string[],
  delivered: Times,
  read: Times,
): string {
  // A person's time covers each message stamped up to it. A missing map or id becomes 0, which
  // never counts, not even for a message stamped 0.
  const reached = (times: Times, id: string): boolean => {
    const time = times?.get(id) ?? 0
    return time > 0 && time >= timestamp
  }
  if (conversation.type === ConversationType.Single) {
    if (reached(read, conversation.target)) return '已读'
    return reached(delivered, conversation.target) ? '已送达' : '未送达'
  }
  // With no members there is nothing to count, and "0/0" is not shown.
  if (!members.length) return ''
  const readers = members.filter((id) => reached(read, id)).length
  // Readers are included even if their time of receiving is missing or older.
  const receivers = members.filter((id) => reached(read, id) || reached(delivered, id)).length
  return `已送达 ${receivers}/${members.length}，已读 ${readers}/${members.length}`
}

export const showsReceipts = ({ target }: Message['conversation']): boolean =>
  state.isMessageReceiptEnable && target !== Config.FILE_HELPER_ID && target !== Config.ROBOT_ID
