/*
 * Puts the chat plugin behind an object that the app can call and listen to. Calls go out through
 * nativeClient() with conversations and contents as JSON and message uids as text, and the JSON
 * that comes back is read into model objects. Plugin events arrive in one stream, are looked up by
 * name in handlers and leave through eventEmitter. init has to run before connect, because it
 * starts the plugin and subscribes to its events. connectionStatus, isLogined and firstSync
 * together decide which incoming messages are passed on.
 */
import { Config } from '@/config'
import { onPluginEvent } from '@/platform/plugins'
import { MarkUnreadSyncMessageContent, MediaMessageContent, type MessageContent } from '../messages'
import {
  ChannelInfo,
  Conversation,
  ConversationInfo,
  GroupInfo,
  GroupMember,
  Message,
  MessageStatus,
  UserInfo,
  type ProtoConversation,
  type ProtoConversationInfo,
  type ProtoMessage,
} from '../model'
import { readEvent, readSendEvent } from '../pluginAdapter'
import { longUtil, type Long } from '../util/long'
import { bytesToBase64 } from '../util/base64'
import { EventEmitter } from './eventEmitter'
import { nativeClient, parse, parseKnown, parseList, readAll, type Failure } from './nativeClient'
import { UserOnlineState, type ProtoOnlineState } from './userOnlineState'
import { ConnectionStatus, type WfcEvents } from './wfcEvent'

/**
 * A receipt names its conversation in one of two ways: nested under conversation, or with the
 * conversation's fields lying flat beside userId.
 */
interface ProtoReadReceipt extends Partial<ProtoConversation> {
  userId: string
  conversation?: ProtoConversation
  readDt: Long | number
}

/**
 * The callbacks of one sending. Prepare gets the local id, which getMessageById takes; Sent gets
 * the uid, which server calls such as recallMessage take.
 */
type Prepare = (messageId: number, time: number) => void
type Progress = (uploaded: number, total: number) => void
type Sent = (messageUid: Long, time: number) => void
type MessagesHandler = (messages: Message[]) => void

/**
 * A record that yields no message becomes an empty array, which flatMap removes: three records
 * with one unusable give two messages.
 */
function readMessages(json: string): Message[] {
  return parseList<ProtoMessage>(json).flatMap((record) => Message.fromProtoMessage(record) ?? [])
}

export const readOnlineStates = (json: string): UserOnlineState[] =>
  parseList<ProtoOnlineState>(json).map((record) => new UserOnlineState(record))

/** The line to the chat plugin: connection, its events, and everything about messages. */
export class MessageClient {
  readonly eventEmitter = new EventEmitter<WfcEvents>()
  connectionStatus: ConnectionStatus = ConnectionStatus.ConnectionStatusUnconnected
  /**
   * The sender put on outgoing messages, and the mark by which the user's own sync messages are
   * recognised.
   */
  protected userId = ''
  /**
   * Turns true with the first connected status; until then incoming messages and read receipts are
   * ignored.
   */
  private isLogined = false
  /** Until the first batch after a login has come in, messages are history and no news. */
  private firstSync = true

  // --- connection

  init(): void {
    nativeClient().initProto()
    // An event whose name has no entry in handlers is passed over by the optional call.
    onPluginEvent('wfc-event', (record) => {
      const { name, args } = readEvent(record)
      this.handlers[name]?.(...args)
    })
    // Events tell only of changes, so the present status is read once here. A plugin that is
    // already connected counts as logged in; otherwise its messages would be dropped.
    this.connectionStatus = nativeClient().getConnectionStatus()
    this.isLogined = this.connectionStatus === ConnectionStatus.ConnectionStatusConnected
  }

  /** Answers at once; the outcome comes as status changes. Without a stored login there is nothing to connect. */
  connect(userId: string, token: string): void {
    if (!userId || !token) return
    // Set before the plugin is called, so that events arriving during the connection can already
    // be compared with it.
    this.userId = userId
    nativeClient().connect(Config.IM_SERVER_HOST, userId, token)
  }

  /**
   * The user id is cleared only once the plugin has finished; if its call rejects, the id stays.
   */
  async disconnect(): Promise<void> {
    await nativeClient().disconnect()
    this.userId = ''
  }

