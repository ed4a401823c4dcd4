/*
 * Answers searches from the lists in the shared state and from the chat client, and keeps the
 * results of the search page. Contacts and groups go through one matcher, which compares names and
 * their pinyin; conversations of the list have a filter of their own that ignores case.
 * `setSearchQuery` runs the searches at once, one after the other, and puts their results into
 * `sharedSearchState`.
 */
import { initials, pinyin } from '@/util/pinyin'
import { unique } from '@/util/list'
import wfc from '@/wfc/client/wfcManager'
import { ConversationType, GroupInfo, type Conversation } from '@/wfc/model'
import { getConversationInfo } from './conversationList'
import { patchMessages } from './patches'
import type { ListedUser, ShownConversationInfo, ShownMessage, ShownSearchResult } from './records'
import {
  sharedContactState as contact,
  sharedConversationState as conversation,
  sharedSearchState as state,
} from './state'

/** Tells whether one of the texts contains the query as typed or in pinyin. */
function matcher(query: string): (...texts: string[]) => boolean {
  // With the pinyin of the query, a name in other characters is found too when its pinyin contains
  // the same sounds. Case counts here.
  const words = [query, pinyin(query)]
  return (...texts) => texts.some((text) => words.some((word) => text.includes(word)))
}

/** By name, pinyin or initials. */
export function filterUsers(users: readonly ListedUser[], query: string): readonly ListedUser[] {
  // A blank query gives back the very list it was handed, not a copy.
  if (!query.trim()) return users
  const matches = matcher(query)
  return users.filter(({ _displayName, _pinyin, _firstLetters }) => matches(_displayName, _pinyin, _firstLetters))
}

/**
 * Whoever is in both lists is shown once.
 */
export const filterContact = (query: string): readonly ListedUser[] =>
  filterUsers(unique([...contact.favContactList, ...contact.friendList], 'uid'), query)

function filterGroups(groups: readonly GroupInfo[], query: string): GroupInfo[] {
  const matches = matcher(query)
  return groups.filter(({ name }) => matches(name, pinyin(name)))
}

export const filterFavGroup = (query: string): GroupInfo[] => filterGroups(contact.favGroupList, query)

/** Saved groups and those with a conversation. */
export function filterGroupConversation(query: string): GroupInfo[] {
  // Users and channels drop out here, as do rows without a `_target`, such as those of chat rooms.
  const listed = conversation.conversationInfoList.flatMap(({ conversation: { _target } }) =>
    _target instanceof GroupInfo ? [_target] : [],
  )
  return filterGroups(unique([...contact.favGroupList, ...listed], 'target'), query)
}

export function filterConversation(query: string): ShownConversationInfo[] {
  // For example, ' Team' becomes 'team' and finds 'TEAM 1'. A blank query keeps every row, since
  // each text contains the empty one.
  const wanted = query.trim().toLowerCase()
  return conversation.conversationInfoList.filter(({ conversation: { _target } }) => {
    const name = _target?._displayName ?? ''
    return [name.toLowerCase(), pinyin(name), initials(name)].some((text) => text.includes(wanted))
  })
}

export const searchConversation = (
  keyword: string,
  types = [ConversationType.Single, ConversationType.Group, ConversationType.ChatRoom],
  lines = [0, 1, 2],
): ShownSearchResult[] =>
  wfc
    .searchConversation(keyword, types, lines)
    .map((result) => Object.assign(result, { _conversationInfo: getConversationInfo(result.conversation) }))

/** Newest first, as they are looked for. */
export const searchMessage = (where: Conversation, keyword: string): ShownMessage[] =>
  patchMessages(wfc.searchMessage(where, keyword)).reverse()

export function setSearchQuery(query: string): void {
  state.query = query
  if (query) {
    state.contactSearchResult = filterContact(query)
    state.groupSearchResult = filterGroupConversation(query)
    state.conversationSearchResult = searchConversation(query)
  } else {
    state.contactSearchResult = []
    state.groupSearchResult = []
    state.conversationSearchResult = []
    // Not filled by this function: while a query is typed, these two keep what others put there,
    // and only an emptied query clears them.
    state.messageSearchResult = []
    state.userSearchResult = []
  }
}
