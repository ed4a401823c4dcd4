/*
 * Checks that drafts survive being written and read, that strings which are not draft objects come
 * back as plain text, and that parseJson keeps the digits of long integers. Ids are texts in
 * memory but bare numbers in the stored JSON, so both directions matter.
 */
import { describe, expect, it } from 'vitest'
import { Mention } from '../messages/mention'
import { QuoteInfo } from '../messages/textContents'
import { readDraft, writeDraft } from './draft'
import { parseJson } from './long'

/**
 * Nineteen digits, above 2^53: a pass through a JavaScript number would change them.
 */
const UID = '9007199254740993123'
const none = { mentions: [], quoteInfo: null }

describe('drafts', () => {
  const quoteInfo = Object.assign(new QuoteInfo(), {
    messageUid: UID,
    userId: 'u1',
    userDisplayName: '甲',
    messageDigest: '早',
  })

  it('are stored with mentions and quote, and come back with every digit', () => {
    // The typed text contains a messageUid of its own. Its quotes are escaped in the JSON, so
    // taking quotes off ids must not touch it.
    const draft = { text: '@甲 "messageUid":"12"', mentions: [new Mention(0, 2, 'u1', false, '甲')], quoteInfo }
    const stored = writeDraft(draft)
    expect(stored).toBe(
      '{"content":"@甲 \\"messageUid\\":\\"12\\"",' +
        '"mentions":[{"start":0,"end":2,"isMentionAll":false,"uid":"u1","key":"甲"}],' +
        `"quoteInfo":{"messageUid":${UID},"userId":"u1","userDisplayName":"甲","messageDigest":"早"}}`,
    )
    expect(readDraft(stored)).toEqual(draft)
  })

  it('without text and quote are no drafts', () => {
    // A mention alone is not worth keeping, since writeDraft looks at text and quote only.
    expect(writeDraft({ text: '', mentions: [new Mention(0, 2, 'g1', true)], quoteInfo: null })).toBe('')
    expect(readDraft(writeDraft({ text: '', mentions: [], quoteInfo })).quoteInfo).toEqual(quoteInfo)
  })

  // "{" fails to parse, and {"a":1} parses but has neither content nor quoteInfo; both come back
  // whole.
  it.each(['', '早', '{', '{"a":1}', '{今天} 见'])('of other clients are plain texts: %s', (stored) => {
    expect(readDraft(stored)).toEqual({ text: stored, ...none })
  })
})

it.each<[string, unknown]>([
  [`{"id":${UID}}`, { id: UID }],
  ['{"t":1735190400123,"x":-1.5e3}', { t: 1735190400123, x: -1500 }],
  [`{"a":"编号:${UID}","b":"\\":${UID}"}`, { a: `编号:${UID}`, b: `":${UID}` }],
  [`[${UID},0.5]`, [UID, 0.5]],
])('long numbers are quoted only outside texts: %s', (json, value) => {
  expect(parseJson(json)).toEqual(value)
})
