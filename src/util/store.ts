/*
 * Wraps values in a JSON envelope and keeps them as secrets or in plain storage. The name alone
 * decides which, alike for writing, reading and removing, so a change to the set of names hides
 * what was stored before.
 */
import { website } from '@/config'
import { getSecret, removeSecret, setSecret } from '@/platform/secrets'
import { storage } from '@/platform/storage'

/** Who is signed in: kept as a secret, and only until the browser tab closes unless he chose automatic login. */
const SIGNED_IN = new Set(['access_token', 'userInfo', 'chatLogin'])

const keyOf = (name: string): string => `${website.key}-${name}`

export function setStore({ name, content, type }: { name: string; content: unknown; type?: string }): void {
  // A Map would turn into {} in JSON, so its entries are kept as an array; getStore gives back
  // that array, not a Map.
  const value = content instanceof Map ? [...content] : content
  const text = JSON.stringify({ dataType: typeof value, content: value, type, datetime: Date.now() })
  // loginFlag is read at this moment, so it must be stored before the sign-in values for them to
  // be kept as 'device'.
  if (SIGNED_IN.has(name)) void setSecret(keyOf(name), text, getStore({ name: 'loginFlag' }) ? 'device' : 'tab')
  else storage.set(keyOf(name), text)
}

export function getStore<T = unknown>({ name }: { name: string }): T | undefined {
  const text = SIGNED_IN.has(name) ? getSecret(keyOf(name)) : storage.get(keyOf(name))
  if (!text) return undefined
  try {
    return (JSON.parse(text) as { content: T }).content
  } catch {
    // Text that is not JSON comes back as it stands.
    return text as T
  }
}

export function removeStore({ name }: { name: string }): void {
  if (SIGNED_IN.has(name)) removeSecret(keyOf(name))
  else storage.remove(keyOf(name))
}
