import { backPage, openPage, pageStack } from '@/platform/pages'
import { chatReady } from '@/wfc'

const CONVERSATION = '/pages/conversation/ConversationView'

/** Shows the chat that was made the current one, in the page that is open already if there is one. */
export function go2ConversationPage(): void {
  const above = pageStack()
    .reverse()
    .findIndex(({ path }) => path === CONVERSATION)
  if (above < 0) openPage(CONVERSATION)
  else backPage(above)
}

/** From anywhere in the app to the chat with a colleague; `imOpenId` is how the chat knows him. */
export async function chatWith(imOpenId: string): Promise<void> {
  await chatReady()
  const [{ setCurrentConversation }, { Conversation, ConversationType }] = await Promise.all([
    import('@/imStore'),
    import('@/wfc/model'),
  ])
  setCurrentConversation(new Conversation(ConversationType.Single, imOpenId))
  go2ConversationPage()
}
