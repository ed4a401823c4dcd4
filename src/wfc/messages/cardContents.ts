/*
 * Defines small contents that refer to something else, such as a place, a link or a contact, and
 * signals such as typing or marking as unread. They describe their payload mainly as a table in
 * wire(), from which the base class encodes and decodes. Where a table is not enough, encode or
 * decode is overridden and adjusts what the base class has produced.
 */
import { Config } from '@/config'
import type { MessagePayload } from '../model/messagePayload'
import type { Long } from '../util/long'
import { OPEN } from '../pluginAdapter'
import { MessageContent } from './messageContent'
import { MessageContentMediaType, MessageContentType } from './types'
import { digits, long, number, type WireOf } from './wire'

/**
 * Declares no constructor, so the arguments of the base class, the type first, are left to whoever
 * creates it.
 */
export class LocationMessageContent extends MessageContent {
  title = ''
  thumbnail?: string
  lat?: number
  long?: number

  protected override wire(): WireOf<LocationMessageContent> {
    return {
      searchableContent: 'title',
      content: { lat: ['lat', number], long: ['long', number] },
      binaryContent: 'thumbnail',
    }
  }

  override digest(): string {
    return '位置'
  }
}

export class LinkMessageContent extends MessageContent {
  title = ''
  contentDigest = ''
  url = ''
  thumbnail = ''

  constructor() {
    super(MessageContentType.Link)
  }

  protected override wire(): WireOf<LinkMessageContent> {
    return { searchableContent: 'title', binaryContent: { d: 'contentDigest', u: 'url', t: 'thumbnail' } }
  }

  /**
   * A description made of blanks counts as empty, so '  ' shows the url instead.
   */
  override digest(): string {
    return this.contentDigest.trim() || this.url
  }
}

/**
 * The position is the cardType, so the order must stay: 2 gives the chat room's text, while 7 lies
 * outside and falls back to [名片].
 */
const cardDigests = ['[个人名片]', '[群组名片]', '[聊天室名]', '[频道名片]']

export class UserCardMessageContent extends MessageContent {
  name = ''

  constructor(
    /** 0 user, 1 group, 2 chat room, 3 channel. */
    public cardType = 0,
    public target = '',
    public displayName = '',
    public portrait = '',
    public from = '',
  ) {
    super(MessageContentType.UserCard)
  }

  protected override wire(): WireOf<UserCardMessageContent> {
    return {
      content: 'target',
      binaryContent: { t: ['cardType', number], n: 'name', d: 'displayName', p: 'portrait', f: 'from' },
    }
  }

  override digest(): string {
    return (cardDigests[this.cardType] ?? '[名片]') + this.displayName
  }

  /**
   * The base class has to fill portrait before the address can be redirected. Encoding has no
   * reverse step, so a card sent on carries the redirected address.
   */
  override decode(payload: MessagePayload): void {
    super.decode(payload)
    this.portrait = Config.urlRedirect(this.portrait)
  }
}

/** The sender is busy with his answer. */
export class TypingMessageContent extends MessageContent {
  static readonly TYPING_TEXT = 0
  static readonly TYPING_VOICE = 1
  static readonly TYPING_CAMERA = 2
  static readonly TYPING_LOCATION = 3
  static readonly TYPING_FILE = 4

  constructor(public typingType = TypingMessageContent.TYPING_TEXT) {
    super(MessageContentType.Typing)
  }

  /**
   * The number is written as decimal text, so the default TYPING_TEXT travels as the content 0.
   */
  protected override wire(): WireOf<TypingMessageContent> {
    return { content: ['typingType', digits] }
  }
}

/** Tells the user's other devices that he marked a conversation as unread. */
export class MarkUnreadSyncMessageContent extends MessageContent {
  timestamp?: Long

  constructor(public messageUid?: Long) {
    super(MessageContentType.Mark_Unread_Sync)
  }

  protected override wire(): WireOf<MarkUnreadSyncMessageContent> {
    return { binaryContent: { u: ['messageUid', long], t: ['timestamp', long] } }
  }
}

export class ChannelMenuEventMessageContent extends MessageContent {
  constructor(public menu?: object) {
    super(OPEN.contentTypes.Channel_Menu_Event)
  }

  /**
   * Without a menu JSON.stringify returns undefined, and content stays unset.
   */
  override encode(): MessagePayload {
    return { ...super.encode(), content: JSON.stringify(this.menu) }
  }
}

export class PCLoginRequestMessageContent extends MessageContent {
  platform?: number
  sessionId?: string

  constructor() {
    super(MessageContentType.PC_Login_Request)
  }

  protected override wire(): WireOf<PCLoginRequestMessageContent> {
    return { binaryContent: { p: ['platform', number], t: 'sessionId' } }
  }

  override digest(): string {
    return '[PC请求登录]'
  }

  /**
   * The media type stands after the spread, so that it wins over what the base class sets.
   */
  override encode(): MessagePayload {
    return { ...super.encode(), mediaType: MessageContentMediaType.File }
  }
}
