import type {
  ChannelInfo,
  Conversation,
  ConversationInfo,
  ConversationSearchResult,
  FileRecord,
  FriendRequest,
  GroupInfo,
  Message,
  UserInfo,
} from '@/wfc/model'

/** Records of the chat client with what the screens show of them; the store adds it. */

export type NamedUser = UserInfo & { _displayName: string }

/** A user in a list that can be sorted, filtered and grouped by letters. */
export type ListedUser = NamedUser & {
  _pinyin: string
  __sortPinyin: string
  _firstLetters: string
  /** a letter, or "#" */
  _category: string
  _userOnlineStatusDesc: string
}

export type ShownMessage = Message & {
  _from: NamedUser
  /** its time stands above it */
  _showTime?: boolean
  _timeStr: string
}

/** Whom a conversation is with: a user, a group or a channel. */
export type Target = (UserInfo | GroupInfo | ChannelInfo) & { _displayName: string; _isFav?: boolean }

export type ShownConversationInfo = Omit<ConversationInfo, 'conversation'> & {
  conversation: Conversation & { _target?: Target }
  _timeStr: string
  /** with the mentions */
  _unread: number
}

export type ShownFriendRequest = FriendRequest & { _target?: UserInfo }
export type ShownSearchResult = ConversationSearchResult & { _conversationInfo: ShownConversationInfo }

export type ShownFileRecord = FileRecord &
  Record<'_userDisplayName' | '_conversationDisplayName' | '_timeStr' | '_sizeStr' | '_fileIconName', string>
