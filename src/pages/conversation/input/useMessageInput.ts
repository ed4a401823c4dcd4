import { ref, watch } from 'vue'
import {
  conversationDraft,
  quoteMessage,
  sharedConversationState as state,
  type ShownConversationInfo,
} from '@/imStore'
import wfc from '@/wfc/client/wfcManager'
import { QuoteInfo, TextMessageContent } from '@/wfc/messages'
import type { Message } from '@/wfc/model'
import { calledUsers, draftMentions, draftText, pickedOfDraft, type PickedMention } from './mentions'

const DRAFT_AFTER = 500

/** The text being written in the open chat, with its mentions and its quote. Each chat keeps its own as a draft. */
export function useMessageInput(info: () => ShownConversationInfo) {
  const text = ref('')
  let picked: PickedMention[] = []
  /** The store forgets its quote as soon as another chat is opened, and then it has to go into the draft. */
  let quoted: Message | null = null
  let { conversation } = info()

  function restoreDraft() {
    const draft = conversationDraft.getConversationDraft(conversation)
    text.value = draft.text
    picked = pickedOfDraft(draft.mentions)
    quoteMessage(draft.quotedMessage)
  }

  let storing: ReturnType<typeof setTimeout> | undefined
  function storeDraftx() {
    clearTimeout(storing)
    const words = draftText(text.value, picked)
    const quote = quoted && QuoteInfo.initWithMessage(quoted)
    conversationDraft.setConversationDraft(
      conversation,
      words,
      quote,
      draftMentions(words, picked, conversation.target),
    )
  }

  watch(
    () => info().conversation,
    (now) => {
      if (now.equal(conversation)) return
      storeDraftx()
      conversation = now
      restoreDraft()
    },
  )
  watch(
    () => state.quotedMessage,
    (now) => {
      if (state.currentConversationInfo?.conversation.equal(conversation)) quoted = now
    },
    { flush: 'sync' },
  )
  restoreDraft()
  // A phone may end the app without a word
  watch(text, () => {
    clearTimeout(storing)
    storing = setTimeout(storeDraftx, DRAFT_AFTER)
  })

  function mention({ key, uid }: PickedMention) {
    picked.push({ key, uid })
  }

  function send() {
    if (!text.value.trim()) return
    const { mentionedType, mentionedTargets } = calledUsers(text.value, picked, conversation.target)
    const content = new TextMessageContent(text.value.trim(), mentionedType, mentionedTargets)
    if (quoted) content.setQuoteInfo(QuoteInfo.initWithMessage(quoted))
    text.value = ''
    picked = []
    quoteMessage(null)
    wfc.sendConversationMessage(conversation, content)
    conversationDraft.setConversationDraft(conversation, '', null, [])
  }

  return { text, mention, send, storeDraftx }
}
