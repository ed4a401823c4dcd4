import type { ChannelInfo, Conversation, ConversationInfo, GroupInfo, GroupMember, Message, UserInfo } from '../model'
import type { Long } from '../util/long'
import type { UserOnlineState } from './userOnlineState'

export enum ConnectionStatus {
  kConnectionStatusKickedOff = -7,
  ConnectionStatusSecretKeyMismatch = -6,
  ConnectionStatusTokenIncorrect = -5,
  ConnectionStatusServerDown = -4,
  ConnectionStatusRejected = -3,
  ConnectionStatusLogout = -2,
  ConnectionStatusUnconnected = -1,
  ConnectionStatusConnecting = 0,
  ConnectionStatusConnected = 1,
  ConnectionStatusReceiveing = 2,
}

/** Up to `readTime` the user has read the conversation. */
interface ReadReceipt {
  userId: string
  conversation: Conversation
  readTime: number
}

/** The events of the chat client and what their listeners get. */
export interface WfcEvents {
  /** An own message was stored and is on its way; its status changes in place. */
  sendMsg: [message: Message]
  /** The file of an own message is being uploaded. */
  sendProgress: [messageId: number, uploaded: number, total: number]
  receiveMsg: [message: Message, hasMore: unknown]
  msgReceived: [receivedTimes: Record<string, number>]
  msgRead: [receipts: ReadReceipt[]]
  recallMsg: [operatorId: string, messageUid: Long]
  /** Gone for everybody. */
  msgDeleted: [messageUid: Long]
  /** Gone on this device. */
  deleteMsg: [messageId: number]
  msgStatusUpdate: [message: Message]
  connectionStatusChanged: [status: ConnectionStatus]
  connectToServer: []
  userInfosUpdate: [users: UserInfo[]]
  channelInfosUpdate: [channels: ChannelInfo[]]
  groupInfosUpdate: [groups: GroupInfo[]]
  groupMembersUpdate: [groupId: string, members: GroupMember[]]
  friendListUpdate: []
  friendRequestUpdate: []
  /** Draft, pin, mute or read state changed here. */
  conversationInfoUpdate: [info: ConversationInfo]
  /** The same, or the saved groups, changed on another device. */
  settingUpdate: []
  conferenceEvent: [event: unknown]
  onlineEvent: [states: UserOnlineState[]]
}
