/*
 * Adds settings, conversation state, search, presence and device functions to the people and
 * message clients, and creates the one instance that the module exports. Conversations cross to
 * the plugin as JSON text, and its answers come back as model objects. Changes to a draft, pin,
 * mute or unread state are written to the plugin first and then reported with
 * `conversationChanged`. Importing the module already creates the instance and registers it as the
 * source of names.
 */
import { chooseFiles, filePath } from '@/platform/files'
import { showNotice } from '@/platform/notice'
import {
  ConversationInfo,
  ConversationSearchResult,
  ConversationType,
  type Conversation,
  type ProtoConversationInfo,
  type ProtoConversationSearchResult,
} from '../model'
import { setNameSource } from '../names'
import { b64_to_utf8, utf8_to_b64 } from '../util/base64'
import { readOnlineStates } from './messageClient'
import { nativeClient, parseKnown, parseList, type Failure } from './nativeClient'
import { PeopleClient } from './peopleClient'
import type { UserOnlineState } from './userOnlineState'

interface ChosenFile {
  name: string
  path: string
  size: number
}

/**
 * The chat client as the rest of the app sees it. Queries answer at once from what is on this device; changes that come
 * later are told by `eventEmitter`.
 */
export class WfcManager extends PeopleClient {
  // --- settings

  getClientId(): string {
    return nativeClient().getClientId()
  }

  /** Server clock minus local clock, in milliseconds. */
  getServerDeltaTime(): number {
    // `Number` makes the result numeric even if the plugin hands the difference over as text.
    return Number(nativeClient().getServerDeltaTime())
  }

  isReceiptEnabled(): boolean {
    return nativeClient().isReceiptEnabled()
  }

  isUserReceiptEnabled(): boolean {
    return nativeClient().isUserReceiptEnabled()
  }

  // --- conversations

  /** Pinned ones first, then by their last activity. */
  getConversationList(conversationTypes: ConversationType[], lines: number[]): ConversationInfo[] {
    const json = nativeClient().getConversationList(conversationTypes, lines)
    // An empty answer gives an empty list. `parseList` has already taken nulls out, so the
    // conversion sees neither null rows nor null fields.
    return parseList<ProtoConversationInfo>(json).map(ConversationInfo.protoConversationToConversationInfo)
  }

  /** Out of the list until the next message; its messages stay unless `clearMessages` is set. */
  removeConversation(conversation: Conversation, clearMessages = false): void {
    nativeClient().removeConversation(JSON.stringify(conversation), clearMessages)
  }

  /** Gives a conversation without messages its place in the list. */
  setConversationTimestamp(conversation: Conversation, timestamp: number): void {
    nativeClient().setConversationTimestamp(JSON.stringify(conversation), timestamp)
  }

  setConversationDraft(conversation: Conversation, draft: string): void {
    // An unchanged draft ends here, so saving the same text again causes neither a write nor a
    // report of a change.
    if (this.getConversationInfo(conversation).draft === draft) return
    nativeClient().setConversationDraft(JSON.stringify(conversation), draft)
    this.conversationChanged(conversation)
  }

  setConversationTop(conversation: Conversation, top: number): void {
    nativeClient().setConversationTop(JSON.stringify(conversation), top)
    // Reported only after the write, so that a listener who reads the conversation again does not
    // ask before the plugin has been told.
    this.conversationChanged(conversation)
  }

  setConversationSilent(conversation: Conversation, silent: boolean): void {
    nativeClient().setConversationSilent(JSON.stringify(conversation), silent)
    this.conversationChanged(conversation)
  }

  markConversationAsUnread(conversation: Conversation, syncToOtherClient = true): void {
    nativeClient().markConversationAsUnread(JSON.stringify(conversation), syncToOtherClient)
    this.conversationChanged(conversation)
  }

  clearConversationUnreadStatus(conversation: Conversation): void {
    const { unread, unreadMention, unreadMentionAll } = this.getConversationInfo(conversation).unreadCount
    // Any one of the three counts is reason enough to go on; with all at zero there is nothing to
    // clear or report.
    if (!unread && !unreadMention && !unreadMentionAll) return
    nativeClient().clearConversationUnreadStatus(JSON.stringify(conversation))
    this.conversationChanged(conversation)
  }

  /** Up to when each of the others has received (read) the conversation. */
  getConversationDelivery(conversation: Conversation): Map<string, number> {
    // The result maps user ids to times. Nothing known gives an empty map, not undefined.
    return readTimes(nativeClient().getConversationDelivery(JSON.stringify(conversation)))
  }

  getConversationRead(conversation: Conversation): Map<string, number> {
    return readTimes(nativeClient().getConversationRead(JSON.stringify(conversation)))
  }

  searchConversation(
    keyword: string,
    conversationTypes: ConversationType[],
    lines: number[],
  ): ConversationSearchResult[] {
    const json = nativeClient().searchConversation(keyword, conversationTypes, lines)
    return parseList<ProtoConversationSearchResult>(json).map(
      ConversationSearchResult.fromProtoConversationSearchResult,
    )
  }

  watchOnlineState(
    conversationType: ConversationType,
    targets: string[],
    duration: number,
    success?: (states: UserOnlineState[]) => void,
    failure?: Failure,
  ): void {
    nativeClient().watchOnlineState(
      conversationType,
      targets,
      duration,
      (json) => success?.(readOnlineStates(json)),
      (code) => failure?.(code),
    )
  }

  unwatchOnlineState(conversationType: ConversationType, targets: string[]): void {
    nativeClient().unwatchOnlineState(conversationType, targets)
  }

  // --- the device

  notify(title: string, body: string): void {
    // The notice is not waited for; `void` marks the result as left aside on purpose.
    void showNotice(title, body)
  }

  /**
   * Passes on the first chosen file only. With no file chosen, `success` is not called, though the
   * promise still resolves, so a caller must not take its end for a choice.
   */
  async chooseFile(kind: 'all', success: (file: ChosenFile) => void): Promise<void> {
    const [file] = await chooseFiles({ accept: kind === 'all' ? '' : kind })
    // The path has to be awaited before `success` runs, because the receiver gets it as a finished
    // text.
    if (file) success({ name: file.name, path: await filePath(file, file.name), size: file.size })
  }

  /**
   * Offered as members so that users of the client reach the two conversions through the same
   * object.
   */
  readonly utf8_to_b64 = utf8_to_b64
  readonly b64_to_utf8 = b64_to_utf8
}

/**
 * Reads a JSON object of user ids and times. A time may be a number or a text:
 * {"a":"1700000000000"} gives a the number 1700000000000, so times can be compared directly.
 */
const readTimes = (json: string): Map<string, number> =>
  new Map(
    Object.entries(parseKnown<Record<string, number | string>>(json) ?? {}).map(([id, time]) => [id, Number(time)]),
  )

/**
 * Shared by everyone who imports the default export, so listeners and connection belong to one
 * client.
 */
const wfc = new WfcManager()
setNameSource(wfc)

export default wfc
