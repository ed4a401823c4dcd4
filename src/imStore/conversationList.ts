import { computed } from 'vue'
import { platform } from '@/config'
import wfc from '@/wfc/client/wfcManager'
import { ConversationType, type Conversation } from '@/wfc/model'
import { _patchConversationInfo } from './patches'
import { _patchCurrentConversationOnlineStatus } from './presence'
import type { ShownConversationInfo } from './records'
import { sharedConversationState as state } from './state'

const LISTED = [ConversationType.Single, ConversationType.Group, ConversationType.Channel]
const LINES = [0]

/** Names a conversation among all others. */
export const conversationKey = ({ target, type, line }: Conversation): string => `${target}-${type}-${line}`

/** What badges count: neither muted conversations nor mentions. */
export const unreadOf = (rows: readonly ShownConversationInfo[]): number =>
  rows.reduce((sum, { isSilent, unreadCount }) => sum + (isSilent ? 0 : unreadCount.unread), 0)

/** What the list shows: suppliers do not see the channel that tells the firm's staff of approvals. */
export const shownConversations = computed(() =>
  state.conversationInfoList.filter(
    ({ conversation }) => platform === 'app_saas' || conversation._target?._displayName !== '审批',
  ),
)

/** The row of a conversation, also of one without messages. */
export const getConversationInfo = (conversation: Conversation): ShownConversationInfo =>
  _patchConversationInfo(wfc.getConversationInfo(conversation))

function show(rows: ShownConversationInfo[]): void {
  const open = state.currentConversationInfo?.conversation
  const row = open && rows.find(({ conversation }) => conversation.equal(open))
  if (row && row !== state.currentConversationInfo) {
    state.currentConversationInfo = row
    _patchCurrentConversationOnlineStatus()
  }
  state.conversationInfoList = rows
}

// --- changes, drawn once for a burst of them

const touched = new Map<string, Conversation>()
let whole = false
let waiting: ReturnType<typeof setTimeout> | undefined

export function cancelRefresh(): void {
  clearTimeout(waiting)
  waiting = undefined
  whole = false
  touched.clear()
}

export function _loadConversationList(types = LISTED, lines = LINES): void {
  cancelRefresh()
  show(wfc.getConversationList(types, lines).map(_patchConversationInfo))
}

export const _loadDefaultConversationList = (): void => _loadConversationList()

/** Pinned ones stand first, then the newest, as the client orders them. */
const standsBefore = (row: ShownConversationInfo, other: ShownConversationInfo): boolean =>
  row.isTop === other.isTop ? row.timestamp >= other.timestamp : row.isTop > other.isTop

function refresh(): void {
  if (whole) return _loadDefaultConversationList()
  const rows = state.conversationInfoList.filter(({ conversation }) => !touched.has(conversationKey(conversation)))
  for (const conversation of touched.values()) {
    const row = getConversationInfo(conversation)
    const place = rows.findIndex((other) => standsBefore(row, other))
    rows.splice(place < 0 ? rows.length : place, 0, row)
  }
  cancelRefresh()
  show(rows)
}

/** One conversation has changed, or, without it, anything in the list. */
export function refreshConversationList(conversation?: Conversation): void {
  if (!conversation) whole = true
  else if (LISTED.includes(conversation.type) && LINES.includes(conversation.line))
    touched.set(conversationKey(conversation), conversation)
  waiting ??= setTimeout(refresh, 50)
}
