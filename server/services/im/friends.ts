/*
 * Changes the personal side of chat accounts: friend requests, friends, aliases and saved groups.
 * A request or its answer touches both people, each of whom holds his own entry that names the
 * other as target. After a change, the hub is given a copy of the user's whole personal data and
 * told which part it concerns.
 */
import { ConversationKind, ErrorCode, type Payload } from '../../../src/wfc/proto/protocol'
import { ChatError, type ChatHub } from './hub'

const notice = (type: number): Payload => ({ type, mentionedType: 0 })

export function requestFriend(hub: ChatHub, from: string, to: string, reason: string, extra: string): void {
  // Checked before either account is touched, so a refused request leaves no trace.
  if (!hub.directory.get(to) || from === to) throw new ChatError(ErrorCode.notFound)
  const request = { reason, extra, status: 0, timestamp: Date.now() }
  for (const [user, target, direction] of [
    [from, to, 0],
    [to, from, 1],
  ] as const) {
    const { personal } = hub.account(user)
    // An earlier request between the two gives way, whichever side sent it. So a list holds one
    // entry per person, which the search in answerFriend relies on.
    personal.requests = personal.requests.filter((r) => r.target !== target)
    // Direction 1 marks the receiver, whose entry starts unread; the sender's own counts as read.
    personal.requests.push({ ...request, target, direction, readStatus: direction ? 0 : 1 })
    record(hub, user, 'requests')
  }
}

export function answerFriend(hub: ChatHub, user: string, from: string, accept: boolean): void {
  const sides = [
    [user, from],
    [from, user],
  ] as const
  // Only a received request can be answered; the sender cannot accept his own.
  if (!hub.account(user).personal.requests.some((r) => r.target === from && r.direction === 1))
    throw new ChatError(ErrorCode.notFound)
  for (const [me, other] of sides) {
    const { personal } = hub.account(me)
    const request = personal.requests.find((r) => r.target === other)
    if (request) request.status = accept ? 1 : 3
    record(hub, me, 'requests')
    // Both sides are checked separately, so someone already listed is not added twice.
    if (!accept || personal.friends.includes(other)) continue
    personal.friends.push(other)
    record(hub, me, 'friends')
  }
  // Posted in the requester's name, after both friend lists have been updated and recorded.
  if (accept) hub.post(from, { type: ConversationKind.single, target: user, line: 0 }, notice(93))
}

export function readFriendRequests(hub: ChatHub, user: string): void {
  const unread = hub.account(user).personal.requests.filter((request) => !request.readStatus)
  // With nothing unread, no change is recorded.
  if (!unread.length) return
  for (const request of unread) request.readStatus = 1
  record(hub, user, 'requests')
}

export function setFriendAlias(hub: ChatHub, user: string, friend: string, alias: string): void {
  hub.account(user).personal.aliases[friend] = alias
  record(hub, user, 'friends')
}

export function saveGroup(hub: ChatHub, user: string, groupId: string, on: boolean): void {
  const { personal } = hub.account(user)
  // Removing first keeps the list free of duplicates; saving a group again moves it to the end.
  personal.savedGroups = personal.savedGroups.filter((id) => id !== groupId)
  if (on) personal.savedGroups.push(groupId)
  record(hub, user, 'settings')
}

function record(hub: ChatHub, user: string, about: 'friends' | 'requests' | 'settings'): void {
  // The clone freezes the present state. Without it, later changes to the account would alter what
  // was already recorded.
  hub.record(user, { kind: 'personal', personal: structuredClone(hub.account(user).personal), about })
}
