import { findLastIndex } from '@/util/list'
import wfc from '@/wfc/client/wfcManager'
import { Message, type Conversation } from '@/wfc/model'
import type { Long } from '@/wfc/util/long'
import { refreshConversationList } from './conversationList'
import { _patchMessage, patchMessages } from './patches'
import { isMessagePicked } from './pick'
import type { ShownMessage } from './records'
import { sharedConversationState as state, sharedPickState as pick } from './state'

const PAGE = 20

/** Until the server has accepted it, a message has no uid of its own. */
const hasUid = ({ messageUid }: Message): boolean => Number(messageUid) > 0
const identity = (message: Message): string => (hasUid(message) ? message.messageUid : `local ${message.messageId}`)

/** Tells messages apart, also those of a merged record, which have no local id. */
export const messageKey = ({ messageId, messageUid }: Message): string =>
  messageId > 0 ? `local ${messageId}` : messageUid

/** Screens see a message change only when it is a new record. */
const renew = (message: Message, previous?: Message): ShownMessage =>
  _patchMessage(Object.assign(new Message(), message), previous?.timestamp)

function show(messages: readonly ShownMessage[]): void {
  state.currentConversationMessageList = messages
  const [oldest] = messages
  state.currentConversationOldestMessageId = oldest?.messageId ?? 0
  state.currentConversationOldestMessageUid = messages.find(hasUid)?.messageUid ?? '0'
}

/** The newest page; as much as is held already when the chat is read again after a lost connection. */
export function _loadCurrentConversationMessages(): void {
  const open = state.currentConversationInfo?.conversation
  if (!open) return
  const count = Math.max(PAGE, state.currentConversationMessageList.length)
  show(patchMessages(wfc.getMessages(open, 0, true, count)))
}

const FARTHEST = 1000
const AROUND = 10

/** Shows the open chat at a message that was said in it, unless too much has been said since. */
export function seekMessage({ conversation, messageId }: Message): void {
  const later = wfc.getMessages(conversation, messageId, false, FARTHEST).length
  if (!messageId || later === FARTHEST) return
  // Begun anew, the list draws all that it holds, with the message among it
  show([])
  show(patchMessages(wfc.getMessages(conversation, 0, true, later + AROUND)))
  state.soughtMessageId = messageId
}

/** The next older page, from the phone or else from the server. Calls one of the three. */
export function loadConversationHistoryMessages(onMore: () => void, onNoMore: () => void, onFail = onNoMore): void {
  const open = state.currentConversationInfo?.conversation
  if (!open) return onNoMore()
  const page = wfc.getMessages(open, state.currentConversationOldestMessageId, true, PAGE)
  if (page.length) {
    const added = _onloadConversationMessages(open, page)
    setTimeout(added ? onMore : onNoMore, 200)
    return
  }
  const uid = state.currentConversationOldestMessageUid
  wfc.loadRemoteConversationMessages(
    open,
    [],
    uid,
    PAGE,
    (messages) => {
      // The list was loaded anew meanwhile, and this page would leave a gap
      if (uid !== state.currentConversationOldestMessageUid) return onMore()
      const stored = messages.filter(({ messageId }) => messageId !== 0)
      if (!stored.length) return onNoMore()
      _onloadConversationMessages(open, stored)
      refreshConversationList(open)
      onMore()
    },
    onFail,
  )
}

/** Puts an older page of the open chat before its messages; true when that added any. */
function _onloadConversationMessages(conversation: Conversation, page: Message[]): boolean {
  if (!state.currentConversationInfo?.conversation.equal(conversation)) return false
  const list = state.currentConversationMessageList
  const held = new Set(list.map(identity))
  const added = patchMessages(page.filter((message) => !held.has(identity(message))))
  state.currentConversationOldestMessageUid = page.find(hasUid)?.messageUid ?? state.currentConversationOldestMessageUid
  const [first] = added
  if (!first) return false
  const [next, ...rest] = list
  state.currentConversationMessageList = next ? [...added, renew(next, added.at(-1)), ...rest] : added
  state.currentConversationOldestMessageId = first.messageId
  return true
}

/** Puts a message in the place of its earlier state; false when the open chat does not hold it. */
export function updateMessage(message: Message): boolean {
  if (isMessagePicked(message))
    pick.messages = pick.messages.map((one) => (one.messageId === message.messageId ? renew(message) : one))
  const list = state.currentConversationMessageList
  const place = findLastIndex(
    list,
    (one) => one.messageId === message.messageId || (hasUid(one) && one.messageUid === message.messageUid),
  )
  if (place < 0) return false
  const end = findLastIndex(list, (one) => hasUid(one) && one.timestamp < message.timestamp)
  if (hasUid(message) && end > place) moveDown(place, end, message)
  else replace(place, renew(message, list[place - 1]))
  return true
}

/** The server has accepted it after others, and everybody else reads it below them. */
function moveDown(place: number, end: number, message: Message): void {
  const list = state.currentConversationMessageList
  const next = renew(list[place + 1]!, list[place - 1])
  const moved = renew(message, list[end])
  show([...list.slice(0, place), next, ...list.slice(place + 2, end + 1), moved, ...list.slice(end + 1)])
}

/** A message has come, or is being sent. */
export function holdMessage(message: Message): void {
  if (!state.currentConversationInfo?.conversation.equal(message.conversation) || updateMessage(message)) return
  const list = state.currentConversationMessageList
  show([...list, renew(message, list.at(-1))])
}

const replace = (place: number, message: ShownMessage): void => {
  state.currentConversationMessageList = state.currentConversationMessageList.map((one, i) =>
    i === place ? message : one,
  )
}

/** It has become the notification of its recall. */
export function recallHeldMessage(messageUid: Long): void {
  release((message) => message.messageUid === messageUid)
  const held = getMessageByUid(messageUid)
  const stored = held && wfc.getMessageById(held.messageId)
  if (stored) updateMessage(stored)
}

/** Nobody forwards or quotes what is gone. */
function release(gone: (message: Message) => boolean): void {
  if (pick.messages.some(gone)) pick.messages = pick.messages.filter((message) => !gone(message))
  if (state.quotedMessage && gone(state.quotedMessage)) state.quotedMessage = null
}

export function dropMessages(gone: (message: Message) => boolean): void {
  const list = state.currentConversationMessageList
  if (list.some(gone)) show(list.filter((message) => !gone(message)))
  release(gone)
}

/** Names and portraits of the open chat have changed. */
export function renewMessages(): void {
  state.currentConversationMessageList = state.currentConversationMessageList.map((message, i, list) =>
    renew(message, list[i - 1]),
  )
}

/** A page of any conversation's history before a message; 0 stands for the newest. */
export function getMessages(
  conversation: Conversation,
  fromMessageId: number,
  before: boolean,
  withUser: string,
  done: (messages: ShownMessage[]) => void,
): void {
  done(patchMessages(wfc.getMessages(conversation, fromMessageId, before, PAGE, withUser)))
}

/** A message of the open chat; others have to be fetched from the server. */
export const getMessageByUid = (messageUid: Long): ShownMessage | undefined =>
  state.currentConversationMessageList.find((message) => message.messageUid === messageUid)

export function quoteMessage(message: Message | null): void {
  state.quotedMessage = message
}
