/*
 * Turns an unsent message into one string for storage, and back. writeDraft emits JSON, or an
 * empty string when there is nothing to keep; readDraft takes that JSON apart and treats whatever
 * it does not recognise as typed text.
 */
import type { Mention } from '../messages/mention'
import { QuoteInfo } from '../messages/textContents'
import { parseObject } from '../messages/wire'
import { longUtil } from './long'

/** What a user typed into a conversation and has not sent. */
export interface Draft {
  text: string
  mentions: Mention[]
  quoteInfo: QuoteInfo | null
}

export function writeDraft({ text, mentions, quoteInfo }: Draft): string {
  if (!text && !quoteInfo) return ''
  // Only the key messageUid loses its quotes: "messageUid":"12" becomes "messageUid":12.
  return longUtil._patchToJavaLong(JSON.stringify({ content: text, mentions, quoteInfo }), 'messageUid')
}

/** Other clients store the bare text, which may itself begin with "{". */
export function readDraft(stored: string): Draft {
  const record = stored.startsWith('{') ? parseDraft(stored) : undefined
  if (!record) return { text: stored, mentions: [], quoteInfo: null }
  const { content, mentions, quoteInfo } = record
  const draft: Draft = {
    text: typeof content === 'string' ? content : '',
    mentions: Array.isArray(mentions) ? mentions : [],
    quoteInfo: null,
  }
  if (typeof quoteInfo === 'object' && quoteInfo) {
    // Parsing gives a bare record; decode fills a real QuoteInfo from it.
    draft.quoteInfo = new QuoteInfo()
    draft.quoteInfo.decode(quoteInfo)
  }
  return draft
}

function parseDraft(stored: string): Record<string, unknown> | undefined {
  try {
    const record = parseObject(stored)
    // An object with neither key is something a user typed, so readDraft keeps it as text.
    return 'content' in record || 'quoteInfo' in record ? record : undefined
  } catch {
    // Text such as "{今天} 见" is not JSON and ends here, which is no error.
    return undefined
  }
}
