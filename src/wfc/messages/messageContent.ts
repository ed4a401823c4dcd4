import { Config } from '@/config'
import { fileAddress } from '@/platform/files'
import type { Message } from '../model/message'
import type { MessagePayload } from '../model/messagePayload'
import { MessageContentMediaType, MessageContentType } from './types'
import { pack, unpack, type Wire } from './wire'

export class MessageContent {
  type: MessageContentType | undefined
  /** 0 nobody, 1 the users in `mentionedTargets`, 2 everybody. */
  mentionedType: number
  mentionedTargets: string[]
  extra?: string
  pushContent?: string

  constructor(type?: MessageContentType, mentionedType = 0, mentionedTargets: string[] = []) {
    this.type = type
    this.mentionedType = mentionedType
    this.mentionedTargets = mentionedTargets
  }

  protected wire(): Wire {
    return {}
  }

  /** The line that stands for the content in lists, quotes and notifications. */
  digest(_message?: Message): string {
    return ''
  }

  encode(): MessagePayload {
    const { type, mentionedType, mentionedTargets, extra } = this
    return { type, mentionedType, mentionedTargets, extra, ...pack(this, this.wire()) }
  }

  decode(payload: MessagePayload): void {
    this.type = payload.type
    this.mentionedType = payload.mentionedType ?? 0
    this.mentionedTargets = payload.mentionedTarget ?? payload.mentionedTargets ?? []
    this.extra = payload.extra
    this.pushContent = payload.pushContent
    unpack(this, this.wire(), payload)
  }
}

export interface PickedFile {
  name: string
  path?: string
  size?: number
}

export class MediaMessageContent extends MessageContent {
  mediaType: MessageContentMediaType | undefined
  file?: PickedFile
  remotePath: string
  localPath = ''

  /** `source` is a path on this device, the address of something already on the web, or a picked file. */
  constructor(
    type: MessageContentType,
    mediaType = MessageContentMediaType.General,
    source?: string | PickedFile,
    remotePath = '',
  ) {
    super(type)
    this.mediaType = mediaType
    this.remotePath = remotePath
    if (!source) return
    if (typeof source !== 'string') {
      const { name, path } = source
      this.file = source
      this.remotePath = ''
      if (path) this.localPath = path.includes(name) ? path : path + name
    } else if (source.startsWith('http')) {
      this.remotePath = source
    } else {
      this.localPath = source
    }
  }

  /** Where a page loads the file: from this device until it is uploaded. */
  get address(): string {
    return this.remotePath || fileAddress(this.localPath)
  }

  override encode(): MessagePayload {
    const { localPath, remotePath, mediaType } = this
    return { ...super.encode(), localMediaPath: localPath, remoteMediaUrl: remotePath, mediaType }
  }

  override decode(payload: MessagePayload): void {
    super.decode(payload)
    this.localPath = payload.localMediaPath ?? ''
    this.remotePath = Config.urlRedirect(payload.remoteMediaUrl ?? '')
    this.mediaType = payload.mediaType
  }
}

/** A sentence between the messages, about something that somebody did. */
export abstract class NotificationMessageContent extends MessageContent {
  fromSelf = false

  abstract formatNotification(message?: Message): string

  override digest(message?: Message): string {
    return this.formatNotification(message)
  }
}

/** Keeps what cannot be read, so that it can be passed on as it came. */
export class UnknownMessageContent extends MessageContent {
  originalPayload: MessagePayload

  constructor(payload: MessagePayload = {}) {
    super(MessageContentType.Unknown)
    this.originalPayload = payload
  }

  override digest(): string {
    return '未知类型消息'
  }

  override encode(): MessagePayload {
    return this.originalPayload
  }

  override decode(payload: MessagePayload): void {
    this.originalPayload = payload
  }
}