  getUserId(): string {
    return this.userId
  }

  // --- events of the plugin, by the plugin's names

  private readonly handlers: Record<string, ((...args: string[]) => void) | undefined> = {
    // Arguments are typed as text, while ConnectionStatus is numeric; without the conversion no
    // === comparison would match.
    onConnectionStatusChange: (status) => this.onConnectionChanged(Number(status)),
    onReceiveMessage: (list, hasMore) => this.onReceiveMessage(list, hasMore),
    onMessageRead: (list) => this.onUserReadedMessage(list),
    onMessageDelivered: (times) => this.eventEmitter.emit('msgReceived', parse(times)),
    onRecallMessage: (operatorId, uid) => this.eventEmitter.emit('recallMsg', operatorId, uid),
    onDeleteMessage: (uid) => this.eventEmitter.emit('msgDeleted', uid),
    // Sent by the call kit; what the app itself sends is told by `sendMessageEx`.
    onSendPrepare: (json) => {
      // The plugin sends a single object here. The brackets make it a list of one, so that
      // readMessages can read it and leave it out if it is unusable.
      for (const message of readMessages(`[${json}]`)) this.eventEmitter.emit('sendMsg', message)
    },
    onSendSuccess: (...args) => this.onSendChange(args),
    onSendFail: (...args) => this.onSendChange(args),
    onMediaUpload: (...args) => this.onSendChange(args),
    onProgress: (...args) => {
      const { messageId, uploaded, total } = readSendEvent(args)
      this.eventEmitter.emit('sendProgress', messageId, uploaded, total)
    },
    onMessageUpdate: (json) => {
      for (const message of readMessages(`[${json}]`)) this.eventEmitter.emit('msgStatusUpdate', message)
    },
    onUserInfoUpdate: (list) => this.eventEmitter.emit('userInfosUpdate', readAll(UserInfo, list)),
    onGroupInfoUpdate: (list) => this.eventEmitter.emit('groupInfosUpdate', readAll(GroupInfo, list)),
    onGroupMembersUpdate: (id, list) => this.eventEmitter.emit('groupMembersUpdate', id, readAll(GroupMember, list)),
    onChannelInfoUpdate: (list) => this.eventEmitter.emit('channelInfosUpdate', readAll(ChannelInfo, list)),
    onFriendListUpdate: () => this.eventEmitter.emit('friendListUpdate'),
    onFriendRequestUpdate: () => this.eventEmitter.emit('friendRequestUpdate'),
    onSettingUpdate: () => this.eventEmitter.emit('settingUpdate'),
    onUserOnlineEvent: (list) => this.eventEmitter.emit('onlineEvent', readOnlineStates(list)),
    onConferenceEvent: (event) => this.eventEmitter.emit('conferenceEvent', event),
    onConnectToServer: () => this.eventEmitter.emit('connectToServer'),
  }

  /** The stored message knows how far it has come. */
  private onSendChange(args: string[]): void {
    // Only the id is taken from the arguments; the rest is read back from the plugin's store. If
    // the message is no longer there, no event goes out.
    const message = this.getMessageById(readSendEvent(args).messageId)
    if (message) this.eventEmitter.emit('msgStatusUpdate', message)
  }

  private onConnectionChanged(status: ConnectionStatus): void {
    if (status === ConnectionStatus.ConnectionStatusConnected) this.isLogined = true
    // Updated before the event, so that a listener reading connectionStatus sees the value it is
    // being told.
    this.connectionStatus = status
    this.eventEmitter.emit('connectionStatusChanged', status)
    const refused =
      status === ConnectionStatus.ConnectionStatusSecretKeyMismatch ||
      status === ConnectionStatus.ConnectionStatusRejected
    // A client that has not been connected yet only reports the refusal. One that has been is
    // disconnected as well, after the listeners have heard the status; nobody waits for that to
    // finish.
    if (this.isLogined && refused) void this.disconnect()
  }

