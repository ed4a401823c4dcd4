export class UserInfo {
  uid = ''
  name = ''
  displayName = ''
  /** The alias in the group for which the record was fetched. */
  groupAlias = ''
  /** The alias that the current user gave this user. */
  friendAlias = ''
  gender = 0
  portrait = ''
  mobile = ''
  email = ''
  address = ''
  social = ''
  /** JSON text with `posFullName`, `phoneOffice`, `dpt` and `ogn`. */
  extra = ''
  type = 0
  deleted = 0
  updateDt = 0

  constructor(record: Partial<UserInfo> = {}) {
    Object.assign(this, record)
  }
}

/** Stands for a user of whom the client has no record. */
export class UnknownUserInfo extends UserInfo {
  constructor(uid: string) {
    super({ uid, name: '用户', displayName: '用户' })
  }
}

export enum UserSearchType {
  General = 0,
  NameOrMobile = 1,
  Name = 2,
  Mobile = 3,
}

export enum ModifyMyInfoType {
  Modify_DisplayName = 0,
  Modify_Portrait = 1,
  Modify_Gender = 2,
  Modify_Mobile = 3,
  Modify_Email = 4,
  Modify_Address = 5,
  Modify_Company = 6,
  Modify_Social = 7,
  Modify_Extra = 8,
}

/** The per-user settings that the server keeps and syncs. */
export enum UserSettingScope {
  ConversationSilent = 1,
  GlobalSilent = 2,
  ConversationTop = 3,
  HiddenNotificationDetail = 4,
  GroupHideNickname = 5,
  FavoriteGroup = 6,
  Conversation_Sync = 7,
  My_Channel = 8,
  Listened_Channel = 9,
  UserSettingPCOnline = 10,
  UserSettingConversationReaded = 11,
  WebOnline = 12,
  DisableReceipt = 13,
  FavoriteUser = 14,
  MuteWhenPCOnline = 15,
  LinesReaded = 16,
  NoDisturbing = 17,
  ConversationClearMessage = 18,
  ConversationDraft = 19,
  DisableSyncDraft = 20,
  VoipSilent = 21,
  PttReserved = 22,
  CustomState = 23,
  /** The first number free for scopes of our own. */
  kUserSettingCustomBegin = 1000,
}
