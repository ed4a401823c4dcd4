/*
 * Links each message content type number to the class that reads and writes it, as a side effect
 * of loading the module. Three lists go into the shared `messageConfig` with one persist flag
 * each, and a last loop adds the types whose numbers the plugin supplies. `Message` later asks
 * `messageConfig` for the class of a payload's type and, when decoding fails, for its flag, so the
 * registrations must run before the first payload is read. Importing `messageConfig` from here
 * ensures that.
 */
import { OPEN } from '../pluginAdapter'
import * as calls from './callContents'
import * as cards from './cardContents'
import { CompositeMessageContent } from './compositeContent'
import * as groups from './groupNotifications'
import * as media from './mediaContents'
import { messageConfig } from './messageConfig'
import { UnknownMessageContent, type MessageContent } from './messageContent'
import * as notices from './notifications'
import * as rich from './richContents'
import { PTextMessageContent, TextMessageContent } from './textContents'
import { MessageContentType as T, PersistFlag } from './types'

/**
 * A class must be constructible without arguments, because a received content is first created
 * empty and then filled by its `decode`. `TextMessageContent` fits since its constructor
 * parameters all have defaults.
 */
type Contents = [T, new () => MessageContent][]

/** What people send, and what the firm tells them. */
const counted: Contents = [
  // Before Text, from which it derives: the first class that fits a content gives its type.
  [T.P_Text, PTextMessageContent],
  [T.Text, TextMessageContent],
  [T.Voice, media.VoiceMessageContent],
  [T.Image, media.ImageMessageContent],
  [T.Location, cards.LocationMessageContent],
  [T.File, media.FileMessageContent],
  [T.Video, media.VideoMessageContent],
  [T.Sticker, media.StickerMessageContent],
  [T.Link, cards.LinkMessageContent],
  [T.UserCard, cards.UserCardMessageContent],
  [T.Composite_Message, CompositeMessageContent],
  [T.Rich_Notification, rich.RichNotificationMessageContent],
  [T.Articles, rich.ArticlesMessageContent],
  [T.CONFERENCE_CONTENT_TYPE_INVITE, calls.ConferenceInviteMessageContent],
]

/** Sentences between the messages, and the record of a call. */
const kept: Contents = [
  [T.Unknown, UnknownMessageContent],
  [T.RecallMessage_Notification, notices.RecallMessageNotification],
  [T.DeleteMessage_Notification, notices.DeleteMessageNotification],
  [T.Tip_Notification, notices.TipNotification],
  [T.Friend_Greeting, notices.FriendGreetingMessageContent],
  [T.Friend_Added, notices.FriendAddedMessageContent],
  [T.CreateGroup_Notification, groups.CreateGroupNotification],
  [T.AddGroupMember_Notification, groups.AddGroupMemberNotification],
  [T.KickOffGroupMember_Visible_Notification, groups.KickOffGroupMemberVisibleNotification],
  [T.KickOffGroupMember_Notification, groups.KickOffGroupMemberNotification],
  [T.QuitGroup_Visible_Notification, groups.QuitGroupVisibleNotification],
  [T.QuitGroup_Notification, groups.QuitGroupNotification],
  [T.DismissGroup_Notification, groups.DismissGroupNotification],
  [T.TransferGroupOwner_Notification, groups.TransferGroupOwnerNotification],
  [T.ChangeGroupName_Notification, groups.ChangeGroupNameNotification],
  [T.ModifyGroupAlias_Notification, groups.ModifyGroupAliasNotification],
  [T.ChangeGroupPortrait_Notification, groups.ChangeGroupPortraitNotification],
  [T.MuteGroup_Notification, groups.MuteGroupNotification],
  [T.ChangeJoinType_Notification, groups.ChangeJoinTypeNotification],
  [T.ChangePrivateChat_Notification, groups.ChangePrivateChatNotification],
  [T.SetGroupManager_Notification, groups.SetGroupManagerNotification],
  [T.MuteGroupMember_Notification, groups.MuteGroupMemberNotification],
  [T.AllowGroupMember_Notification, groups.AllowGroupMemberNotification],
  [T.ModifyGroupExtra_Notification, groups.ModifyGroupExtraNotification],
  [T.ModifyGroupMemberExtra_Notification, groups.ModifyGroupMemberExtraNotification],
  [T.VOIP_CONTENT_TYPE_START, calls.CallStartMessageContent],
]

/** Signals between the clients. */
const passing: Contents = [
  [T.Mark_Unread_Sync, cards.MarkUnreadSyncMessageContent],
  [T.Typing, cards.TypingMessageContent],
  [T.PC_Login_Request, cards.PCLoginRequestMessageContent],
  [T.VOIP_CONTENT_TYPE_ACCEPT, calls.CallAcceptMessageContent],
  [T.VOIP_CONTENT_TYPE_END, calls.CallEndMessageContent],
  [T.VOIP_CONTENT_TYPE_SIGNAL, calls.CallSignalMessageContent],
  [T.VOIP_CONTENT_TYPE_MODIFY, calls.CallModifyMessageContent],
  [T.VOIP_CONTENT_TYPE_ACCEPT_T, calls.CallAcceptTMessageContent],
  [T.VOIP_CONTENT_TYPE_ADD_PARTICIPANT, calls.CallAddParticipantMessageContent],
  [T.VOIP_CONTENT_TYPE_MUTE_VIDEO, calls.CallMuteVideoMessageContent],
  [T.CONFERENCE_CONTENT_TYPE_CHANGE_MODE, calls.ConferenceChangeModeMessageContent],
  [T.CONFERENCE_CONTENT_TYPE_KICKOFF_MEMBER, calls.ConferenceKickoffMemberMessageContent],
]

/**
 * Enters a whole list under one flag, in list order, which is what keeps `P_Text` ahead of `Text`.
 */
function register(flag: PersistFlag, contents: Contents): void {
  // Indexing the numeric enum by value gives the member's name back, so `T.Text` is registered as
  // 'Text'. Two members with the same number would both get the name of the later one.
  for (const [type, clazz] of contents) messageConfig.registerMessageContent(T[type], flag, type, clazz)
}

// The flag also decides what becomes of a content that cannot be decoded. `readContent` keeps the
// first two groups as an unknown message and drops the third, so a broken Image stays in the chat
// while a broken Typing gives null. Moving a type to another list changes this too.
register(PersistFlag.Persist_And_Count, counted)
register(PersistFlag.Persist, kept)
register(PersistFlag.Transparent, passing)

// These numbers are not in the enum but come from the plugin, so each row is keyed by name and
// carries its own flag. `as const` keeps the names literal, so that they can be checked as keys of
// `OPEN.contentTypes`.
for (const [name, flag, clazz] of [
  ['Channel_Menu_Event', PersistFlag.Transparent, cards.ChannelMenuEventMessageContent],
  ['StartSecretChat_Notification', PersistFlag.Persist, notices.StartSecretChatNotification],
  ['VOIP_Join_Call_Request', PersistFlag.Transparent, calls.VoipJoinCallRequestMessageContent],
  ['VOIP_Multi_Call_Ongoing', PersistFlag.Transparent, calls.VoipMultiCallOngoingMessageContent],
] as const) {
  const type = OPEN.contentTypes[name]
  // A type for which the plugin has no number is left out, instead of being registered under
  // undefined. The comparison is with undefined, so a number 0 would still be registered.
  if (type !== undefined) messageConfig.registerMessageContent(name, flag, type, clazz)
}

export { messageConfig }
