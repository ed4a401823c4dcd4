/*
 * Carries a text and, optionally, a reference to the message it answers. The text goes through
 * `wire` into `searchableContent`, while `encode` and `decode` add the quote as a JSON record in
 * `binaryContent`. A quote is built from a message by `initWithMessage` and attached with
 * `setQuoteInfo`.
 */
import type { Message } from '../model/message'
import type { MessagePayload } from '../model/messagePayload'
import { names } from '../names'
import { utf8_to_b64 } from '../util/base64'
import { longUtil, type Long } from '../util/long'
import { MessageContent } from './messageContent'
import { MessageContentType } from './types'
import { decodeObjectText, long, parseObject, readRecord, type Entries, type WireOf } from './wire'

/**
 * Counted in code points, not UTF-16 units: 60 simple emoji are cut to 48, which take 96 units.
 */
const DIGEST_LENGTH = 48

const shortForm: Entries<keyof QuoteInfo> = {
  u: ['messageUid', long],
  i: 'userId',
  n: 'userDisplayName',
  d: 'messageDigest',
}
const longForm: Entries<keyof QuoteInfo> = {
  messageUid: ['messageUid', long],
  userId: 'userId',
  userDisplayName: 'userDisplayName',
  messageDigest: 'messageDigest',
}

/** A reference to an earlier message. */
export class QuoteInfo {
  messageUid: Long = '0'
  userId = ''
  userDisplayName = ''
  messageDigest = ''

  /**
   * Copies the sender's name and the digest as they are now, so the quote does not follow later
   * changes. Without a message it stays empty, with the id '0'.
   */
  static initWithMessage(message?: Message): QuoteInfo {
    const quote = new QuoteInfo()
    if (!message) return quote
    quote.messageUid = message.messageUid
    quote.userId = message.from
    quote.userDisplayName = names().getUserInfo(message.from, false).displayName
    // By whole characters: half an emoji cannot be sent.
    quote.messageDigest = Array.from(message.messageContent.digest(message)).slice(0, DIGEST_LENGTH).join('')
    return quote
  }

  encode(): { u: Long; i: string; n: string; d: string } {
    return { u: this.messageUid, i: this.userId, n: this.userDisplayName, d: this.messageDigest }
  }

  /** Reads the short form of messages and the long one of drafts. */
  decode(record: object): void {
    // The presence of the key `messageUid` alone picks the form. Keys that are absent or null
    // leave the field's default.
    readRecord(this, 'messageUid' in record ? longForm : shortForm, record)
  }
}

export class TextMessageContent extends MessageContent {
  quoteInfo?: QuoteInfo

  constructor(
    public content = '',
    mentionedType = 0,
    mentionedTargets: string[] = [],
  ) {
    super(MessageContentType.Text, mentionedType, mentionedTargets)
  }

  protected override wire(): WireOf<TextMessageContent> {
    return { searchableContent: 'content' }
  }

  setQuoteInfo(quoteInfo: QuoteInfo | undefined): void {
    this.quoteInfo = quoteInfo
  }

  override digest(): string {
    return this.content
  }

  override encode(): MessagePayload {
    const payload = super.encode()
    if (!this.quoteInfo) return payload
    // The id is held as text, but the wire wants a bare number: "u":"123" becomes "u":123.
    // Converting it with `Number` instead would round ids above 2^53.
    const json = longUtil._patchToJavaLong(JSON.stringify({ quote: this.quoteInfo.encode() }), 'u')
    return { ...payload, binaryContent: utf8_to_b64(json) }
  }

  override decode(payload: MessagePayload): void {
    super.decode(payload)
    // A text without a quote has no record, so this is a normal end and not a failure.
    if (!payload.binaryContent) return
    const { quote } = parseObject(decodeObjectText(payload.binaryContent))
    if (typeof quote !== 'object' || !quote) return
    this.quoteInfo = new QuoteInfo()
    this.quoteInfo.decode(quote)
  }
}

export class PTextMessageContent extends TextMessageContent {
  /**
   * The inherited constructor sets `Text`; this initializer runs after it and replaces the type.
   */
  override type: MessageContentType | undefined = MessageContentType.P_Text
}
