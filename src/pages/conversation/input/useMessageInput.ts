import { ref, shallowRef, watch } from 'vue'
import {
  conversationDraft,
  quoteMessage,
  sharedConversationState as state,
  type ShownConversationInfo,
} from '@/imStore'
import wfc from '@/wfc/client/wfcManager'
import { QuoteInfo, TextMessageContent } from '@/wfc/messages'
import type { Message } from '@/wfc/model'
import {
  calledUsers,
  draftMentions,
  draftText,
  mentionCandidates,
  namedIn,
  pickedOfDraft,
  type PickedMention,
} from './mentions'

const DRAFT_AFTER = 500

/** The text being written in the open chat, with its mentions and its quote. Each chat keeps its own as a draft. */
export function useMessageInput(info: () => ShownConversationInfo) {
  const text = ref('')
  let picked: PickedMention[] = []
  /** The store forgets its quote as soon as another chat is opened, and then it has to go into the draft. */
  const quoted = shallowRef<Message | null>(null)
  function quote(message: Message | null) {
    quoted.value = message
    quoteMessage(message)
  }
  let { conversation } = info()
  /** What the draft holds of it. Whoever has changed nothing here may be writing on another device. */
  let kept: [text: string, quoted: Message | null] = ['', null]
  const keep = () => void (kept = [text.value, quoted.value])

  function restoreDraft() {
    const draft = conversationDraft.getConversationDraft(conversation)
    text.value = draft.text
    picked = pickedOfDraft(draft.mentions)
    quote(draft.quotedMessage)
    keep()
  }

  let storing: ReturnType<typeof setTimeout> | undefined
  function storeDraftx() {
    clearTimeout(storing)
    storing = undefined
    if (text.value === kept[0] && quoted.value === kept[1]) return
    keep()
    const words = draftText(text.value, picked)
    conversationDraft.setConversationDraft(
      conversation,
      words,
      quoted.value && QuoteInfo.initWithMessage(quoted.value),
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
      if (state.currentConversationInfo?.conversation.equal(conversation)) quoted.value = now
    },
    { flush: 'sync' },
  )
  restoreDraft()
  // A phone may end the app without a word, and in the middle of one
  watch(text, () => (storing ??= setTimeout(storeDraftx, DRAFT_AFTER)))

  function mention({ key, uid }: PickedMention) {
    picked.push({ key, uid })
  }
  /** Words that were written before call the same people again. */
  const mentionNamed = (words: string) => namedIn(words, mentionCandidates(conversation)).forEach(mention)

  function send() {
    if (!text.value.trim()) return
    const { mentionedType, mentionedTargets } = calledUsers(text.value, picked, conversation.target)
    const content = new TextMessageContent(text.value.trim(), mentionedType, mentionedTargets)
    if (quoted.value) content.setQuoteInfo(QuoteInfo.initWithMessage(quoted.value))
    text.value = ''
    picked = []
    quote(null)
    keep()
    wfc.sendConversationMessage(conversation, content)
    conversationDraft.setConversationDraft(conversation, '', null, [])
  }

  return { text, quoted, quote, mention, mentionNamed, send, storeDraftx }
}
