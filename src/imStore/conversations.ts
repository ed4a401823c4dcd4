/*
 * Opens and closes chats and passes changes to conversations on to the client. Opening finds or
 * creates the list row, resets what belonged to the previous chat, and then loads messages,
 * presence and receipts for the new one. The open chat is held in the shared conversation state,
 * from which the later steps read it, so it has to be set first.
 */
import wfc from '@/wfc/client/wfcManager'
import { ConversationType, type Conversation } from '@/wfc/model'
import { _loadDefaultConversationList, getConversationInfo } from './conversationList'
import { _loadCurrentConversationMessages } from './messages'
import type { ShownConversationInfo } from './records'
import { _patchCurrentConversationOnlineStatus, takeOnlineStates } from './presence'
import { sharedConversationState as state, sharedPickState as pick } from './state'

/** Makes a conversation the open one; `go2ConversationPage` then shows it. */
export function setCurrentConversation(conversation: Conversation | null | undefined): void {
  if (!conversation || state.currentConversationInfo?.conversation.equal(conversation)) return
  let row = state.conversationInfoList.find((info) => info.conversation.equal(conversation))
  // A conversation without a row is given the present time, shifted by the server's difference,
  // before its row is read and the list reloaded, so that both can take it up.
  if (!row) {
    wfc.setConversationTimestamp(conversation, Date.now() + wfc.getServerDeltaTime())
    row = getConversationInfo(conversation)
    _loadDefaultConversationList()
  }
  setCurrentConversationInfo(row)
}

/** Opens the chat of a row, or closes the open one. */
export function setCurrentConversationInfo(info: ShownConversationInfo | null): void {
  const open = state.currentConversationInfo?.conversation
  // Choosing the chat that is already open, or closing when none is, changes nothing, so its
  // messages and scroll state survive.
  if (info ? open?.equal(info.conversation) : !open) return
  if (open && !info) wfc.unwatchOnlineState(open.type, [open.target])
  // Must run before the handler is set to null below; otherwise the old chat's timer would still
  // fire and wipe the typing user of the next.
  clearTimeout(state.inputClearHandler ?? undefined)
  Object.assign(state, {
    currentConversationInfo: info,
    currentConversationMessageList: [],
    currentConversationOldestMessageId: 0,
    currentConversationOldestMessageUid: '0',
    currentConversationDeliveries: null,
    currentConversationRead: null,
    soughtMessageId: 0,
    shouldAutoScrollToBottom: info !== null,
    previewMediaItems: [],
    enableMessageMultiSelection: false,
    inputClearHandler: null,
    inputtingUser: null,
    onlineStatusDesc: '',
  } satisfies Partial<typeof state>)
  if (!info) return
  state.quotedMessage = null
  state.currentVoiceMessage = null
  pick.messages = []
  // These three work on the open chat in the state, so they follow the assignment above.
  watchPresence()
  _loadCurrentConversationMessages()
  loadReceipts()
}

export function watchPresence(): void {
  const open = state.currentConversationInfo?.conversation
  if (!open) return
  const { type, target } = open
  // Groups and people who are not friends need a watch of their own; for the others the state
  // already known is used.
  if (type === ConversationType.Group || (type === ConversationType.Single && !wfc.isMyFriend(target)))
    wfc.watchOnlineState(type, [target], 1000, takeOnlineStates, () => console.warn('watchOnlineState error'))
  else _patchCurrentConversationOnlineStatus()
}

/** Up to when the others have received and read the open chat. */
export function loadReceipts(): void {
  // Also runs on receipt events and after login, when no chat may be open.
  const open = state.currentConversationInfo?.conversation
  if (!open) return
  state.currentConversationDeliveries = wfc.getConversationDelivery(open)
  state.currentConversationRead = wfc.getConversationRead(open)
}

/** Out of the list until its next message. */
export function removeConversation(conversation: Conversation): void {
  wfc.removeConversation(conversation)
  // Reloads at once, which also drops a refresh still waiting.
  _loadDefaultConversationList()
}

export function setConversationTop(conversation: Conversation, top: 0 | 1): void {
  wfc.setConversationTop(conversation, top)
  _loadDefaultConversationList()
}

export function setConversationSilent(conversation: Conversation, silent: boolean): void {
  wfc.setConversationSilent(conversation, silent)
  _loadDefaultConversationList()
}

export const clearConversationUnreadStatus = (conversation: Conversation): void =>
  wfc.clearConversationUnreadStatus(conversation)
