import { onBeforeUnmount, ref, shallowRef, watch } from 'vue'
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

/** The text being written in a chat, with its mentions and its quote. What is not sent is kept as the chat's draft. */
export function useMessageInput({ conversation }: ShownConversationInfo) {
  const isOpen = () => !!state.currentConversationInfo?.conversation.equal(conversation)
  const draft = conversationDraft.getConversationDraft(conversation)
  const text = ref(draft.text)
  let picked: PickedMention[] = pickedOfDraft(draft.mentions)
  /** The store forgets its quote as soon as another chat is opened, and then it has to go into the draft. */
  const quoted = shallowRef<Message | null>(draft.quotedMessage)
  quoteMessage(quoted.value)
  watch(
    () => state.quotedMessage,
    (now) => isOpen() && (quoted.value = now),
    { flush: 'sync' },
  )

  /** What the draft holds of it. Whoever has changed nothing here may be writing on another device. */
  let kept = [text.value, quoted.value]
  const keep = () => void (kept = [text.value, quoted.value])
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
  // A phone may end the app without a word, and in the middle of one
  watch([text, quoted], () => (storing ??= setTimeout(storeDraftx, DRAFT_AFTER)))
  onBeforeUnmount(() => {
    // Nobody's when its user has signed out
    if (state.currentConversationInfo) storeDraftx()
    clearTimeout(storing)
  })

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
    quoteMessage(null)
    keep()
    wfc.sendConversationMessage(conversation, content)
    conversationDraft.setConversationDraft(conversation, '', null, [])
  }

  return { text, quoted, mention, mentionNamed, send, storeDraftx }
}