  private onReceiveMessage(list: string, hasMore: unknown): void {
    const syncing = this.connectionStatus === ConnectionStatus.ConnectionStatusReceiveing
    // While the status is Receiveing and firstSync is still true, a batch stops here. The first
    // batch that comes in under Connected clears the flag and is passed on itself; from then on,
    // batches under Receiveing get through too.
    if (!this.isLogined || (syncing && this.firstSync)) return
    if (this.connectionStatus === ConnectionStatus.ConnectionStatusConnected) this.firstSync = false
    for (const message of readMessages(list)) {
      const content = message.messageContent
      // A mark-unread message from the user's own id is first applied through the plugin, with 0
      // for a missing uid or timestamp, and is then emitted like the others. The same kind of
      // message from somebody else changes nothing here.
      if (content instanceof MarkUnreadSyncMessageContent && message.from === this.userId)
        nativeClient().setLastReceivedMessageUnRead(
          JSON.stringify(message.conversation),
          longUtil.stringValue(content.messageUid ?? 0),
          longUtil.stringValue(content.timestamp ?? 0),
        )
      this.eventEmitter.emit('receiveMsg', message, hasMore)
    }
  }

  private onUserReadedMessage(list: string): void {
    if (!this.isLogined) return
    // For a flat receipt the fields left over after userId and readDt form the conversation.
    // readDt may be a Long and becomes a plain number.
    const receipts = parseList<ProtoReadReceipt>(list).map(({ userId, conversation, readDt, ...flat }) => ({
      userId,
      conversation: Conversation.fromProto(conversation ?? { ...flat, target: flat.target ?? '' }),
      readTime: longUtil.numberValue(readDt),
    }))
    this.eventEmitter.emit('msgRead', receipts)
  }

  // --- messages on this device

  /** A page before (or after) the message `fromIndex`, oldest first; 0 stands for the newest. */
  getMessages(
    conversation: Conversation,
    fromIndex = 0,
    before = true,
    count = 20,
    withUser = '',
    contentTypes: number[] = [],
  ): Message[] {
    const conv = JSON.stringify(conversation)
    // The plugin takes contentTypes right after the conversation, while callers give them last, so
    // the order of arguments changes here.
    return readMessages(nativeClient().getMessages(conv, contentTypes, fromIndex, before, count, withUser))
  }

  /**
   * Pages across conversations, chosen by their types and lines instead of by one conversation.
   */
  getMessagesEx(
    conversationTypes: number[],
    lines: number[],
    fromIndex = 0,
    before = true,
    count = 20,
    withUser = '',
    contentTypes: number[] = [],
  ): Message[] {
    return readMessages(
      nativeClient().getMessagesEx(conversationTypes, lines, contentTypes, fromIndex, before, count, withUser),
    )
  }

  getUserMessages(
    userId: string,
    conversation: Conversation,
    fromIndex: number,
    before = true,
    count = 20,
    contentTypes: number[] = [],
  ): Message[] {
    const conv = JSON.stringify(conversation)
    return readMessages(nativeClient().getUserMessages(userId, conv, contentTypes, fromIndex, before, count))
  }

  getUserMessagesEx(
    userId: string,
    conversationTypes: number[],
    lines: number[],
    fromIndex: number,
    before = true,
    count = 20,
    contentTypes: number[] = [],
  ): Message[] {
    return readMessages(
      nativeClient().getUserMessagesEx(userId, conversationTypes, lines, contentTypes, fromIndex, before, count),
    )
  }

  /**
   * Callers have to reckon with null, as onSendChange and takeStoredContent do.
   */
  getMessageById(messageId: number): Message | null {
    return Message.fromProtoMessage(parseKnown<ProtoMessage>(nativeClient().getMessageById(messageId)))
  }

  /** Messages of one conversation whose text holds the keyword. */
  searchMessage(conversation: Conversation, keyword: string): Message[] {
    return readMessages(nativeClient().searchMessage(JSON.stringify(conversation), keyword))
  }

  /** Deletes the copy on this device. */
  deleteMessage(messageId: number): void {
    nativeClient().deleteMessage(messageId)
    // Deleting the local copy is told as deleteMsg, deleting on the server as msgDeleted; a view
    // that shows messages has to listen to both.
    this.eventEmitter.emit('deleteMsg', messageId)
  }

