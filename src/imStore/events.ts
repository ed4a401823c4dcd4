/*
 * Connects the client's events to the shared state behind the chat screens. A change of connection
 * decides when the data of a user is dropped and loaded. Incoming, sent and changed messages go to
 * the held messages first and then to the conversation list, whose redraws are gathered. Changes
 * to names arrive in bursts, so they share one delayed reload of contacts and messages. The
 * listeners stand in one table, which init registers.
 */
import { ConnectionStatus, type WfcEvents } from '@/wfc/client/wfcEvent'
import wfc from '@/wfc/client/wfcManager'
import { TypingMessageContent } from '@/wfc/messages'
import type { Conversation, Message } from '@/wfc/model'
import {
  _loadFavContactList,
  _loadFavGroupList,
  _loadFriendList,
  _loadFriendRequest,
  _loadSelfUserInfo,
} from './contacts'
import { cancelRefresh, _loadDefaultConversationList, refreshConversationList } from './conversationList'
import { loadReceipts, watchPresence } from './conversations'
import {
  _loadCurrentConversationMessages,
  dropMessages,
  holdMessage,
  recallHeldMessage,
  renewMessages,
  updateMessage,
} from './messages'
import { _loadUserLocalSettings, notify } from './notify'
import { takeOnlineStates } from './presence'
import { _reset, sharedConversationState as state, sharedMiscState as misc } from './state'

/**
 * Milliseconds that a typing notice stays after the latest signal.
 */
const TYPING_SHOWN = 6000

/** Everything that the screens show after a login. */
export function _loadDefaultData(): void {
  _loadFavGroupList()
  _loadFriendList()
  _loadFavContactList()
  _loadFriendRequest()
  _loadSelfUserInfo()
  // The list comes before the last three steps, because loading it may replace the open chat's row
  // with a fresh one.
  _loadDefaultConversationList()
  _loadUserLocalSettings()
  state.isMessageReceiptEnable = wfc.isReceiptEnabled() && wfc.isUserReceiptEnabled()
  _loadCurrentConversationMessages()
  loadReceipts()
  watchPresence()
}

let userId = ''

function forget(): void {
  // A refresh left waiting would otherwise fill the list again after the reset.
  cancelRefresh()
  _reset()
}

function onConnection(status: ConnectionStatus): void {
  const { ConnectionStatusConnecting, ConnectionStatusConnected, ConnectionStatusLogout } = ConnectionStatus
  const user = wfc.getUserId()
  // For a user who logs in, Connecting is new: the state is reset and filled from what is stored.
  // Connected then loads again without a reset. When the same user reconnects, Connecting loads
  // nothing and the old data stays in view until Connected.
  const isNew = user !== userId
  userId = user
  // Nothing of one user is ever seen by the next
  if (isNew || status === ConnectionStatusLogout) forget()
  // Set after the reset, so that the reset cannot undo it.
  misc.connectionStatus = status
  if (!user) return
  // What is on the phone can be read while it connects
  if (status === ConnectionStatusConnected || (status === ConnectionStatusConnecting && isNew)) _loadDefaultData()
}

function onTyping(message: Message): void {
  if (!message.direction || !state.currentConversationInfo?.conversation.equal(message.conversation)) return
  // Each signal starts the time anew: with signals at 0 and 4 seconds the notice goes at 10, not
  // at 6.
  clearTimeout(state.inputClearHandler ?? undefined)
  state.inputtingUser = wfc.getUserInfo(message.from)
  state.inputClearHandler = setTimeout(() => (state.inputtingUser = null), TYPING_SHOWN)
}

function onReceive(message: Message): void {
  if (message.messageContent instanceof TypingMessageContent) return onTyping(message)
  // Signals between the clients are never stored
  if (message.messageId <= 0) return
  // The message itself ends the notice. The timer may run on, as it only sets null, and the next
  // typing signal cancels it.
  if (message.from === state.inputtingUser?.uid) state.inputtingUser = null
  holdMessage(message)
  refreshConversationList(message.conversation)
  if (misc.enableNotification) notify(message)
}

function onOwn(message: Message): void {
  if (message.messageId <= 0) return
  holdMessage(message)
  refreshConversationList(message.conversation)
}

/** What is not listed stays so: only a new message brings a removed conversation back. */
function refreshListed(conversation: Conversation): void {
  // refreshConversationList would insert a row for a conversation that has none, hence the check
  // before it.
  if (state.conversationInfoList.some((row) => row.conversation.equal(conversation)))
    refreshConversationList(conversation)
}

function onUpdate(message: Message): void {
  updateMessage(message)
  refreshListed(message.conversation)
}

function onProgress(messageId: number, uploaded: number, total: number): void {
  // 45 of 60 bytes is stored as 75. Rounding down keeps 199 of 200 at 99, so an entry leaves the
  // map only when all is sent. A total of 0 gives no valid percentage when nothing is sent, and
  // the entry is left out as well.
  const others = [...state.uploadingMessages].filter(([id]) => id !== messageId)
  const percent = Math.floor((uploaded / total) * 100)
  state.uploadingMessages = new Map(percent < 100 ? [...others, [messageId, percent]] : others)
}

function onNames(): void {
  // A name can appear in any row, so the whole list is reloaded.
  refreshConversationList()
  scheduleNames()
}

/** Records of many people arrive one after the other. */
let namesWaiting: ReturnType<typeof setTimeout> | undefined
function scheduleNames(): void {
  // The first event starts the 100 ms and later ones join it without extending it. The handle is
  // emptied before loading, so that a following event can schedule the next round.
  namesWaiting ??= setTimeout(() => {
    namesWaiting = undefined
    _loadFriendList()
    _loadFavContactList()
    _loadFavGroupList()
    _loadFriendRequest()
    _loadSelfUserInfo()
    renewMessages()
  }, 100)
}

const listeners: { [K in keyof WfcEvents]?: (...args: WfcEvents[K]) => void } = {
  connectionStatusChanged: onConnection,
  receiveMsg: onReceive,
  sendMsg: onOwn,
  sendProgress: onProgress,
  msgStatusUpdate: onUpdate,
  // Only the message's uid is known here, not its conversation, so the whole list is refreshed.
  recallMsg: (_operator, uid) => {
    recallHeldMessage(uid)
    refreshConversationList()
  },
  deleteMsg: (id) => {
    dropMessages(({ messageId }) => messageId === id)
    refreshConversationList()
  },
  msgDeleted: (uid) => {
    dropMessages(({ messageUid }) => messageUid === uid)
    refreshConversationList()
  },
  msgReceived: loadReceipts,
  msgRead: loadReceipts,
  userInfosUpdate: onNames,
  groupInfosUpdate: onNames,
  groupMembersUpdate: onNames,
  channelInfosUpdate: onNames,
  friendListUpdate: onNames,
  friendRequestUpdate: _loadFriendRequest,
  settingUpdate: () => {
    _loadFavGroupList()
    refreshConversationList()
  },
  conversationInfoUpdate: ({ conversation }) => refreshListed(conversation),
  onlineEvent: takeOnlineStates,
}

/** Called once, right after the client has started. */
export function init(): void {
  // The type parameter ties an event to its own listener, so that the compiler checks their
  // arguments together.
  const listen = <K extends keyof WfcEvents>(event: K): void => {
    const listener = listeners[event]
    if (listener) wfc.eventEmitter.on(event, listener)
  }
  for (const event of Object.keys(listeners) as (keyof WfcEvents)[]) listen(event)
}
