import type { MessagePayload } from '../model/messagePayload'
import { MediaMessageContent, type PickedFile } from './messageContent'
import { MessageContentMediaType, MessageContentType } from './types'
import { number, parseObject, type WireOf } from './wire'

type Source = string | PickedFile

export class ImageMessageContent extends MediaMessageContent {
  constructor(
    source?: Source,
    remotePath?: string,
    /** A small picture in Base64. */
    public thumbnail?: string,
  ) {
    super(MessageContentType.Image, MessageContentMediaType.Image, source, remotePath)
  }

  protected override wire(): WireOf<ImageMessageContent> {
    return { binaryContent: 'thumbnail' }
  }

  override digest(): string {
    return '[图片]'
  }
}

export class VoiceMessageContent extends MediaMessageContent {
  constructor(
    source?: Source,
    remotePath?: string,
    /** In whole seconds. */
    public duration = 0,
  ) {
    super(MessageContentType.Voice, MessageContentMediaType.Voice, source, remotePath)
  }

  protected override wire(): WireOf<VoiceMessageContent> {
    return { content: { duration: ['duration', number] } }
  }

  override digest(): string {
    return '[语音]'
  }
}

export class VideoMessageContent extends MediaMessageContent {
  constructor(
    source?: Source,
    remotePath?: string,
    public thumbnail?: string,
    /** In seconds. */
    public duration = 0,
  ) {
    super(MessageContentType.Video, MessageContentMediaType.Video, source, remotePath)
  }

  protected override wire(): WireOf<VideoMessageContent> {
    return { binaryContent: 'thumbnail' }
  }

  override digest(): string {
    return '[视频]'
  }

  override encode(): MessagePayload {
    const { duration } = this
    return { ...super.encode(), content: JSON.stringify({ d: duration, duration }) }
  }

  override decode(payload: MessagePayload): void {
    super.decode(payload)
    if (!payload.content) return
    const { d, duration } = parseObject(payload.content)
    this.duration = Number(d ?? duration ?? 0)
  }
}

export class FileMessageContent extends MediaMessageContent {
  name = ''
  /** In bytes. */
  size = 0

  constructor(source?: Source, remotePath?: string, name?: string, size = 0) {
    super(MessageContentType.File, MessageContentMediaType.File, source, remotePath)
    if (typeof source === 'object') {
      this.name = source.name
      this.size = source.size ?? 0
    } else if (this.remotePath || this.localPath) {
      const path = this.remotePath || this.localPath
      this.name = name || path.slice(path.lastIndexOf('/') + 1)
      this.size = size
    }
  }

  override digest(): string {
    return `[文件]${this.name}`
  }

  override encode(): MessagePayload {
    return { ...super.encode(), searchableContent: this.name, content: String(this.size) }
  }

  override decode(payload: MessagePayload): void {
    super.decode(payload)
    if (!payload.searchableContent) return
    this.name = payload.searchableContent
    this.size = Number(payload.content) || 0
  }
}

export class StickerMessageContent extends MediaMessageContent {
  constructor(
    source?: Source,
    remotePath?: string,
    public width = 200,
    public height = 200,
  ) {
    super(MessageContentType.Sticker, MessageContentMediaType.Sticker, source, remotePath)
  }

  protected override wire(): WireOf<StickerMessageContent> {
    return { binaryContent: { x: ['width', number], y: ['height', number] } }
  }

  override digest(): string {
    return '[表情]'
  }

  override encode(): MessagePayload {
    return { ...super.encode(), mediaType: MessageContentMediaType.File }
  }
}
