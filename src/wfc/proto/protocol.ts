import { OPEN } from '../pluginAdapter'

/** What the browser's chat plugin and the chat server say to each other over the WebSocket. */

export interface ConversationKey {
  type: number
  target: string
  line: number
}

export interface Payload {
  type: number
  searchableContent?: string
  pushContent?: string
  pushData?: string
  content?: string
  binaryContent?: string
  localContent?: string
  mediaType?: number
  remoteMediaUrl?: string
  localMediaPath?: string
  mentionedType?: number
  mentionedTargets?: string[]
  extra?: string
}

export interface WireMessage {
  uid: string
  conversation: ConversationKey
  from: string
  /** empty: everybody in the conversation */
  to: string[]
  payload: Payload
  time: number
}

export interface Unread {
  unread: number
  unreadMention: number
  unreadMentionAll: number
}

/** What a user keeps about one conversation, the same on all of his devices. */
export interface ConversationState {
  conversation: ConversationKey
  top: number
  silent: boolean
  draft: string
  /** received messages up to this time are read */
  readTime: number
  /** messages up to this time are cleared and stay away */
  clearedTime: number
  /** out of the list until the next message */
  hidden: boolean
}

export type StatePatch = Partial<Omit<ConversationState, 'conversation'>>

export interface UserRecord {
  uid: string
  name: string
  displayName: string
  gender: number
  portrait: string
  mobile: string
  email: string
  address: string
  social: string
  extra: string
  type: number
  deleted: number
  updateDt: number
}

/** Somebody of whom no more than this is known. */
export const bareUser = (uid: string, displayName: string): UserRecord => ({
  uid,
  name: displayName,
  displayName,
  gender: 0,
  portrait: '',
  mobile: '',
  email: '',
  address: '',
  social: '',
  extra: '',
  type: 0,
  deleted: 0,
  updateDt: 0,
})

export interface GroupRecord {
  target: string
  name: string
  portrait: string
  owner: string
  type: number
  memberCount: number
  extra: string
  remark: string
  updateDt: number
  memberUpdateDt: number
  mute: number
  joinType: number
  privateChat: number
  searchable: number
  historyMessage: number
  maxMemberCount: number
}

export interface MemberRecord {
  groupId: string
  memberId: string
  alias: string
  extra: string
  type: number
  updateDt: number
  createDt: number
}

export interface Group {
  info: GroupRecord
  members: MemberRecord[]
  /** who has left or was removed */
  former?: MemberRecord[]
}

/** As the plugin lists them: former members keep an entry. */
export const memberEntries = ({ members, former = [] }: Group): MemberRecord[] => [
  ...members,
  ...former
    .filter((gone) => !members.some(({ memberId }) => memberId === gone.memberId))
    .map((gone) => ({ ...gone, type: MemberKind.removed })),
]

interface FriendRequestRecord {
  /** 0 sent, 1 received */
  direction: number
  target: string
  reason: string
  extra: string
  /** 0 waiting, 1 accepted, 3 denied */
  status: number
  readStatus: number
  timestamp: number
}

export interface Personal {
  friends: string[]
  favouriteUsers: string[]
  savedGroups: string[]
  aliases: Record<string, string>
  requests: FriendRequestRecord[]
}

export interface OnlineState {
  userId: string
  customState: number
  customText: string
  states: { platform: number; state: number; lastSeen: number }[]
}

/** One entry of a user's log. Every device applies the log in order, each entry once. */
export type Change =
  | { kind: 'message'; message: WireMessage; cid?: string }
  | { kind: 'content'; message: WireMessage; recalledBy?: string }
  | { kind: 'delete'; uid: string }
  | { kind: 'clear'; conversation: ConversationKey }
  | { kind: 'state'; state: ConversationState }
  | { kind: 'read'; conversation: ConversationKey; userId: string; time: number }
  | { kind: 'delivered'; users: Record<string, number> }
  | { kind: 'group'; group: Group }
  | { kind: 'personal'; personal: Personal; about: 'friends' | 'requests' | 'settings' }

export interface Snapshot {
  conversations: { state: ConversationState; unread: Unread; messages: WireMessage[]; reads: Record<string, number> }[]
  groups: Group[]
  users: UserRecord[]
  personal: Personal
  delivered: Record<string, number>
}

export interface LoginAnswer {
  /** names this life of the server: sequence numbers of another one mean nothing */
  epoch: string
  seq: number
  time: number
  changes: Change[]
  /** sent when the device knows nothing yet, or too little to continue from */
  snapshot?: Snapshot
}

export type GroupChange =
  | { kind: 'add'; members: string[]; extra: string }
  | { kind: 'kick'; members: string[] }
  | { kind: 'quit' }
  | { kind: 'dismiss' }
  | { kind: 'info'; field: number; value: string }
  | { kind: 'managers' | 'mute' | 'allow'; on: boolean; members: string[] }
  | { kind: 'alias' | 'memberExtra'; member: string; value: string }

