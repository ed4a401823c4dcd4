import type { MessageContentMediaType } from '../messages/types'

/** The wire form of a message content. */
export interface MessagePayload {
  type?: number
  /** Stands for `type` in some records of the plugin. */
  messageContentType?: number
  searchableContent?: string
  pushContent?: string
  pushData?: string
  content?: string
  /** Base64, mostly of a JSON text. */
  binaryContent?: string
  localContent?: string
  mediaType?: MessageContentMediaType
  remoteMediaUrl?: string
  localMediaPath?: string
  /** 0 nobody, 1 the users in `mentionedTargets`, 2 everybody. */
  mentionedType?: number
  mentionedTargets?: string[]
  /** The same list as the plugin delivers it. */
  mentionedTarget?: string[]
  extra?: string
}
