/*
 * Keeps the users, conversations and messages that are selected, all in `sharedPickState`. A
 * change assigns a new list, because that state is only shallowly reactive and screens would miss
 * a push. Entries are compared by id or with `equal`, since the same one may come as another
 * object.
 */
import wfc from '@/wfc/client/wfcManager'
import type { Conversation, Message, UserInfo } from '@/wfc/model'
import { sharedConversationState as conversation, sharedPickState as state } from './state'

export const isUserPicked = ({ uid }: UserInfo): boolean => state.users.some((user) => user.uid === uid)

/** Without `pick` it becomes the opposite of what it was. */
export function pickOrUnpickUser(user: UserInfo, pick = !isUserPicked(user)): void {
  // Picking somebody who is in already leaves the list as it is, with its order and its record.
  const others = state.users.filter(({ uid }) => uid !== user.uid)
  if (!pick) state.users = others
  else if (!isUserPicked(user)) state.users = [...others, user]
}

export function pickOrUnpickConversation(target: Conversation, pick: boolean): void {
  // When nothing was filtered out, the target was not in yet, and only then is it added.
  const others = state.conversations.filter((one) => !one.equal(target))
  if (!pick) state.conversations = others
  else if (others.length === state.conversations.length) state.conversations = [...others, target]
}

export const isMessagePicked = ({ messageId }: Message): boolean =>
  state.messages.some((message) => message.messageId === messageId)

export function pickOrUnpickMessage(message: Message): void {
  state.messages = isMessagePicked(message)
    ? state.messages.filter(({ messageId }) => messageId !== message.messageId)
    : [...state.messages, message]
}

/** Switches multi-selection in the open chat; the given message is the first one selected. */
export function toggleMessageMultiSelection(message?: Message): void {
  const on = !conversation.enableMessageMultiSelection
  conversation.enableMessageMultiSelection = on
  state.messages = on && message ? [message] : []
}

/** On this device; the selection ends with them. */
export function deleteSelectedMessages(): void {
  // The loop keeps to this list even if `dropMessages` puts a shorter one into the state
  // meanwhile.
  const { messages } = state
  for (const { messageId } of messages) wfc.deleteMessage(messageId)
  // Asked first, since the toggle would otherwise switch the selection on.
  if (conversation.enableMessageMultiSelection) toggleMessageMultiSelection()
}
