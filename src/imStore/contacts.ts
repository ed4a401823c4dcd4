/*
 * Turns the client's users, groups and friend requests into the lists that the contact screens
 * read from the shared contact state. Users pass through describe, which adds a name to show, a
 * sort key and a category, and are then sorted. The loaders replace a whole list at a time, so
 * they can be run again after any change. The setters and toggles at the end only change what is
 * selected or unfolded.
 */
import { initials, pinyin } from '@/util/pinyin'
import wfc from '@/wfc/client/wfcManager'
import { ConversationType, UserInfo, type Conversation } from '@/wfc/model'
import { named } from './patches'
import { getUserOnlineState } from './presence'
import type { ListedUser, NamedUser, ShownFriendRequest } from './records'
import { sharedContactState as state } from './state'

const MOST_REQUESTS = 20
/**
 * Lower case only: a capital or a digit counts as no letter and ends up under '#'.
 */
const isLetter = (letter: string | undefined): boolean => letter !== undefined && /^[a-z]$/.test(letter)

/** Letters first and in the order of the alphabet, everything else behind them. */
const byPinyin = (a: ListedUser, b: ListedUser): number => a.__sortPinyin.localeCompare(b.__sortPinyin)

/**
 * The prefix of the sort key keeps letters ahead of the rest. Pinyin 'zhang' gives the key
 * 'azhang' and category 'z'; '7up' gives 'z7up' and '#'. An empty name gives 'z' and '#', so it
 * stands behind the letters too.
 */
function describe(info: UserInfo, groupId: string): ListedUser {
  const user = named(info, groupId)
  const { _displayName } = user
  const _pinyin = pinyin(_displayName)
  const letter = _pinyin[0]
  return Object.assign(user, {
    _pinyin,
    __sortPinyin: (isLetter(letter) ? 'a' : 'z') + _pinyin,
    _firstLetters: initials(_displayName),
    _category: letter && isLetter(letter) ? letter : '#',
    _userOnlineStatusDesc: getUserOnlineState(user.uid),
  })
}

export const _patchAndSortUserInfos = (users: UserInfo[], groupId = '', compare = byPinyin): ListedUser[] =>
  users.map((user) => describe(user, groupId)).sort(compare)

export function _loadSelfUserInfo(): void {
  state.selfUserInfo = wfc.getUserInfo(wfc.getUserId())
}

export function _loadFriendList(): void {
  state.friendList = _patchAndSortUserInfos(wfc.getUserInfos(wfc.friendIds()))
}

export function _loadFavContactList(): void {
  state.favContactList = _patchAndSortUserInfos(wfc.getUserInfos(wfc.favouriteUserIds()))
}

export function _loadFavGroupList(): void {
  state.favGroupList = wfc.savedGroupIds().map((id) => wfc.getGroupInfo(id))
}

export function _loadFriendRequest(): void {
  // Newest first, and a request without a timestamp counts as 0 and sinks to the end. The cut
  // comes after the sort, so the 20 that stay are the latest.
  const requests = wfc
    .getIncommingFriendRequest()
    .sort((a, b) => (b.timestamp ?? 0) - (a.timestamp ?? 0))
    .slice(0, MOST_REQUESTS)
  const users = wfc.getUserInfos(requests.map(({ target = '' }) => target))
  state.friendRequestList = requests.map((request): ShownFriendRequest =>
    Object.assign(request, { _target: users.find(({ uid }) => uid === request.target) }),
  )
  // Asked of the client, not counted from the shortened list.
  state.unreadFriendRequestCount = wfc.getUnreadFriendRequestCount()
}

/** In the order of the ids; with a group, under the names that they have there. */
export const getUserInfos = (userIds: string[], groupId: string): NamedUser[] =>
  wfc.getUserInfos(userIds, groupId).map((user) => named(user, groupId))

/** In the order of the group unless sorted. */
export function getGroupMemberUserInfos(groupId: string, includeSelf = true, sortByPinyin = false): ListedUser[] {
  const self = wfc.getUserId()
  const ids = wfc.getGroupMemberIds(groupId).filter((id) => includeSelf || id !== self)
  const members = wfc.getUserInfos(ids, groupId)
  // Passing undefined brings in the default comparison, byPinyin. A comparison that gives 0 for
  // any pair leaves the order alone, because sort is stable.
  return _patchAndSortUserInfos(members, groupId, sortByPinyin ? undefined : () => 0)
}

export function getConversationMemberUsrInfos({ type, target }: Conversation): ListedUser[] {
  if (type === ConversationType.Group) return getGroupMemberUserInfos(target)
  if (type !== ConversationType.Single) return []
  // In a chat with oneself both ids are the same, and the Set lists that user once.
  return _patchAndSortUserInfos(wfc.getUserInfos([...new Set([wfc.getUserId(), target])]))
}

export function setCurrentFriend(user: UserInfo | null): void {
  state.currentFriend = user
}

export function setCurrentFriendRequest(request: ShownFriendRequest | null): void {
  state.currentFriendRequest = request
}

export function toggleFriendRequestList(): void {
  state.expandFriendRequestList = !state.expandFriendRequestList
}

export function toggleGroupList(): void {
  state.expandGroup = !state.expandGroup
}

export function toggleFriendList(): void {
  state.expandFriendList = !state.expandFriendList
}
