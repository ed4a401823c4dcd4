/*
 * Creates groups and changes them in the hub's own map, so an edit to a group object takes effect
 * at once. A new group runs through createGroup, announce and tell; a change is checked against
 * the caller's membership and rights, applied, and then spread the same way. announce writes a
 * copy of the whole group into the users' logs, while tell posts a sentence as a message in the
 * conversation. Since a message reaches those who are members at that moment, the order of these
 * two differs between leaving and the other changes.
 */
import {
  ConversationKind,
  ErrorCode,
  MemberKind,
  type Group,
  type GroupChange,
  type MemberRecord,
  type NewGroup,
  type Payload,
} from '../../../src/wfc/proto/protocol'
import { ChatError, type ChatHub } from './hub'

/** Fields of a group that can be changed, in the order of their numbers, with the notification of the change. */
const fields = [
  { key: 'name', notice: 110 },
  { key: 'portrait', notice: 112 },
  { key: 'extra', notice: 122 },
  { key: 'mute', notice: 113 },
  { key: 'joinType', notice: 114 },
  { key: 'privateChat', notice: 115 },
  { key: 'searchable', notice: undefined },
] as const

type Words = { g: string; o: string; n?: string; m?: string; ms?: string[] }

/**
 * The words travel as JSON text in base64, so characters outside ASCII survive as UTF-8 bytes.
 */
const sentence = (type: number, words: Words): Payload => ({
  type,
  mentionedType: 0,
  binaryContent: Buffer.from(JSON.stringify(words)).toString('base64'),
})

const newMember = (groupId: string, memberId: string, type: number, extra: string): MemberRecord => {
  const time = Date.now()
  return { groupId, memberId, alias: '', extra, type, updateDt: time, createDt: time }
}

/**
 * Stores the group without telling anybody, which lets the seeds use it too; foundGroup adds the
 * announcement.
 */
export function createGroup(hub: ChatHub, owner: string, group: NewGroup): Group {
  // The number of groups is part of the id because two groups can be founded in the same
  // millisecond; the first has raised the count by then.
  const id = group.id || `g${Date.now().toString(36)}${hub.groups.size}`
  if (hub.groups.has(id)) throw new ChatError(ErrorCode.badRequest)
  // The set removes repeated names and puts the owner first: owner a with members b, a, b gives a,
  // b.
  const members = [...new Set([owner, ...group.members])].map((member) =>
    newMember(id, member, member === owner ? MemberKind.owner : MemberKind.normal, group.memberExtra),
  )
  const time = Date.now()
  const created: Group = {
    info: {
      target: id,
      name: group.name,
      portrait: group.portrait,
      owner,
      type: group.type,
      memberCount: members.length,
      extra: group.extra,
      remark: '',
      updateDt: time,
      memberUpdateDt: time,
      mute: 0,
      joinType: 0,
      privateChat: 0,
      searchable: 0,
      historyMessage: 0,
      maxMemberCount: 2000,
    },
    members,
  }
  hub.groups.set(id, created)
  return created
}

/** Founds a group and tells its members. */
export function foundGroup(hub: ChatHub, owner: string, record: NewGroup, notice?: Payload): string {
  const group = createGroup(hub, owner, record)
  const { target, name } = group.info
  announce(hub, group)
  tell(hub, owner, target, notice ?? sentence(104, { g: target, n: name, o: owner }))
  return target
}

export function changeGroup(hub: ChatHub, user: string, id: string, change: GroupChange, notice?: Payload): void {
  const group = hub.group(id)
  const own = group.members.find(({ memberId }) => memberId === user)
  if (!own) throw new ChatError(ErrorCode.notAllowed)
  // Taken before anybody is removed, so that announce can also reach those who are no longer
  // members afterwards.
  const before = group.members.map(({ memberId }) => memberId)
  const words = { g: id, o: user }

  // Whoever leaves still gets the sentence that says so.
  if (change.kind === 'kick' || change.kind === 'quit' || change.kind === 'dismiss') {
    const leaving = change.kind === 'kick' ? change.members : change.kind === 'quit' ? [user] : before
    // A manager may remove other managers, but a list that contains the owner is refused as a
    // whole.
    if (change.kind === 'kick') need(hub.manages(user, group) && !leaving.includes(group.info.owner))
    if (change.kind === 'dismiss') need(own.type === MemberKind.owner)
    const type = { kick: 106, quit: 107, dismiss: 108 }[change.kind]
    tell(hub, user, id, notice ?? sentence(type, change.kind === 'kick' ? { ...words, ms: leaving } : words))
    // Whoever leaves a second time replaces the earlier record, so former holds one entry for that
    // person.
    const stayGone = (group.former ?? []).filter(({ memberId }) => !leaving.includes(memberId))
    group.former = [...stayGone, ...group.members.filter(({ memberId }) => leaving.includes(memberId))]
    group.members = group.members.filter(({ memberId }) => !leaving.includes(memberId))
    // The leaver is already out of the members here, otherwise handOver could choose the same
    // person again.
    if (change.kind === 'quit' && own.type === MemberKind.owner) handOver(group)
    announce(hub, group, before)
    return
  }

  // New members get the group itself first and then the sentence about it, the reverse of the
  // order for leaving.
  const said = apply(hub, group, own, change)
  announce(hub, group)
  if (notice ?? said) tell(hub, user, id, (notice ?? said)!)
}

