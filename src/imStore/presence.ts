/*
 * Keeps the last known presence by user id and derives from it the line shown for the open chat.
 */
import type { UserOnlineState } from '@/wfc/client/userOnlineState'
import { ConversationType } from '@/wfc/model'
import { sharedConversationState as state, sharedMiscState as misc } from './state'

export function takeOnlineStates(states: UserOnlineState[]): void {
  // A newer entry replaces the older one of the same user; others stay.
  misc.userOnlineStateMap = new Map([
    ...misc.userOnlineStateMap,
    ...states.map((one): [string, UserOnlineState] => [one.userId, one]),
  ])
  // Has to follow the assignment, as it reads the new map.
  _patchCurrentConversationOnlineStatus()
}

export const getUserOnlineState = (userId: string): string => misc.userOnlineStateMap.get(userId)?.desc().trim() ?? ''

export function _patchCurrentConversationOnlineStatus(): void {
  const open = state.currentConversationInfo?.conversation
  state.onlineStatusDesc = open?.type === ConversationType.Single ? getUserOnlineState(open.target) : ''
}
