/*
 * Asks the native plugin about users, friends, groups and channels and turns its JSON answers into
 * model objects. A method with a return value parses the answer at once, one with callbacks when
 * the plugin calls back. Group changes collect their last four arguments in an `Ending`, which
 * `sent` brings into the order and form the plugin takes. Failures pass through one of two
 * wrappers: `realFailure` holds back code 0, `code` hands every code on. No record is kept here,
 * so each call asks the plugin again.
 */
import { publicFile } from '@/config'
import type { MessageContent } from '../messages'
import {
  ChannelInfo,
  ChatroomInfo,
  FriendRequest,
  GroupInfo,
  GroupMember,
  GroupMemberType,
  GroupType,
  ModifyGroupInfoType,
  UnknownUserInfo,
  UserInfo,
  UserSearchType,
  type SecretChatState,
} from '../model'
import { MessageClient } from './messageClient'
import {
  nativeClient,
  notificationJson,
  parse,
  parseKnown,
  parseList,
  readAll,
  realFailure,
  type Failure,
} from './nativeClient'

type Done = () => void
/** How every change of a group ends. */
type Ending = [lines?: number[], notification?: MessageContent, success?: Done, failure?: Failure]

/** The system's own channels, for as long as the plugin has no record of them. */
const systemChannels: Record<string, [name: string, picture: string]> = {
  NoticeChannel: ['公告', 'notice'],
  TaskChannel: ['任务', 'task'],
  actChannel: ['审批', 'act'],
  systemNoticeChannel: ['系统通知', 'sysNotice'],
  riskWarnChannel: ['风险预警', 'risk_warn'],
}

function knownChannel(channelId: string): ChannelInfo {
  const channel = systemChannels[channelId]
  // An id outside the table still gets a usable object; the fields not given here are left to
  // `ChannelInfo`.
  if (!channel) return new ChannelInfo({ channelId, name: '频道', portrait: '' })
  const [name, picture] = channel
  const portrait = publicFile(`static/${picture}.png`)
  return new ChannelInfo({ channelId, name, portrait, desc: '', owner: channelId, status: 31, extra: '' })
}

/** Users, friends, groups and channels. Every group operation may bring its own notification into the group. */
export class PeopleClient extends MessageClient {
  // --- users

  /** Never nothing: a user whom nobody knows has a placeholder, and his record comes later as an event. */
  getUserInfo(userId: string, refresh = false, groupId = ''): UserInfo {
    // `parseKnown` gives undefined for an empty text and for a JSON null alike, so both end in the
    // placeholder.
    const record = parseKnown<Partial<UserInfo>>(nativeClient().getUserInfo(userId, refresh, groupId))
    return record ? new UserInfo(record) : new UnknownUserInfo(userId)
  }

  /** One for each id, in their order. */
  getUserInfos(userIds: string[], groupId = ''): UserInfo[] {
    // The answer is indexed by uid because it need not hold every id or keep their order. If only
    // b is known, ['a', 'b'] gives a placeholder for a, then the record of b. An id asked for
    // twice gets the same object twice if it is known.
    const users = readAll(UserInfo, nativeClient().getUserInfos(userIds, groupId))
    const known = new Map(users.map((user) => [user.uid, user]))
    return userIds.map((id) => known.get(id) ?? new UnknownUserInfo(id))
  }

  /**
   * The answer comes only through the callbacks. Without `success` it is not even parsed, because
   * an optional call skips its arguments too.
   */
  getUserInfoEx(userId: string, refresh: boolean, success?: (user: UserInfo) => void, failure?: Failure): void {
    nativeClient().getUserInfoEx(
      userId,
      refresh,
      (json) => success?.(new UserInfo(parse<Partial<UserInfo>>(json))),
      realFailure(failure),
    )
  }

  getUserDisplayName(userId: string): string {
    return this.getUserDisplayNameEx(this.getUserInfo(userId))
  }

  /**
   * The first name that is not empty wins. `||` matters here: an alias of '' must fall through to
   * the display name, which `??` would not do. The uid comes last, so a user without names still
   * shows something.
   */
  getUserDisplayNameEx({ friendAlias, displayName, uid }: UserInfo): string {
    return friendAlias || displayName || uid
  }

  /**
   * The group id goes along with the question, because the alias in that group is one of the names
   * tried afterwards.
   */
  getGroupMemberDisplayName(groupId: string, userId: string): string {
    return this.getGroupMemberDisplayNameEx(this.getUserInfo(userId, false, groupId))
  }

  /**
   * A friend's alias outranks the name he has chosen in the group, and that outranks his general
   * display name.
   */
  getGroupMemberDisplayNameEx({ friendAlias, groupAlias, displayName, uid }: UserInfo): string {
    return friendAlias || groupAlias || displayName || uid
  }

  /**
   * `success` gets the keyword back with the hits, so a caller with several searches under way can
   * tell which one an answer belongs to.
   */
  searchUser(
    keyword: string,
    searchType = UserSearchType.General,
    page = 0,
    success?: (keyword: string, users: UserInfo[]) => void,
    failure?: Failure,
  ): void {
    nativeClient().searchUser(
      keyword,
      searchType,
      page,
      (json) => success?.(keyword, readAll(UserInfo, json)),
      realFailure(failure),
    )
  }

