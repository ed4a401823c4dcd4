import { findLast } from '@/util/list'
import { UnknownMessageContent, type MessageContent } from './messageContent'
import { MessageContentType, PersistFlag } from './types'

type ContentClass = new () => MessageContent

interface Entry {
  name: string
  flag: PersistFlag
  type: MessageContentType
  contentClazz?: ContentClass
}

const MessageContents: Entry[] = []
const find = (type: number | undefined): Entry | undefined => MessageContents.find((entry) => entry.type === type)

/** Which class reads which type of content; filled by `registry.ts`. */
export const messageConfig = {
  MessageContents,

  registerMessageContent(name: string, flag: PersistFlag, type: MessageContentType, clazz?: ContentClass): void {
    MessageContents.push({ name, flag, type, contentClazz: clazz })
  },

  getMessageContentClazz(type: number | undefined): ContentClass {
    const entry = find(type)
    if (!entry) console.warn(`message type ${type} is unknown`)
    return entry?.contentClazz ?? UnknownMessageContent
  },

  getMessageContentFlag(type: number | undefined): PersistFlag {
    return findLast(MessageContents, (entry) => entry.type === type)?.flag ?? PersistFlag.No_Persist
  },

  getMessageContentPersitFlag(type: number | undefined): PersistFlag | -1 {
    return find(type)?.flag ?? -1
  },

  getMessageContentType(content: MessageContent): MessageContentType {
    const entry = MessageContents.find(({ contentClazz }) => contentClazz && content instanceof contentClazz)
    return entry?.type ?? MessageContentType.Unknown
  },
}