  clearMessages(conversation: Conversation): void {
    nativeClient().clearMessages(JSON.stringify(conversation))
    // Comes after the clearing, because the info is read afresh from the plugin and would
    // otherwise describe the old state.
    this.conversationChanged(conversation)
  }

  clearMessagesByTime(conversation: Conversation, before: number): void {
    nativeClient().clearMessagesByTime(JSON.stringify(conversation), before)
    this.conversationChanged(conversation)
  }

  getConversationInfo(conversation: Conversation): ConversationInfo {
    const json = nativeClient().getConversationInfo(JSON.stringify(conversation))
    // If the plugin has no record, one with nothing but the conversation takes its place, so that
    // callers get an info object and not null.
    return ConversationInfo.protoConversationToConversationInfo(
      parseKnown<ProtoConversationInfo>(json) ?? { conversation },
    )
  }

  /**
   * Subclasses that change a conversation can announce it through this as well.
   */
  protected conversationChanged(conversation: Conversation): void {
    this.eventEmitter.emit('conversationInfoUpdate', this.getConversationInfo(conversation))
  }

  // --- messages on the server

  /** The page before a message, oldest first; an empty one means that there is nothing older. */
  loadRemoteConversationMessages(
    conversation: Conversation,
    contentTypes: number[] | undefined,
    beforeUid: Long,
    count: number,
    success?: MessagesHandler,
    failure?: Failure,
  ): void {
    // The uid goes as text, because a JavaScript number is exact for whole numbers only up to 2^53
    // - 1 and a Long can be larger.
    nativeClient().getRemoteMessages(
      JSON.stringify(conversation),
      longUtil.stringValue(beforeUid),
      count,
      (json) => success?.(readMessages(json)),
      (code) => failure?.(code),
      contentTypes ?? [],
    )
  }

  /**
   * The answer is a list even for one message, so success gets an array and has to allow for an
   * empty one.
   */
  loadRemoteMessage(messageUid: Long, success?: MessagesHandler, failure?: Failure): void {
    nativeClient().getRemoteMessage(
      longUtil.stringValue(messageUid),
      (json) => success?.(readMessages(json)),
      (code) => failure?.(code),
    )
  }

  /**
   * The Message is created here and not returned; the caller follows it through the callbacks, or
   * through the events that carry it.
   */
  sendConversationMessage(
    conversation: Conversation,
    content: MessageContent,
    toUsers: string[] = [],
    prepare?: Prepare,
    progress?: Progress,
    success?: Sent,
    failure?: Failure,
  ): void {
    this.sendMessageEx(new Message(conversation, content), toUsers, prepare, progress, success, failure)
  }

  sendMessage(message: Message, prepare?: Prepare, progress?: Progress, success?: Sent, failure?: Failure): void {
    this.sendMessageEx(message, [], prepare, progress, success, failure)
  }

  /** The message given is the one that changes: it gets its ids, time and status as they become known. */
  sendMessageEx(
    message: Message,
    toUsers: string[] = [],
    prepare?: Prepare,
    progress?: Progress,
    success?: Sent,
    failure?: Failure,
  ): void {
    // Encoded at the moment of sending, so changes made to messageContent before the call are
    // included.
    message.content = message.messageContent.encode()
    message.from = this.userId
    message.direction = 0
    message.status = MessageStatus.Sending
    // The callbacks below change and emit the same message object at each step, so a listener that
    // kept it from sendMsg sees its later status and uid.
    nativeClient().sendMessage(
      JSON.stringify(message.conversation),
      JSON.stringify(message.content),
      toUsers,
      0,
      ([messageId, time]) => {
        message.messageId = Number(messageId)
        message.timestamp = longUtil.numberValue(time)
        this.eventEmitter.emit('sendMsg', message)
        prepare?.(message.messageId, message.timestamp)
      },
      ([uploaded, total]) => {
        this.eventEmitter.emit('sendProgress', message.messageId, uploaded, total)
        progress?.(uploaded, total)
      },
      ([uid, time]) => {
        message.status = MessageStatus.Sent
        message.messageUid = longUtil.stringValue(uid)
        // Replaces the time set at the prepare step, so the message may change its place in a list
        // sorted by time.
        message.timestamp = longUtil.numberValue(time)
        // Has to happen before the event, so that listeners find the address of the uploaded file
        // in the message.
        if (message.messageContent instanceof MediaMessageContent) this.takeStoredContent(message)
        this.eventEmitter.emit('msgStatusUpdate', message)
        success?.(message.messageUid, message.timestamp)
      },
      (code) => {
        message.status = MessageStatus.SendFailure
        this.eventEmitter.emit('msgStatusUpdate', message)
        failure?.(code)
      },
    )
  }

