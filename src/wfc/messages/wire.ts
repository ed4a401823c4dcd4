import type { MessagePayload } from '../model/messagePayload'
import { b64_to_utf8, utf8_to_b64 } from '../util/base64'
import { longUtil, parseJson } from '../util/long'

/** How a field's value stands on the wire. */
interface Form {
  write: (value: unknown) => unknown
  read: (raw: unknown) => unknown
}

const same = (value: unknown): unknown => value

const toText = (raw: unknown): string => {
  if (typeof raw === 'object') throw new TypeError('a text was expected')
  return String(raw)
}

const text: Form = { write: same, read: toText }

/** Whatever another program put there, unchanged. */
export const value: Form = { write: same, read: same }
export const number: Form = { write: same, read: Number }
export const texts: Form = { write: same, read: (raw) => (Array.isArray(raw) ? raw.map(toText) : []) }
/** A number as decimal text. */
export const digits: Form = { write: String, read: (raw) => Number.parseInt(toText(raw), 10) }
/** A flag as 1 or 0. */
export const bit: Form = { write: (flag) => (flag ? 1 : 0), read: (raw) => raw === 1 }
/** The same, but any number above 0 counts as set. */
export const looseBit: Form = { write: bit.write, read: (raw) => Number(raw) > 0 }
export const truth: Form = { write: same, read: Boolean }
/** A 64-bit id, in JSON a bare number. */
export const long: Form = { write: String, read: toText }
export const base64: Form = { write: (plain) => utf8_to_b64(String(plain)), read: (raw) => b64_to_utf8(toText(raw)) }
/** The single character "1" or "0" in Base64. */
export const base64Bit: Form = {
  write: (flag) => utf8_to_b64(flag ? '1' : '0'),
  read: (raw) => b64_to_utf8(toText(raw)) === '1',
}

type Entry<Field> = Field | [field: Field, form: Form]
/** JSON key -> field, in the order in which the keys are written. */
export type Entries<Field = PropertyKey> = { [key: string]: Entry<Field> }

/** Where a content's fields stand in its payload: alone, or several in a JSON record. */
export interface Wire<Field = PropertyKey> {
  searchableContent?: Entry<Field>
  pushContent?: Entry<Field>
  content?: Entry<Field> | Entries<Field>
  /** A record is written as Base64 and must be there when a content is read, unless it is `optional`. */
  binaryContent?: Entry<Field> | Entries<Field>
  extra?: Entries<Field>
  optional?: boolean
}

export type WireOf<Content> = Wire<keyof Content>

const parts = (entry: Entry<PropertyKey>): [PropertyKey, Form] => (Array.isArray(entry) ? entry : [entry, text])
const isEntry = (slot: Entry<PropertyKey> | Entries): slot is Entry<PropertyKey> =>
  typeof slot !== 'object' || Array.isArray(slot)

function write(content: object, entry: Entry<PropertyKey>): unknown {
  const [field, form] = parts(entry)
  const current: unknown = Reflect.get(content, field)
  return current === undefined ? undefined : form.write(current)
}

function read(content: object, entry: Entry<PropertyKey>, raw: unknown): void {
  const [field, form] = parts(entry)
  if (raw !== undefined && raw !== null) Reflect.set(content, field, form.read(raw))
}

function writeRecord(content: object, entries: Entries): string {
  const record = Object.fromEntries(Object.entries(entries).map(([key, entry]) => [key, write(content, entry)]))
  const longs = Object.keys(entries).filter((key) => parts(entries[key]!)[1] === long)
  return longs.reduce(longUtil._patchToJavaLong, JSON.stringify(record))
}

export function readRecord(content: object, entries: Entries, record: object): void {
  for (const [key, entry] of Object.entries(entries)) read(content, entry, Reflect.get(record, key))
}

export function parseObject(json: string): Record<string, unknown> {
  const record = parseJson(json)
  if (typeof record !== 'object' || record === null) throw new TypeError('a JSON object was expected')
  return { ...record }
}

/** Some clients leave stray bytes behind the record. */
export function decodeObjectText(binaryContent = ''): string {
  const json = b64_to_utf8(binaryContent)
  return json.slice(0, json.lastIndexOf('}') + 1)
}

const slots = ['searchableContent', 'pushContent', 'content', 'binaryContent', 'extra'] as const

export function pack(content: object, wire: Wire): MessagePayload {
  const payload: MessagePayload = {}
  for (const name of slots) {
    const slot = wire[name]
    if (slot === undefined) continue
    if (isEntry(slot)) Reflect.set(payload, name, write(content, slot))
    else payload[name] = name === 'binaryContent' ? utf8_to_b64(writeRecord(content, slot)) : writeRecord(content, slot)
  }
  return payload
}

export function unpack(content: object, wire: Wire, payload: MessagePayload): void {
  for (const name of slots) {
    const slot = wire[name]
    const raw = payload[name]
    if (slot === undefined) continue
    if (isEntry(slot)) read(content, slot, raw)
    else if (name !== 'binaryContent') readRecord(content, slot, parseObject(raw || '{}'))
    else if (raw || !wire.optional) readRecord(content, slot, parseObject(decodeObjectText(raw)))
  }
}
