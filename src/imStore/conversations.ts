import { computed } from 'vue'
import type { UserOnlineState } from '@/wfc/client/userOnlineState'
import wfc from '@/wfc/client/wfcManager'
import { ConversationInfo, ConversationType, type Conversation, type Message } from '@/wfc/model'
import { dateFormat } from './imHelper'
import { _loadCurrentConversationMessages } from './messages'
import { _patchConversationInfo } from './patches'
import type { ShownConversationInfo } from './records'
import { sharedConversationState as state, sharedMiscState as misc, sharedPickState as pick } from './state'

/** Names a conversation among all others. */
export const conversationKey = ({ target, type, line }: Conversation): string => `${target}-${type}-${line}`

/** Of all conversations that are not muted. */
export const unreadTotal = computed(() =>
  state.conversationInfoList.reduce((sum, { isSilent, _unread }) => sum + (isSilent ? 0 : _unread), 0),
)

/** Names, portraits or group records have changed: every row is made anew. */
let renamed = false
let waiting: ReturnType<typeof setTimeout> | undefined

const sameContent = (a: Message | null, b: Message | null): boolean =>
  a?.content.type === b?.content.type && a?.content.searchableContent === b?.content.searchableContent

const looksSame = (shown: ShownConversationInfo, info: ConversationInfo): boolean =>
  ConversationInfo.equals(shown, info) &&
  shown.isTop === info.isTop &&
  shown.isSilent === info.isSilent &&
  sameContent(shown.lastMessage, info.lastMessage) &&
  shown._timeStr === dateFormat(info.timestamp)

export function _loadConversationList(
  types = [ConversationType.Single, ConversationType.Group, ConversationType.Channel],
  lines = [0],
): void {
  clearTimeout(waiting)
  waiting = undefined
  const shown = new Map(state.conversationInfoList.map((row) => [conversationKey(row.conversation), row]))
  const rows = wfc.getConversationList(types, lines).map((info) => {
    const row = shown.get(conversationKey(info.conversation))
    return row && !renamed && looksSame(row, info) ? row : _patchConversationInfo(info)
  })
  renamed = false
  const open = state.currentConversationInfo?.conversation
  const row = open && rows.find(({ conversation }) => conversation.equal(open))
  if (row) {
    state.currentConversationInfo = row
    _patchCurrentConversationOnlineStatus()
  }
  state.conversationInfoList = rows
}

export const _loadDefaultConversationList = (): void => _loadConversationList()

/** Rebuilds the list once for a burst of events. */
export function refreshConversationList(namesToo = false): void {
  renamed ||= namesToo
  waiting ??= setTimeout(_loadDefaultConversationList, 50)
}

export function cancelRefresh(): void {
  clearTimeout(waiting)
  waiting = undefined
}

/** The row of a conversation, also of one without messages. */
export const getConversationInfo = (conversation: Conversation): ShownConversationInfo =>
  _patchConversationInfo(wfc.getConversationInfo(conversation))

/** Makes a conversation the open one; `go2ConversationPage` then shows it. */
export function setCurrentConversation(conversation: Conversation | null | undefined): void {
  if (!conversation || state.currentConversationInfo?.conversation.equal(conversation)) return
  let row = state.conversationInfoList.find((info) => info.conversation.equal(conversation))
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
  if (info ? open?.equal(info.conversation) : !open) return
  if (open && !info) wfc.unwatchOnlineState(open.type, [open.target])
  clearTimeout(state.inputClearHandler ?? undefined)
  Object.assign(state, {
    currentConversationInfo: info,
    currentConversationMessageList: [],
    currentConversationOldestMessageId: 0,
    currentConversationOldestMessageUid: '0',
    currentConversationDeliveries: null,
    currentConversationRead: null,
    shouldAutoScrollToBottom: info !== null,
    enableMessageMultiSelection: false,
    inputClearHandler: null,
    inputtingUser: null,
    onlineStatusDesc: '',
  } satisfies Partial<typeof state>)
  if (!info) return
  state.quotedMessage = null
  state.currentVoiceMessage = null
  pick.messages = []
  watchPresence()
  _loadCurrentConversationMessages()
  loadReceipts()
}

export function watchPresence(): void {
  const open = state.currentConversationInfo?.conversation
  if (!open) return
  const { type, target } = open
  if (type === ConversationType.Group || (type === ConversationType.Single && !wfc.isMyFriend(target)))
    wfc.watchOnlineState(type, [target], 1000, takeOnlineStates, () => console.warn('watchOnlineState error'))
  else _patchCurrentConversationOnlineStatus()
}

export function takeOnlineStates(states: UserOnlineState[]): void {
  misc.userOnlineStateMap = new Map([
    ...misc.userOnlineStateMap,
    ...states.map((one): [string, UserOnlineState] => [one.userId, one]),
  ])
  _patchCurrentConversationOnlineStatus()
}

export const getUserOnlineState = (userId: string): string => misc.userOnlineStateMap.get(userId)?.desc().trim() ?? ''

export function _patchCurrentConversationOnlineStatus(): void {
  const open = state.currentConversationInfo?.conversation
  state.onlineStatusDesc = open?.type === ConversationType.Single ? getUserOnlineState(open.target) : ''
}

/** Up to when the others have received and read the open chat. */
export function loadReceipts(): void {
  const open = state.currentConversationInfo?.conversation
  if (!open) return
  state.currentConversationDeliveries = wfc.getConversationDelivery(open)
  state.currentConversationRead = wfc.getConversationRead(open)
}

/** Out of the list until its next message. */
export function removeConversation(conversation: Conversation): void {
  wfc.removeConversation(conversation)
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
