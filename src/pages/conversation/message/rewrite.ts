/*
 * Gets back the text of a message that the user has recalled, and holds the key for the function
 * that puts it into the input.
 */
import type { InjectionKey } from 'vue'
import { MessageContentType, RecallMessageNotification } from '@/wfc/messages'
import wfc from '@/wfc/client/wfcManager'
import type { Message } from '@/wfc/model'

/** Puts words back into the input. */
export const rewriteKey: InjectionKey<(words: string) => void> = Symbol('rewrite')

/** The user's own words that he has recalled. */
export function recalledWords({ messageContent: content }: Message): string | undefined {
  if (!(content instanceof RecallMessageNotification)) return undefined
  const { operatorId, originalSender, originalContentType, originalSearchableContent } = content
  // Both have to be the user: a manager's recall of somebody else's words gives nothing back.
  const own = operatorId === wfc.getUserId() && originalSender === operatorId
  return own && originalContentType === MessageContentType.Text ? originalSearchableContent : undefined
}
