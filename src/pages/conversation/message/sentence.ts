import { DeleteMessageNotification, NotificationMessageContent, RichNotificationMessageContent } from '@/wfc/messages'
import type { Message } from '@/wfc/model'

/** A sentence about what happened, said by nobody; nothing for what people say. */
export function sentenceOf(message: Message): string | undefined {
  const { messageContent: content } = message
  const told = content instanceof NotificationMessageContent && !(content instanceof RichNotificationMessageContent)
  return told || content instanceof DeleteMessageNotification ? content.formatNotification(message) : undefined
}
