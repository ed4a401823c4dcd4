/*
 * Starts chats with picked users and sends existing messages on to other conversations. Both ways
 * of starting share one helper that finds or creates the conversation and hands it to a callback,
 * which either opens it or forwards into it. Forwarding sends each message again or packs all of
 * them into one titled bundle.
 */
import wfc from '@/wfc/client/wfcManager'
import { CompositeMessageContent, TextMessageContent, type MessageContent } from '@/wfc/messages'
import { Conversation, ConversationType, ForwardType, GroupType, Message, type UserInfo } from '@/wfc/model'
import { _loadDefaultConversationList } from './conversationList'
import { setCurrentConversation } from './conversations'
import { publicName } from './patches'
import { sharedContactState as contact } from './state'

type PickedUser = Pick<UserInfo, 'uid' | 'displayName' | 'portrait'>
type Made = (conversation: Conversation) => void
type Failed = (error?: number) => void

const MOST_NAMES = 4

/** The single chat with one user, or a new group of several. */
function conversationOf(users: readonly PickedUser[], ok: Made, fail?: Failed): void {
  const [first] = users
  // `ok` runs before this function returns here, but from the callback of `createGroup` for a
  // group.
  if (first && users.length === 1) return ok(new Conversation(ConversationType.Single, first.uid))
  // The limit cuts only the name: six picked users give the own name and four others, while all
  // six become members.
  const name = [contact.selfUserInfo, ...users.slice(0, MOST_NAMES)].map((user) => user?.displayName ?? '').join('、')
  wfc.createGroup(
    null,
    GroupType.Restricted,
    name,
    null,
    undefined,
    users.map(({ uid }) => uid),
    undefined,
    [0],
    undefined,
    (groupId) => {
      // The reload is called before `ok`, which may go on to open the new group.
      _loadDefaultConversationList()
      ok(new Conversation(ConversationType.Group, groupId))
    },
    (error) => {
      console.warn('create group error', error)
      fail?.(error)
    },
  )
}

/** Opens a chat with the picked users; `ok` then shows it with `go2ConversationPage`. */
export function createConversation(users: readonly PickedUser[], ok?: Made, fail?: Failed): void {
  // The conversation is made current first, so `ok` can rely on it being open.
  const open: Made = (conversation) => {
    setCurrentConversation(conversation)
    ok?.(conversation)
  }
  conversationOf(users, open, fail)
}

/** What is said once more answers to nothing, and calls nobody. */
const saidAgain = ({ messageContent: content }: Message): MessageContent =>
  content instanceof TextMessageContent ? new TextMessageContent(content.content) : content

/** The heading of messages that travel as one. */
function recordsTitle({ conversation: { type, target } }: Message): string {
  if (type !== ConversationType.Single) return '群的聊天记录'
  // The names are matched by position, the own one first. `publicName` keeps a private note on the
  // peer out of a title that others will read.
  const [me, peer] = wfc.getUserInfos([wfc.getUserId(), target]).map(publicName)
  return `${me}和${peer}的聊天记录`
}

export function bundle(messages: readonly Message[]): CompositeMessageContent {
  const content = new CompositeMessageContent()
  const [first] = messages
  if (first) content.title = recordsTitle(first)
  // Each message is copied before its content is replaced, so the originals stay as they are, and
  // the copies keep their `messageUid`.
  content.setMessages(
    messages.map((message) => Object.assign(new Message(), message, { messageContent: saidAgain(message) })),
  )
  return content
}

/**
 * The extra text follows the messages in each conversation. Two messages with a text make three
 * sends per conversation one by one, and two as a bundle, which is built anew for each.
 */
export function forwardMessage(
  forwardType: ForwardType,
  conversations: readonly Conversation[],
  messages: readonly Message[],
  extraText = '',
): void {
  for (const target of conversations) {
    if (forwardType === ForwardType.COMPOSITE) wfc.sendConversationMessage(target, bundle(messages))
    else for (const message of messages) wfc.sendConversationMessage(target, saidAgain(message))
    if (extraText) wfc.sendConversationMessage(target, new TextMessageContent(extraText))
  }
}

/**
 * Unlike `createConversation`, this leaves the current conversation alone. If the group cannot be
 * created, nothing is sent and `fail` gets the error.
 */
export function forwardByCreateConversation(
  forwardType: ForwardType,
  users: readonly PickedUser[],
  messages: readonly Message[],
  extraText = '',
  fail?: Failed,
): void {
  conversationOf(users, (target) => forwardMessage(forwardType, [target], messages, extraText), fail)
}
