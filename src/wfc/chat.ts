import { watch, watchEffect } from 'vue'
import { Config, setting } from '@/config'
import { init as initStore, setCurrentConversation, sharedContactState, sharedMiscState, unreadTotal } from '@/imStore'
import { http } from '@/platform/http'
import { loadPlugin } from '@/platform/plugins'
import { CLIENT_PLUGIN } from './client/nativeClient'
import { ConnectionStatus } from './client/wfcEvent'
import wfc from './client/wfcManager'
import { writeLogin } from './login'
import { Conversation, ConversationType } from './model'
import uikit, { CALL_PLUGIN } from './uikit/wfcUIKit'

interface LoginAnswer {
  code: number
  result: { userId: string; token: string }
}

/** Starts the client once; whatever needs the plugins waits for it. */
export async function start(): Promise<void> {
  await Promise.all([
    loadPlugin(CLIENT_PLUGIN, async () => (await import('./proto')).chatClient),
    loadPlugin(CALL_PLUGIN, async () => (await import('./proto/callKit')).callKit),
  ])
  wfc.init()
  initStore()
  for (const { uri, userName, password } of Config.ICE_SERVERS) uikit.addICEServer(uri, userName, password)
}

/** Asks the chat's application server for a login and connects with it, unless somebody else has signed in meanwhile. */
export async function login(imOpenId: string, stillWanted: () => boolean): Promise<void> {
  sharedMiscState.connectionStatus = ConnectionStatus.ConnectionStatusConnecting
  const { statusCode, data, header } = await http<LoginAnswer>({
    url: `${Config.APP_SERVER}/ext/loginWithImOpenId`,
    method: 'post',
    data: { imOpenId, sign: setting('VITE_IM_SIGN'), clientId: wfc.getClientId(), platform: Config.getWFCPlatform() },
  })
  if (!stillWanted()) return
  if (statusCode !== 200 || data.code !== 0) throw new Error(`chat login refused: ${statusCode} ${data.code}`)
  const { userId, token } = data.result
  const authToken = header.authtoken ?? ''
  wfc.connect(userId, token)
  writeLogin({ imOpenId, userId, token, authToken })
  uikit.setupAppServer(Config.APP_SERVER, authToken)
}

/** Whether the client has its user. While it connects nobody can tell, and the answer waits. */
export async function hasUser(): Promise<boolean> {
  let stop = (): void => {}
  const known = new Promise<boolean>((resolve) => {
    stop = watchEffect(() => {
      if (sharedContactState.selfUserInfo) resolve(true)
      else if (sharedMiscState.connectionStatus === ConnectionStatus.ConnectionStatusUnconnected) resolve(false)
    })
  })
  return known.finally(stop)
}

/** Makes the chat with a colleague the open one. */
export const enterChatWith = (userId: string): void =>
  setCurrentConversation(new Conversation(ConversationType.Single, userId))

/** The login has failed, and nothing is under way. */
export function giveUp(): void {
  sharedMiscState.connectionStatus = ConnectionStatus.ConnectionStatusUnconnected
}

/** Tells whether the message server has accepted the stored login, or wants a new one. */
export const watchLogin = (handler: (accepted: boolean) => void): void =>
  wfc.eventEmitter.on('connectionStatusChanged', (status) => {
    if (status === ConnectionStatus.ConnectionStatusConnected) handler(true)
    if (status === ConnectionStatus.ConnectionStatusTokenIncorrect) handler(false)
  })

/** The sum of unread messages of all conversations that are not muted. */
export const watchUnread = (handler: (unread: number) => void): void =>
  void watch(unreadTotal, handler, { immediate: true })

export { wfc, uikit }
