import { website } from '@/config'
import { clearSecrets, getSecret, removeSecret, setSecret } from '@/platform/secrets'
import { imStorage, storage } from '@/platform/storage'

/** Who is signed in, and where he works. */
const OF_LOGIN = new Set(['access_token', 'userInfo', 'agentInfo', 'menu', 'psmId', 'chatLogin'])

const keyOf = (name: string): string => `${website.key}-${name}`

/**
 * A login is one secret, so that two users in two browser tabs never mix. Each tab has its own until it closes;
 * automatic login leaves a copy that outlasts it.
 */
const LOGIN = keyOf('login')
const COPY = keyOf('automaticLogin')

type Login = Record<string, string>

const readLogin = (): Login => JSON.parse(getSecret(LOGIN) ?? getSecret(COPY) ?? '{}') as Login

function writeLogin(login: Login): void {
  const text = JSON.stringify(login)
  void setSecret(LOGIN, text, 'tab')
  if (login.automatic) void setSecret(COPY, text, 'device')
}

/** A token begins a login and ends it: nothing of the one before is left. */
const TOKEN = 'access_token'

export function setStore({ name, content, type }: { name: string; content: unknown; type?: string }): void {
  const value = content instanceof Map ? [...content] : content
  const text = JSON.stringify({ dataType: typeof value, content: value, type, datetime: Date.now() })
  if (!OF_LOGIN.has(name)) storage.set(keyOf(name), text)
  else if (name !== TOKEN) writeLogin({ ...readLogin(), [name]: text })
  else writeLogin({ [name]: text, ...(getStore({ name: 'loginFlag' }) ? { automatic: 'yes' } : {}) })
}

/** With `debug` the whole envelope, in place of its content. */
export function getStore<T = unknown>({ name, debug }: { name: string; debug?: boolean }): T | undefined {
  const text = OF_LOGIN.has(name) ? readLogin()[name] : storage.get(keyOf(name))
  if (!text) return undefined
  try {
    const envelope = JSON.parse(text) as { content: T }
    return debug ? (envelope as T) : envelope.content
  } catch {
    return text as T
  }
}

export function removeStore({ name }: { name: string }): void {
  if (!OF_LOGIN.has(name)) return storage.remove(keyOf(name))
  if (name === TOKEN) return [LOGIN, COPY].forEach(removeSecret)
  const { [name]: gone, ...login } = readLogin()
  if (gone) writeLogin(login)
}

/** All that the app has stored: entries, plain keys, the chat's keys and the secrets. */
export function clearStore(): void {
  storage.clear()
  imStorage.clear()
  clearSecrets()
}

/** Entries are read by name; none is ever listed. */
export const getAllStore = (): unknown[] => []