  /** After an upload the stored message knows the address of its file. */
  private takeStoredContent(message: Message): void {
    // Relies on the local id from the prepare step. If nothing is stored under it, the message
    // keeps the content it was sent with.
    const stored = this.getMessageById(message.messageId)
    if (!stored) return
    message.messageContent = stored.messageContent
    message.content = stored.content
  }

  recallMessage(messageUid: Long, success?: () => void, failure?: Failure): void {
    const uid = longUtil.stringValue(messageUid)
    nativeClient().recall(
      uid,
      () => {
        success?.()
        // The same event as for a recall reported by the plugin, with the current user as
        // operator; the caller's success has already run by then.
        this.eventEmitter.emit('recallMsg', this.userId, uid)
      },
      () => failure?.(),
    )
  }

  /** Deletes the message for everybody. */
  deleteRemoteMessageByUid(messageUid: Long, success?: () => void, failure?: Failure): void {
    const uid = longUtil.stringValue(messageUid)
    nativeClient().deleteRemoteMessage(
      uid,
      () => {
        success?.()
        // Matches what onDeleteMessage emits, so listeners handle both deletions in one way.
        this.eventEmitter.emit('msgDeleted', uid)
      },
      () => failure?.(),
    )
  }

  updateRemoteMessageContent(
    messageUid: Long,
    content: MessageContent,
    distribute: boolean,
    updateLocal: boolean,
    success?: () => void,
    failure?: Failure,
  ): void {
    // Emits no event itself; the caller learns the outcome through success or failure.
    nativeClient().updateRemoteMessageContent(
      longUtil.stringValue(messageUid),
      JSON.stringify(content.encode()),
      distribute,
      updateLocal,
      () => success?.(),
      (code) => failure?.(code),
    )
  }

  /**
   * Unlike clearMessages, this announces no conversation change itself.
   */
  clearRemoteConversationMessages(conversation: Conversation, success?: () => void, failure?: Failure): void {
    nativeClient().clearRemoteConversationMessages(
      JSON.stringify(conversation),
      () => success?.(),
      (code) => failure?.(code),
    )
  }

  // --- files

  /** Uploads bytes, a data address or bare Base64 and hands over the remote address. */
  async uploadMedia(
    name: string,
    data: Blob | string,
    mediaType: number,
    success?: (remoteUrl: string) => void,
    failure?: Failure,
    progress?: Progress,
  ): Promise<void> {
    // A Blob is read whole into memory and encoded before the plugin is called; a string is used
    // as it is.
    const base64 = typeof data === 'string' ? data : bytesToBase64(new Uint8Array(await data.arrayBuffer()))
    // A data address loses everything up to its first comma: "data:image/png;base64,AAAA" goes as
    // "AAAA", while bare Base64 passes unchanged. The promise resolves once the upload is handed
    // over, so its end is told only by success or failure.
    nativeClient().uploadMedia(
      name,
      base64.includes('base64,') ? base64.slice(base64.indexOf(',') + 1) : base64,
      mediaType,
      (url) => success?.(url),
      (code) => failure?.(code),
      ([uploaded, total]) => progress?.(uploaded, total),
    )
  }

  getUploadMediaUrl(
    fileName: string,
    mediaType: number,
    contentType: string,
    success: (uploadUrl: string, remoteUrl: string, backupUploadUrl: string, uploadType: number) => void,
    failure?: Failure,
  ): void {
    // The plugin answers with one list that is spread over the four parameters of success, so
    // their order must match the list.
    nativeClient().getUploadMediaUrl(
      fileName,
      mediaType,
      contentType,
      (answer) => success(...answer),
      (code) => failure?.(code),
    )
  }
}
