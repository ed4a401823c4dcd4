/*
 * Makes a conversation the current one and then shows the chat page. The order matters:
 * go2ConversationPage takes no argument and may merely go back to a page already open, so the
 * choice has to be made before it.
 */
import { seekMessage, setCurrentConversation } from '@/imStore'
import { go2ConversationPage } from '@/pages/conversation/go2ConversationPage'
import { Conversation, ConversationType, type Message } from '@/wfc/model'

function openChat(type: ConversationType, target: string): void {
  setCurrentConversation(new Conversation(type, target))
  go2ConversationPage()
}

/** The chat in which a message was said, with the message in sight. */
export function chatAt(message: Message): void {
  setCurrentConversation(message.conversation)
  seekMessage(message)
  go2ConversationPage()
}

export const chatWithUser = (userId: string): void => openChat(ConversationType.Single, userId)
export const chatInGroup = (groupId: string): void => openChat(ConversationType.Group, groupId)