  // --- friends

  friendIds(): string[] {
    // An empty answer becomes an empty list, so callers can loop without a check.
    return parseList(nativeClient().friendIds())
  }

  favouriteUserIds(): string[] {
    return parseList(nativeClient().favouriteUserIds())
  }

  isMyFriend(userId: string): boolean {
    return nativeClient().isMyFriend(userId)
  }

  setFriendAlias(userId: string, alias: string, success?: Done, failure?: Failure): void {
    nativeClient().setFriendAlias(userId, alias, () => success?.(), realFailure(failure))
  }

  /**
   * `code` is used here, not `realFailure`: a failure with code 0 also reaches the caller.
   */
  sendFriendRequest(userId: string, reason: string, extra = '', success?: Done, failure?: Failure): void {
    nativeClient().sendFriendRequest(userId, reason, extra, () => success?.(), code(failure))
  }

  handleFriendRequest(userId: string, accept: boolean, extra = '', success?: Done, failure?: Failure): void {
    nativeClient().handleFriendRequest(userId, accept, extra, () => success?.(), code(failure))
  }

  getIncommingFriendRequest(): FriendRequest[] {
    return readAll(FriendRequest, nativeClient().getIncommingFriendRequest())
  }

  getUnreadFriendRequestCount(): number {
    return nativeClient().getUnreadFriendRequestCount()
  }

  clearUnreadFriendRequestStatus(): void {
    nativeClient().clearUnreadFriendRequestStatus()
  }

  // --- groups

  /** Never nothing: a group that is not known here has a placeholder. */
  getGroupInfo(groupId: string, refresh = false): GroupInfo {
    const record = parseKnown<Partial<GroupInfo>>(nativeClient().getGroupInfo(groupId, refresh))
    // The placeholder carries only the id and a general name. Since the id is in `target`, the
    // caller can still open or refresh the group with it.
    return new GroupInfo(record ?? { target: groupId, name: '群聊' })
  }

  getGroupInfoEx(groupId: string, refresh: boolean, success?: (group: GroupInfo) => void, failure?: Failure): void {
    nativeClient().getGroupInfoEx(
      groupId,
      refresh,
      (json) => success?.(new GroupInfo(parse<Partial<GroupInfo>>(json))),
      realFailure(failure),
    )
  }

  /**
   * The list is unfiltered and can hold members of type `Removed`. For those who are in the group
   * now, `getGroupMemberIds` and `getGroupMember` go through `presentMembers`.
   */
  getGroupMembers(groupId: string, refresh = false): GroupMember[] {
    return readAll(GroupMember, nativeClient().getGroupMembers(groupId, refresh))
  }

  getGroupMembersEx(
    groupId: string,
    refresh: boolean,
    success?: (members: GroupMember[]) => void,
    failure?: Failure,
  ): void {
    nativeClient().getGroupMembersEx(
      groupId,
      refresh,
      (json) => success?.(readAll(GroupMember, json)),
      realFailure(failure),
    )
  }

  /** The plugin's list also holds those who were removed. */
  private presentMembers(groupId: string, refresh = false): GroupMember[] {
    return this.getGroupMembers(groupId, refresh).filter(({ type }) => type !== GroupMemberType.Removed)
  }

  getGroupMemberIds(groupId: string, refresh = false): string[] {
    return this.presentMembers(groupId, refresh).map(({ memberId }) => memberId)
  }

  /**
   * Somebody who was removed gives undefined, even where `getGroupMembers` still lists him. Each
   * call reads and parses the whole list, so many lookups in one group are cheaper on a list
   * fetched once.
   */
  getGroupMember(groupId: string, memberId: string): GroupMember | undefined {
    return this.presentMembers(groupId).find((member) => member.memberId === memberId)
  }

  savedGroupIds(): string[] {
    return parseList(nativeClient().savedGroupIds())
  }

  isFavGroup(groupId: string): boolean {
    return nativeClient().isFavGroup(groupId)
  }

  setFavGroup(groupId: string, saved: boolean, success?: Done, failure?: Failure): void {
    nativeClient().setFavGroup(groupId, saved, () => success?.(), code(failure))
  }

  /** The current user is always a member of the group he creates. */
  createGroup(
    groupId: string | null | undefined,
    groupType: GroupType,
    name: string,
    portrait: string | null | undefined,
    groupExtra = '',
    memberIds: string[] = [],
    memberExtra = '',
    lines = [0],
    notification?: MessageContent,
    success?: (groupId: string) => void,
    failure?: Failure,
  ): void {
    // The user is added only if he is missing, so he is not listed twice. The list is copied, not
    // extended in place, because it belongs to the caller: for user me, ['a', 'b'] goes out as
    // ['a', 'b', 'me'].
    const members = memberIds.includes(this.userId) ? memberIds : [...memberIds, this.userId]
    nativeClient().createGroup(
      groupId ?? '',
      groupType,
      name,
      portrait ?? '',
      groupExtra,
      members,
      memberExtra,
      lines,
      notificationJson(notification),
      (id) => success?.(id),
      code(failure),
    )
  }

