/*
 * Saves and restores unsent text with its mentions and quote. Writing packs the three into the one
 * draft value that the client keeps for a conversation; reading unpacks it and looks up the quoted
 * message among those held.
 */
import wfc from '@/wfc/client/wfcManager'
import { RecallMessageNotification, type Mention, type QuoteInfo } from '@/wfc/messages'
import type { Conversation, Message } from '@/wfc/model'
import { readDraft, writeDraft } from '@/wfc/util/draft'
import { getMessageByUid } from './messages'
import type { ShownConversationInfo } from './records'

interface RestoredDraft {
  text: string
  mentions: Mention[]
  /** only when the open chat holds it, and nobody has recalled it */
  quotedMessage: Message | null
  /**
   * True whenever the draft names a quote, even if quotedMessage is null.
   */
  quotes: boolean
}

function getConversationDraftEx({ draft }: Pick<ShownConversationInfo, 'draft'>): RestoredDraft {
  const { text, mentions, quoteInfo } = readDraft(draft)
  const held = quoteInfo && getMessageByUid(quoteInfo.messageUid)
  const isRecalled = held?.messageContent instanceof RecallMessageNotification
  // Without a quote, or with a message that is not held, the left side is falsy and null results.
  return { text, mentions, quotedMessage: (!isRecalled && held) || null, quotes: quoteInfo !== null }
}

/** What was typed into a conversation and not sent. */
export const conversationDraft = {
  setConversationDraft(
    conversation: Conversation,
    text: string,
    quoteInfo: QuoteInfo | null,
    mentions: Mention[],
  ): void {
    wfc.setConversationDraft(conversation, writeDraft({ text, mentions, quoteInfo }))
  },
  getConversationDraftEx,
  getConversationDraft: (conversation: Conversation): RestoredDraft =>
    getConversationDraftEx(wfc.getConversationInfo(conversation)),
}
