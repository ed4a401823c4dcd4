import { Config } from '@/config'
import { Conversation, ConversationType } from '../model/conversation'
import { Message } from '../model/message'
import { names } from '../names'
import type { Long } from '../util/long'
import { CompositeMessageContent } from './compositeContent'
import { FileMessageContent, ImageMessageContent, VideoMessageContent, VoiceMessageContent } from './mediaContents'
import { MediaMessageContent, UnknownMessageContent, type MessageContent } from './messageContent'
import { TextMessageContent } from './textContents'
import { MessageContentType } from './types'
import { parseObject } from './wire'

/** A message as the favourites service keeps it. */
export class FavItem {
  messageUid?: Long
  favType = MessageContentType.Unknown
  conversation = new Conversation()
  /** Names the place where the message came from. */
  origin?: string
  sender = ''
  title?: string
  url?: string
  /** JSON text, or a composite's Base64. */
  data?: string

  static fromMessage({ messageUid, conversation, from, messageContent }: Message): FavItem {
    return Object.assign(new FavItem(), {
      messageUid,
      conversation,
      sender: from,
      favType: messageContent.type,
      origin: originOf(conversation, from),
      ...summary(messageContent),
    })
  }

  toMessage(): Message {
    const message = new Message(this.conversation, this.toContent())
    if (this.messageUid) message.messageUid = this.messageUid
    message.from = this.sender
    return message
  }

  private toContent(): MessageContent | undefined {
    const { favType, title, url, data } = this
    try {
      if (favType === MessageContentType.Composite_Message) {
        const composite = new CompositeMessageContent()
        composite.title = title ?? ''
        if (data) composite.decode({ type: favType, content: title, binaryContent: data })
        return composite
      }
      const { thumb, size, duration } = parseObject(data || '{}')
      const thumbnail = thumb === undefined ? undefined : String(thumb)
      switch (favType) {
        case MessageContentType.Text:
          return new TextMessageContent(title)
        case MessageContentType.Image:
          return new ImageMessageContent('', url, thumbnail)
        case MessageContentType.Video:
          return new VideoMessageContent('', url, thumbnail, Number(duration ?? 0))
        case MessageContentType.File:
          return new FileMessageContent('', url, title, Number(size ?? 0))
        case MessageContentType.Voice:
          return new VoiceMessageContent('', url, Number(duration ?? 0))
        default:
          return undefined
      }
    } catch {
      console.error('toMessage Error', favType)
      return new UnknownMessageContent()
    }
  }
}

function originOf({ type, target }: Conversation, from: string): string | undefined {
  if (type === ConversationType.Group) return names().getGroupInfo(target, false).name
  if (type === ConversationType.Single) return names().getUserDisplayName(from)
  if (type === ConversationType.Channel) return names().getChannelInfo(target, false).name
  return undefined
}

function summary(content: MessageContent): Pick<FavItem, 'title' | 'url' | 'data'> {
  if (content instanceof TextMessageContent) return { title: content.content }
  if (content instanceof CompositeMessageContent) return { title: content.title, data: content.encode().binaryContent }
  if (!(content instanceof MediaMessageContent)) return {}

  const url = Config.urlRedirect(content.remotePath)
  if (content instanceof ImageMessageContent) {
    return { url, data: content.thumbnail ? JSON.stringify({ thumb: content.thumbnail }) : undefined }
  }
  if (content instanceof VideoMessageContent) {
    return { url, data: JSON.stringify({ duration: content.duration, thumb: content.thumbnail || undefined }) }
  }
  if (content instanceof FileMessageContent)
    return { url, title: content.name, data: JSON.stringify({ size: content.size }) }
  if (content instanceof VoiceMessageContent) return { url, data: JSON.stringify({ duration: content.duration }) }
  return {}
}
