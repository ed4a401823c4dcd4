import { toast, whileLoading } from '@/platform/dialog'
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

/** The chat with its user: what is written before he has come is lost with his login. Nothing when he does not come. */
export async function connectedChat() {
  const chat = await whileLoading('正在加载...', async () => {
    const started = await chatReady()
    return (await started.hasUser()) ? started : undefined
  })
  if (!chat) toast('聊天没有连接，请稍后再试')
  return chat
}

/** From anywhere in the app to the chat with a colleague; `imOpenId` is how the chat knows him. */
export async function chatWith(imOpenId: string): Promise<void> {
  const chat = await connectedChat()
  if (!chat) return
  chat.enterChatWith(imOpenId)
  go2ConversationPage()
}