type Staying = Exclude<GroupChange, { kind: 'kick' | 'quit' | 'dismiss' }>

/** Changes the group and answers the sentence about it. */
function apply(hub: ChatHub, group: Group, own: MemberRecord, change: Staying): Payload | undefined {
  const { info, members } = group
  const words = { g: info.target, o: own.memberId }
  const manages = hub.manages(own.memberId, group)
  switch (change.kind) {
    case 'add': {
      need(manages || info.joinType < 2)
      // People who are already members are skipped; if nobody remains, no sentence is made.
      const added = change.members.filter((id) => !members.some(({ memberId }) => memberId === id))
      members.push(...added.map((id) => newMember(info.target, id, MemberKind.normal, change.extra)))
      return added.length ? sentence(105, { ...words, ms: added }) : undefined
    }
    case 'info': {
      // The number of the field is its index in the list; one outside the list gives undefined,
      // which need refuses.
      const field = fields[change.field]
      need(field && manages)
      const { key, notice } = field!
      // The value comes as text and takes the type of the old one: '1' becomes 1 for mute, but
      // stays text for name.
      Object.assign(info, { [key]: typeof info[key] === 'number' ? Number(change.value) : change.value })
      return notice ? sentence(notice, { ...words, n: change.value }) : undefined
    }
    case 'alias':
    case 'memberExtra': {
      need(manages || change.member === own.memberId)
      const member = members.find(({ memberId }) => memberId === change.member)
      if (!member) throw new ChatError(ErrorCode.notFound)
      member[change.kind === 'alias' ? 'alias' : 'extra'] = change.value
      member.updateDt = Date.now()
      const other = change.member === own.memberId ? {} : { m: change.member }
      return sentence(change.kind === 'alias' ? 111 : 123, { ...words, n: change.value, ...other })
    }
    default: {
      // Only the owner appoints managers, while managers too may mute or allow.
      need(change.kind === 'managers' ? own.type === MemberKind.owner : manages)
      const { kind, notice } = roles[change.kind]
      for (const member of members)
        if (change.members.includes(member.memberId) && member.type !== MemberKind.owner)
          member.type = change.on ? kind : MemberKind.normal
      return sentence(notice, { ...words, n: change.on ? '1' : '0', ms: change.members })
    }
  }
}

const roles = {
  managers: { kind: MemberKind.manager, notice: 117 },
  mute: { kind: MemberKind.muted, notice: 118 },
  allow: { kind: MemberKind.allowed, notice: 119 },
}

function need(allowed: unknown): void {
  if (!allowed) throw new ChatError(ErrorCode.notAllowed)
}

/**
 * The first manager inherits, or else the longest-standing entry of the list; an empty group keeps
 * its old owner entry.
 */
function handOver({ info, members }: Group): void {
  const heir = members.find(({ type }) => type === MemberKind.manager) ?? members[0]
  if (!heir) return
  heir.type = MemberKind.owner
  info.owner = heir.memberId
}

/**
 * Uses post and not send, so a muted group still gets its notifications.
 */
function tell(hub: ChatHub, user: string, id: string, payload: Payload): void {
  hub.post(user, { type: ConversationKind.group, target: id, line: 0 }, payload)
}

function announce(hub: ChatHub, group: Group, audience = group.members.map(({ memberId }) => memberId)): void {
  const { info, members } = group
  info.memberCount = members.length
  info.updateDt = info.memberUpdateDt = Date.now()
  // One copy serves all logs: later edits of the live group must not alter entries already
  // written.
  const copy = structuredClone(group)
  for (const id of audience) hub.record(id, { kind: 'group', group: copy })
}
