import type { ChannelInfo, GroupInfo, GroupMember, SecretChatState, UserInfo } from './model'

/** What message contents and contact records ask of the chat client. It hands itself in, so that they need not import it. */
export interface NameSource {
  getUserId(): string
  getUserInfo(userId: string, refresh?: boolean, groupId?: string): UserInfo
  getUserDisplayName(userId: string): string
  getGroupMemberDisplayName(groupId: string, userId: string): string
  getGroupInfo(groupId: string, refresh?: boolean): GroupInfo
  getGroupMembers(groupId: string, refresh?: boolean): GroupMember[]
  getChannelInfo(channelId: string, refresh?: boolean): ChannelInfo
  getSecretChatInfo(target: string): { state: SecretChatState } | undefined
}

let source: NameSource | undefined

export function setNameSource(names: NameSource): void {
  source = names
}

export function names(): NameSource {
  if (!source) throw new Error('The chat client has not been loaded: nobody knows the names of users and groups')
  return source
}