export interface NewGroup {
  id: string
  type: number
  name: string
  portrait: string
  extra: string
  members: string[]
  memberExtra: string
}

/** Every call: what goes in, what comes back. */
export interface Calls {
  login: [
    { userId: string; token: string; clientId: string; platform: number; epoch: string; seq: number },
    LoginAnswer,
  ]
  ping: [Record<string, never>, void]
  send: [{ cid: string; conversation: ConversationKey; payload: Payload; to: string[] }, { uid: string; time: number }]
  recall: [{ uid: string }, void]
  remove: [{ uid: string }, void]
  rewrite: [{ uid: string; payload: Payload }, void]
  clear: [{ conversation: ConversationKey }, void]
  history: [{ conversation: ConversationKey; before: string; count: number; types: number[] }, WireMessage[]]
  message: [{ uid: string }, WireMessage]
  state: [{ conversation: ConversationKey; patch: StatePatch }, void]
  users: [{ ids: string[] }, UserRecord[]]
  searchUsers: [{ keyword: string; type: number }, UserRecord[]]
  group: [{ id: string }, Group]
  createGroup: [{ group: NewGroup; notice?: Payload }, { id: string }]
  changeGroup: [{ id: string; change: GroupChange; notice?: Payload }, void]
  requestFriend: [{ userId: string; reason: string; extra: string }, void]
  answerFriend: [{ userId: string; accept: boolean; extra: string }, void]
  readFriendRequests: [Record<string, never>, void]
  friendAlias: [{ userId: string; alias: string }, void]
  saveGroup: [{ groupId: string; on: boolean }, void]
  watch: [{ type: number; targets: string[] }, OnlineState[]]
  unwatch: [{ type: number; targets: string[] }, void]
}

export type CallName = keyof Calls
export type CallArguments<K extends CallName> = Calls[K][0]
export type CallAnswer<K extends CallName> = Calls[K][1]

export interface Request<K extends CallName = CallName> {
  id: number
  call: K
  args: CallArguments<K>
}

export type ServerText =
  | { id: number; answer?: unknown }
  | { id: number; error: number }
  | { seq: number; changes: Change[] }
  | { passing: WireMessage }
  | { online: OnlineState[] }
  | { kicked: true }

export const ErrorCode = {
  notConnected: 1,
  timeout: 2,
  uploadFailed: 3,
  fileGone: 4,
  badRequest: 10,
  tokenIncorrect: 11,
  notFound: 12,
  notAllowed: 13,
  muted: 14,
} as const

export const ConversationKind = { single: 0, group: 1, chatRoom: 2, channel: 3 } as const
const { Removed, Normal, Manager, Owner } = OPEN.memberTypes
export const MemberKind = { removed: Removed, normal: Normal, manager: Manager, owner: Owner, muted: 103, allowed: 104 }

/** Typing, unread sync, desktop login and call signalling: passed on to whoever is there, kept nowhere. */
const { Channel_Menu_Event, VOIP_Join_Call_Request, VOIP_Multi_Call_Ongoing } = OPEN.contentTypes
const openSignals = [Channel_Menu_Event, VOIP_Join_Call_Request, VOIP_Multi_Call_Ongoing]
const passing = new Set([31, 91, 94, 401, 402, 403, 404, 405, 407, 410, 411, ...openSignals])
export const isPassing = (type: number): boolean => passing.has(type)
/** What people say to each other counts as unread; the sentences about a group and call records do not. */
export const isCounted = (type: number): boolean => (type >= 1 && type <= 13) || type === 408

/** Of a conversation that its user has never touched. */
export const freshState = ({ type, target, line }: ConversationKey): ConversationState => ({
  conversation: { type, target, line },
  top: 0,
  silent: false,
  draft: '',
  readTime: 0,
  clearedTime: 0,
  hidden: false,
})

export const conversationId = ({ type, target, line }: ConversationKey): string => `${type}-${line}-${target}`

/** Ids are decimal texts above 2^53; the longer one is the greater. */
export const compareUid = (a: string, b: string): number => a.length - b.length || (a < b ? -1 : a > b ? 1 : 0)

export type Mention = 'unread' | 'unreadMention' | 'unreadMentionAll'

/** How a received message counts for a user. */
export function mentionOf({ mentionedType, mentionedTargets }: Payload, userId: string): Mention {
  if (mentionedType === 2) return 'unreadMentionAll'
  return mentionedType === 1 && mentionedTargets?.includes(userId) ? 'unreadMention' : 'unread'
}

/** Works also where a browser offers no `randomUUID`: on a phone that opens the development server by its address. */
export const randomId = (): string =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')
