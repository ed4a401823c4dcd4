import { plugin } from '@/platform/plugins'
import type { MessageContent } from '../messages'
import { adapt } from '../pluginAdapter'
import type { ChatClient } from '../proto/client'
import { parseJson } from '../util/long'

export const CLIENT_PLUGIN = 'wf-uni-wfc-client'

/** The methods of the native plugin, which the browser's plugin shares. */
type NativeClient = Pick<ChatClient, keyof ChatClient>

export function nativeClient(): NativeClient {
  const client = plugin<NativeClient>(CLIENT_PLUGIN)
  if (!client) throw new Error(`The chat plugin "${CLIENT_PLUGIN}" is not part of this build`)
  return adapt(client)
}

export type Failure = (code?: number) => void

/** The plugin takes a notification as the JSON text of its payload, or of an empty text. */
export const notificationJson = (content?: MessageContent): string => JSON.stringify(content ? content.encode() : '')

/** Code 0 is no failure that a user could do anything about. */
export const realFailure =
  (failure?: Failure) =>
  (code: number): void => {
    if (code !== 0) failure?.(code)
  }

/** A null would take the place of a record's default. */
function withoutNulls(value: unknown): unknown {
  if (typeof value !== 'object' || !value) return value
  if (Array.isArray(value)) return value.filter((entry) => entry !== null).map(withoutNulls)
  const given = Object.entries(value).filter((entry) => entry[1] !== null)
  return Object.fromEntries(given.map(([key, inner]) => [key, withoutNulls(inner)]))
}

/** Some plugins write 64-bit ids as bare numbers; only then is the slower reader needed. */
export function parse<T>(json: string): T {
  const value: unknown = /[:[,]\s*-?\d{16}/.test(json) ? parseJson(json) : JSON.parse(json)
  return (json.includes('null') ? withoutNulls(value) : value) as T
}

/** For what it does not know, the plugin answers an empty text. */
export const parseKnown = <T>(json: string): T | undefined => (json && parse<T | null>(json)) || undefined

export const parseList = <T>(json: string): T[] => parseKnown<T[]>(json) ?? []

export const readAll = <T>(Record: new (record: Partial<T>) => T, json: string): T[] =>
  parseList<Partial<T>>(json).map((record) => new Record(record))
