import { setCurrentConversation } from '@/imStore'
import { go2ConversationPage } from '@/pages/conversation/go2ConversationPage'
import { Conversation, ConversationType } from '@/wfc/model'

function openChat(type: ConversationType, target: string): void {
  setCurrentConversation(new Conversation(type, target))
  go2ConversationPage()
}

export const chatWithUser = (userId: string): void => openChat(ConversationType.Single, userId)
export const chatInGroup = (groupId: string): void => openChat(ConversationType.Group, groupId)