  /**
   * The default of `memberExtra` covers only undefined; the `??` below also turns null into an
   * empty text.
   */
  addGroupMembers(groupId: string, memberIds: string[], memberExtra: string | null = '', ...ending: Ending): void {
    nativeClient().addGroupMembers(groupId, memberIds, memberExtra ?? '', ...sent(ending))
  }

  kickoffGroupMembers(groupId: string, memberIds: string[], ...ending: Ending): void {
    nativeClient().kickoffGroupMembers(groupId, memberIds, ...sent(ending))
  }

  setGroupManager(groupId: string, isSet: boolean, memberIds: string[] = [], ...ending: Ending): void {
    nativeClient().setGroupManager(groupId, isSet, memberIds, ...sent(ending))
  }

  /** `isAllow` chooses what `flag` switches: the right to speak in a muted group, or the muting of single members. */
  muteOrAllowGroupMembers(
    groupId: string,
    flag: boolean,
    isAllow: boolean,
    memberIds: string[] = [],
    ...[lines, notification, success, failure]: Ending
  ): void {
    if (isAllow) {
      // `failure` is wrapped so that it hears of a refused permission without a code. The other
      // branch passes the code on.
      const ending = sent([lines, notification, success, () => failure?.()])
      nativeClient().allowGroupMember(groupId, flag, memberIds, ...ending)
    } else {
      const ending = sent([lines, notification, success, failure])
      nativeClient().muteGroupMember(groupId, flag, memberIds, ...ending)
    }
  }

  quitGroup(groupId: string, ...ending: Ending): void {
    nativeClient().quitGroup(groupId, ...sent(ending))
  }

  dismissGroup(groupId: string, ...ending: Ending): void {
    nativeClient().dismissGroup(groupId, ...sent(ending))
  }

  modifyGroupInfo(groupId: string, type: ModifyGroupInfoType, newValue: string, ...ending: Ending): void {
    nativeClient().modifyGroupInfo(groupId, type, newValue, ...sent(ending))
  }

  /** The current user's own name in the group. */
  modifyGroupAlias(groupId: string, alias: string, ...ending: Ending): void {
    nativeClient().modifyGroupAlias(groupId, alias, ...sent(ending))
  }

  modifyGroupMemberAlias(groupId: string, memberId: string, alias: string, ...ending: Ending): void {
    nativeClient().modifyGroupMemberAlias(groupId, memberId, alias, ...sent(ending))
  }

  modifyGroupMemberExtra(groupId: string, memberId: string, extra: string, ...ending: Ending): void {
    nativeClient().modifyGroupMemberExtra(groupId, memberId, extra, ...sent(ending))
  }

  // --- channels, chat rooms, secret chats

  /** Never nothing. */
  getChannelInfo(channelId: string, refresh = false): ChannelInfo {
    const client = nativeClient()
    // An empty answer is followed by a second question with refresh set. Only if that is empty too
    // does `knownChannel` step in.
    const json = client.getChannelInfo(channelId, refresh) || client.getChannelInfo(channelId, true)
    return json ? new ChannelInfo(parse<Partial<ChannelInfo>>(json)) : knownChannel(channelId)
  }

  getChatroomInfo(
    chatroomId: string,
    updateDt: number,
    success?: (chatroom: ChatroomInfo) => void,
    failure?: Failure,
  ): void {
    nativeClient().getChatroomInfo(
      chatroomId,
      updateDt,
      (json) => success?.(new ChatroomInfo(parse<Partial<ChatroomInfo>>(json))),
      code(failure),
    )
  }

  /**
   * The members have no model class: `success` gets the parsed JSON as it is, typed unknown, and
   * must check its shape itself.
   */
  getChatroomMemberInfo(
    chatroomId: string,
    maxCount: number,
    success?: (members: unknown) => void,
    failure?: Failure,
  ): void {
    nativeClient().getChatroomMemberInfo(chatroomId, maxCount, (json) => success?.(parse(json)), code(failure))
  }

  /**
   * Has no placeholder, unlike the group and channel queries: an empty answer gives undefined,
   * which the caller has to handle.
   */
  getSecretChatInfo(target: string): { state: SecretChatState } | undefined {
    const json = nativeClient().getSecretChatInfo(target)
    return json ? parse(json) : undefined
  }
}

/**
 * Makes a callback that the plugin can call whether or not the caller gave a `failure`. As a
 * constant below the class it exists only after the module has run, which is enough because
 * methods read it when called.
 */
const code =
  (failure?: Failure) =>
  (value: number): void =>
    failure?.(value)

/**
 * Fills the gaps of an ending and keeps the order the plugin expects after the operation's own
 * arguments. An empty ending becomes line list [0], the notification text '""' and two callbacks
 * that do nothing. An explicit empty list of lines stays empty, since the default replaces only
 * undefined.
 */
const sent = ([lines = [0], notification, success, failure]: Ending) =>
  [lines, notificationJson(notification), () => success?.(), code(failure)] as const
