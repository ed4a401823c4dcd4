import { computed } from 'vue'
import { sharedConversationState as state } from '@/imStore'
import { backPage } from '@/platform/pages'
import { Conversation } from '@/wfc/model'

/** The chat from which a page about it was opened, also while another one takes its place. */
export function useOpenConversation() {
  const opened = state.currentConversationInfo
  // After a reload the chat below opens itself again
  if (!opened) backPage()
  const { type, target, line } = opened?.conversation ?? new Conversation()
  const conversation = new Conversation(type, target, line)
  const info = computed(
    () => state.conversationInfoList.find((row) => row.conversation.equal(conversation)) ?? opened ?? undefined,
  )
  return { conversation, info }
}
