/*
 * Builds the payloads that chat messages carry, one function for each kind of content. The
 * functions only compute a value from their arguments and send nothing. A numeric type tells the
 * kinds apart, searchable words stay in plain text, and structured details travel as JSON, either
 * directly in the content or as base64 in the binary part. Message ids need special care there,
 * because they must appear as bare numbers without passing through a JavaScript number.
 */
import type { Payload, WireMessage } from '../../../src/wfc/proto/protocol'

/**
 * Encodes the UTF-8 bytes, so Chinese text survives the trip.
 */
const base64 = (text: string): string => Buffer.from(text).toString('base64')
const inBase64 = (record: object): string => base64(JSON.stringify(record))
/**
 * Spreading copies the reference, so the payloads share this one empty array; it must not be
 * changed in place.
 */
const none = { mentionedType: 0, mentionedTargets: [] }

/** Payloads of the chat's contents, as the clients write them. */
export const text = (searchableContent: string, mentioned: string[] = []): Payload => ({
  type: 1,
  searchableContent,
  mentionedType: mentioned.length ? 1 : 0,
  mentionedTargets: mentioned,
})

/**
 * The uid is a string of digits that may exceed what a number holds exactly: 9007199254740993
 * would turn into 9007199254740992. So 0 is serialised first and then replaced by the digits. "u"
 * stands first in the object, which makes it the match that is replaced.
 */
export const quote = (words: string, uid: string, from: string, name: string, digest: string): Payload => ({
  ...text(words),
  binaryContent: base64(
    `{"quote":${JSON.stringify({ u: 0, i: from, n: name, d: digest }).replace('"u":0', `"u":${uid}`)}}`,
  ),
})

/**
 * The thumbnail goes in as given, without the base64 step that links and quotes get here; the same
 * holds for videos and places.
 */
export const image = (url: string, thumbnail: string): Payload => ({
  type: 3,
  ...none,
  mediaType: 1,
  remoteMediaUrl: url,
  binaryContent: thumbnail,
})

export const voice = (url: string, duration: number): Payload => ({
  type: 2,
  ...none,
  mediaType: 2,
  remoteMediaUrl: url,
  content: JSON.stringify({ duration }),
})

export const video = (url: string, thumbnail: string, duration: number): Payload => ({
  type: 6,
  ...none,
  mediaType: 3,
  remoteMediaUrl: url,
  binaryContent: thumbnail,
  content: JSON.stringify({ d: duration, duration }),
})

/**
 * The size travels as decimal text, 2048 as "2048", and the name doubles as the searchable words.
 */
export const file = (url: string, name: string, size: number): Payload => ({
  type: 5,
  ...none,
  mediaType: 4,
  remoteMediaUrl: url,
  searchableContent: name,
  content: String(size),
})

export const place = (title: string, thumbnail: string, lat: number, long: number): Payload => ({
  type: 4,
  ...none,
  searchableContent: title,
  content: JSON.stringify({ lat, long }),
  binaryContent: thumbnail,
})

export const link = (title: string, digest: string, url: string): Payload => ({
  type: 8,
  ...none,
  searchableContent: title,
  binaryContent: inBase64({ d: digest, u: url, t: '' }),
})

export const userCard = (id: string, name: string, from: string): Payload => ({
  type: 10,
  ...none,
  content: id,
  binaryContent: inBase64({ t: 0, n: id, d: name, p: '', f: from }),
})

/**
 * The top article takes id "a0", so the others are shifted by one and start at "a1".
 */
export const articles = (top: string, others: string[]): Payload => {
  const article = (title: string, i: number): object => ({ id: `a${i}`, cover: '', title, url: '', rr: false })
  return {
    type: 13,
    ...none,
    binaryContent: inBase64({ top: article(top, 0), subArticles: others.map((title, i) => article(title, i + 1)) }),
  }
}

/**
 * Packs whole messages into one. The fields of the conversation are spread flat into an entry, and
 * payload fields that are undefined vanish in the JSON.
 */
export const composite = (title: string, messages: WireMessage[]): Payload => {
  const entries = messages.map(({ uid, conversation, from, time, payload }) => ({
    uid,
    ...conversation,
    from,
    direction: 0,
    status: 1,
    serverTime: String(time),
    ctype: payload.type,
    csc: payload.searchableContent,
    cc: payload.content,
    cmt: payload.mentionedType,
    cmts: payload.mentionedTargets,
    cbc: payload.binaryContent,
  }))
  // Takes the quotes off again, "uid":"123" becoming "uid":123, so that long ids keep their
  // digits. Message text cannot match, since its own quotes are escaped with backslashes.
  const json = JSON.stringify({ ms: entries }).replace(/"(uid|serverTime)":"(\d+)"/g, '"$1":$2')
  // The searchable words of the messages are joined with a space after each, "a" and "b" giving "a
  // b "; a message without words adds just the space.
  return {
    type: 11,
    ...none,
    content: title,
    searchableContent: messages.map(({ payload }) => `${payload.searchableContent ?? ''} `).join(''),
    binaryContent: base64(json),
  }
}

/**
 * The end is in milliseconds and the length in seconds: an end of 1700000060000 after 60 seconds
 * gives a start of 1700000000000. The first target is repeated on its own.
 */
export const call = (id: string, targets: string[], seconds: number, end: number): Payload => ({
  type: 400,
  ...none,
  content: id,
  binaryContent: inBase64({ c: end - seconds * 1000, e: end, s: 0, a: 1, ts: targets, t: targets[0] }),
})

export interface Notice {
  /** decides the card's look and page: "系统通知", "通知公告", "风险预警", "审批事项" or "待办任务" */
  title: string
  desc?: string
  /** text of the action line */
  exName?: string
  /** page of an approval, below "/views" */
  exUrl?: string
  /** what the card reads; see the client's notification card */
  extra?: Record<string, unknown>
}

/**
 * Missing texts become empty strings, but a missing extra stays undefined and is not serialised.
 */
export const richNotification = ({ title, desc = '', exName = '', exUrl = '', extra }: Notice): Payload => ({
  type: 12,
  ...none,
  pushContent: title,
  content: desc,
  binaryContent: inBase64({ remark: '', exName, exPortrait: '', exUrl, appId: '', datas: [], data: '' }),
  extra: extra && JSON.stringify(extra),
})

const channels: Record<string, string> = {
  通知公告: 'NoticeChannel',
  待办任务: 'TaskChannel',
  审批事项: 'actChannel',
  系统通知: 'systemNoticeChannel',
  风险预警: 'riskWarnChannel',
}
/**
 * A title outside the table falls back to the channel of system notices.
 */
export const channelOf = (title: string): string => channels[title] ?? 'systemNoticeChannel'
