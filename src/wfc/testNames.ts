/*
 * Answers name lookups in tests from a fixed table of three people, with groups, channels and
 * secret chats that are the same whatever is asked.
 */
import { GroupInfo, SecretChatState, UserInfo } from './model'
import type { NameSource } from './names'

const people: Record<string, string> = { u1: '甲', u2: '乙', u3: '丙' }

/** The names that tests see; the signed-in user is "me". */
export const testNames: NameSource = {
  getUserId: () => 'me',
  getUserInfo: (uid) => new UserInfo({ uid, displayName: people[uid] ?? '' }),
  getUserDisplayName: (id) => `用户${people[id]}`,
  // An unknown id comes back as itself, while getUserInfo gives it an empty displayName.
  getGroupMemberDisplayName: (_group, id) => people[id] ?? id,
  getGroupInfo: () => new GroupInfo({ name: '项目部' }),
  getGroupMembers: () => [],
  getChannelInfo: () => ({ name: '公告' }),
  getSecretChatInfo: () => ({ state: SecretChatState.Canceled }),
}
