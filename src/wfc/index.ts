import { imStorage } from '@/platform/storage'
import { readLogin, removeLogin, writeLogin } from './login'

/**
 * The one door to the chat for the rest of the app. What lies behind it loads when it is first needed;
 * until then every operation settles without doing anything.
 */
interface ChatSession {
  imOpenId: string
}

type Chat = typeof import('./chat')

const unreadHandlers: ((unread: number) => void)[] = []
let unread = 0
let chat: Promise<Chat> | undefined
/** Rises with every login and logout, so that a late answer cannot bring back a user who has left. */
let turn = 0

/** in seconds, before a login that has failed is tried again */
const PAUSES = [0, 5, 15, 60, 300]
let failures = 0
function tryAgain(): void {
  const mine = turn
  const pause = PAUSES[Math.min(failures++, PAUSES.length - 1)]!
  setTimeout(() => mine === turn && void reconnectChat(), pause * 1000)
}

async function load(): Promise<Chat> {
  const loaded = await import('./chat')
  await loaded.start()
  loaded.watchUnread((sum) => {
    if (sum === unread) return
    unread = sum
    for (const handler of unreadHandlers) handler(sum)
  })
  loaded.watchLogin((accepted) => {
    const login = readLogin()
    if (accepted) failures = 0
    else if (login) {
      writeLogin({ imOpenId: login.imOpenId })
      tryAgain()
    }
  })
  return loaded
}

/** The started chat client. Chat pages wait for it before they ask it anything. */
export function chatReady(): Promise<Chat> {
  chat ??= load().catch((error: unknown) => {
    chat = undefined
    throw error
  })
  return chat
}

/** Logs the signed-in user in to the chat, after any earlier chat user was disconnected. Never delays the caller's page. */
export async function connectChat({ imOpenId }: ChatSession): Promise<void> {
  const mine = ++turn
  writeLogin({ imOpenId })
  try {
    const { wfc, login } = await chatReady()
    await wfc.disconnect()
    if (mine === turn) await login(imOpenId, () => mine === turn)
  } catch (error) {
    if (mine !== turn) return
    // The app goes on without chat, which tries again by itself and with the next return to the foreground
    console.warn('chat login failed', error)
    void chat?.then(({ giveUp }) => giveUp())
    tryAgain()
  }
}

/** Back in the foreground, or restarted: connects with the stored chat login, if there is one. */
export async function reconnectChat(): Promise<void> {
  const login = readLogin()
  if (!login) return
  const { imOpenId, userId, token } = login
  if (!userId || !token) return connectChat({ imOpenId })
  const mine = turn
  const { wfc } = await chatReady()
  if (mine === turn) wfc.connect(userId, token)
}

/** Closes the connection and forgets the chat login and all chat data in memory. */
export async function disconnectChat(): Promise<void> {
  turn++
  imStorage.clear()
  removeLogin()
  const loaded = await chat?.catch(() => undefined)
  await loaded?.wfc.disconnect()
}

/** Runs the handler with the sum of unread messages of conversations that are not muted, at once and whenever it changes. */
export function watchUnread(handler: (unread: number) => void): void {
  unreadHandlers.push(handler)
  handler(unread)
}

/** The call kit's own screen for starting and joining conferences; nothing happens in a build without the kit. */
export async function showConferencePortal(): Promise<void> {
  const { uikit } = await chatReady()
  uikit.showConferencePortal()
}
