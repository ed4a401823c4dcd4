import { markRaw, shallowReactive } from 'vue'
import { Config } from '@/config'
import { imStorage } from '@/platform/storage'
import type { UserOnlineState } from '@/wfc/client/userOnlineState'
import { ConnectionStatus } from '@/wfc/client/wfcEvent'
import wfc from '@/wfc/client/wfcManager'
import type { Conversation, GroupInfo, Message, UserInfo } from '@/wfc/model'
import type { ListedUser, ShownConversationInfo, ShownFriendRequest, ShownMessage, ShownSearchResult } from './records'

export interface PreviewItem {
  src: string
  thumb: string
  autoplay: boolean
}

export interface BigUpload {
  /** where the file will be found; names the upload */
  remoteUrl: string
  name: string
  size: number
  _sizeStr: string
  _fileIconName: string
  /** 1 uploading, 2 done, 3 failed */
  status: 1 | 2 | 3
  /** in whole per cent */
  progress: number
  abort?: () => void
}

export interface Download {
  /** `messageKey` of its message */
  key: string
  receivedBytes: number
  totalBytes: number
}

const noConversation = () => ({
  currentConversationInfo: null as ShownConversationInfo | null,
  conversationInfoList: [] as readonly ShownConversationInfo[],
  /** of the open chat, oldest first */
  currentConversationMessageList: [] as readonly ShownMessage[],
  /** 0: none */
  currentConversationOldestMessageId: 0,
  currentConversationOldestMessageUid: '0',
  /** up to when each of the others has received (read) the open chat */
  currentConversationDeliveries: null as ReadonlyMap<string, number> | null,
  currentConversationRead: null as ReadonlyMap<string, number> | null,
  isMessageReceiptEnable: false,
  inputtingUser: null as UserInfo | null,
  inputClearHandler: null as ReturnType<typeof setTimeout> | null,
  /** the user looks at the end of the open chat, so what arrives there comes into sight */
  shouldAutoScrollToBottom: true,
  previewMediaItems: [] as readonly PreviewItem[],
  previewMediaIndex: null as number | null,
  enableMessageMultiSelection: false,
  quotedMessage: null as Message | null,
  /** at which the open chat is shown instead of at its end; 0: none */
  soughtMessageId: 0,
  downloadingMessages: [] as readonly Download[],
  /** own messages whose file is on its way, with the part of it that has arrived, in per cent */
  uploadingMessages: new Map() as ReadonlyMap<number, number>,
  currentVoiceMessage: null as Message | null,
  /** the presence of whom the open chat is with; empty when unknown */
  onlineStatusDesc: '',
})

const noContacts = () => ({
  selfUserInfo: null as UserInfo | null,
  friendList: [] as readonly ListedUser[],
  favContactList: [] as readonly ListedUser[],
  favGroupList: [] as readonly GroupInfo[],
  /** newest first */
  friendRequestList: [] as readonly ShownFriendRequest[],
  unreadFriendRequestCount: 0,
  currentFriend: null as UserInfo | null,
  currentFriendRequest: null as ShownFriendRequest | null,
  currentGroup: null as GroupInfo | null,
  expandFriendList: true,
  expandFriendRequestList: false,
  expandGroup: false,
})

const noMisc = () => ({
  /** The app connects as soon as it starts */
  connectionStatus: ConnectionStatus.ConnectionStatusConnecting as ConnectionStatus,
  enableNotification: true,
  enableMinimize: imStorage.get('minimizable') === '1',
  enableNotificationMessageDetail: true,
  enableCloseWindowToExit: false,
  enableAutoLogin: false,
  uploadBigFiles: [] as readonly BigUpload[],
  wfc: markRaw(wfc),
  config: markRaw(Config),
  isRecording: false,
  userOnlineStateMap: new Map() as ReadonlyMap<string, UserOnlineState>,
})

const nothingPicked = () => ({
  users: [] as readonly UserInfo[],
  conversations: [] as readonly Conversation[],
  messages: [] as readonly Message[],
})

const noSearch = () => ({
  query: '',
  contactSearchResult: [] as readonly ListedUser[],
  groupSearchResult: [] as readonly GroupInfo[],
  conversationSearchResult: [] as readonly ShownSearchResult[],
  messageSearchResult: [] as readonly ShownMessage[],
  userSearchResult: [] as readonly UserInfo[],
  /** in which the user searches */
  conversation: null as Conversation | null,
})

/** Fields and lists of a part are replaced, never changed in place: so screens see every change, at no cost per record. */
const part = <T extends object>(initial: () => T): T & { _reset(): void } => {
  const state: T & { _reset(): void } = shallowReactive({
    ...initial(),
    _reset: () => void Object.assign(state, initial()),
  })
  return state
}

export const sharedConversationState = part(noConversation)
export const sharedContactState = part(noContacts)
export const sharedMiscState = part(noMisc)
export const sharedPickState = part(nothingPicked)
export const sharedSearchState = part(noSearch)

export function _reset(): void {
  clearTimeout(sharedConversationState.inputClearHandler ?? undefined)
  for (const state of [
    sharedConversationState,
    sharedContactState,
    sharedMiscState,
    sharedPickState,
    sharedSearchState,
  ])
    state._reset()
}
