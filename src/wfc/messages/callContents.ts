/*
 * Holds the contents exchanged for calls and conferences: each class names its payload type in the
 * constructor and returns from wire() a table that ties payload keys to its fields. The inherited
 * encode and decode work from that table, so a changed key breaks the exchange with other clients.
 * The call id travels as content; further fields go into binaryContent, as a JSON record or as a
 * single bare value, and for an accepted call also into extra. Only the end of a call adds to the
 * encoding itself.
 */
import type { Message } from '../model/message'
import type { MessagePayload } from '../model/messagePayload'
import { names } from '../names'
import { OPEN } from '../pluginAdapter'
import { b64_to_utf8 } from '../util/base64'
import type { Long } from '../util/long'
import { MessageContent, NotificationMessageContent } from './messageContent'
import { MessageContentType } from './types'
import { base64, base64Bit, bit, long, looseBit, number, texts, truth, value, type WireOf } from './wire'

// Values of type `unknown` belong to the call kit and pass through as they are.

/** The record of a call. */
export class CallStartMessageContent extends MessageContent {
  callId = ''
  targetIds: string[] = []
  connectTime?: number
  endTime?: number
  status?: unknown
  audioOnly = false
  pin?: unknown

  constructor(mentionedType?: number, mentionedTargets?: string[]) {
    super(MessageContentType.VOIP_CONTENT_TYPE_START, mentionedType, mentionedTargets)
  }

  /** Older clients know only one target. */
  get firstTarget(): string | undefined {
    return this.targetIds[0]
  }

  /**
   * Reading t goes through here. With {"t":"u1"} alone the list becomes ['u1'], but a list already
   * taken from ts, such as ['u1', 'u2'], must not shrink to its first entry.
   */
  set firstTarget(id: string) {
    if (!this.targetIds.length) this.targetIds = [id]
  }

  /**
   * Targets u1 and u2, audioOnly and connectTime 3 give {"c":3,"a":1,"ts":["u1","u2"],"t":"u1"}:
   * fields without a value leave no key, and the first target is written a second time under t.
   */
  protected override wire(): WireOf<CallStartMessageContent> {
    return {
      content: 'callId',
      binaryContent: {
        c: ['connectTime', number],
        e: ['endTime', number],
        s: ['status', value],
        a: ['audioOnly', bit],
        ts: ['targetIds', texts],
        t: 'firstTarget',
        p: ['pin', value],
      },
    }
  }

  override digest(): string {
    return this.audioOnly ? '[语音通话]' : '[视频通话]'
  }
}

export class CallAcceptMessageContent extends MessageContent {
  callId = ''
  audioOnly = false
  inviteMessageUid?: Long

  constructor(mentionedType?: number, mentionedTargets?: string[]) {
    super(MessageContentType.VOIP_CONTENT_TYPE_ACCEPT, mentionedType, mentionedTargets)
  }

  /**
   * Spreads over three places: the call id as content, the flag as a bare 1 in Base64 rather than
   * in a record, and the invite's id in extra. That id is written as an unquoted number in full
   * length, as in {"u":9007199254740993123}.
   */
  protected override wire(): WireOf<CallAcceptMessageContent> {
    return { content: 'callId', binaryContent: ['audioOnly', base64Bit], extra: { u: ['inviteMessageUid', long] } }
  }
}

export class CallEndMessageContent extends MessageContent {
  callId = ''
  reason?: unknown
  inviteMsgUid?: Long

  constructor(mentionedType?: number, mentionedTargets?: string[]) {
    super(MessageContentType.VOIP_CONTENT_TYPE_END, mentionedType, mentionedTargets)
  }

  protected override wire(): WireOf<CallEndMessageContent> {
    return { content: 'callId', binaryContent: { r: ['reason', value], u: ['inviteMsgUid', long] } }
  }

  /**
   * Repeats the JSON of binaryContent as readable text in pushData, for example
   * {"r":2,"u":9007199254740993123}. It is derived from the finished payload, so the base class
   * has to encode first.
   */
  override encode(): MessagePayload {
    const payload = super.encode()
    return { ...payload, pushData: b64_to_utf8(payload.binaryContent ?? '') }
  }
}

export class CallSignalMessageContent extends MessageContent {
  callId = ''
  payload = ''

  constructor(mentionedType?: number, mentionedTargets?: string[]) {
    super(MessageContentType.VOIP_CONTENT_TYPE_SIGNAL, mentionedType, mentionedTargets)
  }

  protected override wire(): WireOf<CallSignalMessageContent> {
    return { content: 'callId', binaryContent: ['payload', base64] }
  }
}

export class CallModifyMessageContent extends MessageContent {
  callId = ''
  audioOnly = false

  constructor(mentionedType?: number, mentionedTargets?: string[]) {
    super(MessageContentType.VOIP_CONTENT_TYPE_MODIFY, mentionedType, mentionedTargets)
  }

  protected override wire(): WireOf<CallModifyMessageContent> {
    return { content: 'callId', binaryContent: ['audioOnly', base64Bit] }
  }
}

/**
 * Has the same wire form as CallModifyMessageContent, so only the type number tells the two apart
 * on arrival. Unlike CallAcceptMessageContent it carries no id of the invite.
 */
export class CallAcceptTMessageContent extends MessageContent {
  callId = ''
  audioOnly = false

  constructor(mentionedType?: number, mentionedTargets?: string[]) {
    super(MessageContentType.VOIP_CONTENT_TYPE_ACCEPT_T, mentionedType, mentionedTargets)
  }

  protected override wire(): WireOf<CallAcceptTMessageContent> {
    return { content: 'callId', binaryContent: ['audioOnly', base64Bit] }
  }
}

export class CallAddParticipantMessageContent extends NotificationMessageContent {
  callId = ''
  initiator = ''
  pin?: unknown
  participants: string[] = []
  existParticipants?: unknown
  audioOnly = false

  constructor(mentionedType?: number, mentionedTargets?: string[]) {
    super(MessageContentType.VOIP_CONTENT_TYPE_ADD_PARTICIPANT, mentionedType, mentionedTargets)
  }

  /**
   * Keys are the full field names here, not the short ones of the call start. existParticipants
   * and pin pass through unchanged, while participants is handled as a list of texts.
   */
  protected override wire(): WireOf<CallAddParticipantMessageContent> {
    return {
      content: 'callId',
      binaryContent: {
        initiator: 'initiator',
        audioOnly: ['audioOnly', bit],
        pin: ['pin', value],
        participants: ['participants', texts],
        existParticipants: ['existParticipants', value],
      },
    }
  }

  formatNotification(): string {
    return 'add participant'
  }
}

export class CallMuteVideoMessageContent extends NotificationMessageContent {
  callId = ''
  videoMuted?: boolean
  existParticipants?: unknown

  constructor(mentionedType?: number, mentionedTargets?: string[]) {
    super(MessageContentType.VOIP_CONTENT_TYPE_MUTE_VIDEO, mentionedType, mentionedTargets)
  }

  protected override wire(): WireOf<CallMuteVideoMessageContent> {
    return {
      content: 'callId',
      binaryContent: { existParticipants: ['existParticipants', value], videoMuted: ['videoMuted', value] },
    }
  }

  formatNotification(): string {
    return 'mute video'
  }
}

/**
 * Every parameter has a default, so an instance can be made without arguments and filled from a
 * payload afterwards.
 */
export class ConferenceInviteMessageContent extends MessageContent {
  constructor(
    public callId = '',
    public host = '',
    public title = '',
    public desc = '',
    public startTime?: number,
    public audioOnly = false,
    public audience = false,
    public advanced = false,
    public pin?: unknown,
  ) {
    super(MessageContentType.CONFERENCE_CONTENT_TYPE_INVITE)
  }

  /**
   * With optional set, a payload that has no binaryContent can still be read: content c alone
   * gives callId c and leaves host empty. When written, audience false and advanced true become 0
   * and 1.
   */
  protected override wire(): WireOf<ConferenceInviteMessageContent> {
    return {
      optional: true,
      content: 'callId',
      binaryContent: {
        h: 'host',
        s: ['startTime', number],
        t: 'title',
        d: 'desc',
        audience: ['audience', looseBit],
        advanced: ['advanced', looseBit],
        a: ['audioOnly', looseBit],
        p: ['pin', value],
      },
    }
  }

  override digest(): string {
    return '[会议邀请]'
  }
}

export class ConferenceChangeModeMessageContent extends MessageContent {
  constructor(
    public callId = '',
    public audience = false,
  ) {
    super(MessageContentType.CONFERENCE_CONTENT_TYPE_CHANGE_MODE)
  }

  /**
   * The key a stands for audience here, though it means audioOnly in the invitation, and the value
   * is written as true, not as 1.
   */
  protected override wire(): WireOf<ConferenceChangeModeMessageContent> {
    return { optional: true, content: 'callId', binaryContent: { a: ['audience', truth] } }
  }
}

export class ConferenceKickoffMemberMessageContent extends MessageContent {
  constructor(public callId = '') {
    super(MessageContentType.CONFERENCE_CONTENT_TYPE_KICKOFF_MEMBER)
  }

  protected override wire(): WireOf<ConferenceKickoffMemberMessageContent> {
    return { content: 'callId' }
  }
}

/**
 * Its type number comes from the plugin adapter's table instead of MessageContentType, as for the
 * class below.
 */
export class VoipJoinCallRequestMessageContent extends MessageContent {
  constructor(
    public callId = '',
    public clientId = '',
  ) {
    super(OPEN.contentTypes.VOIP_Join_Call_Request)
  }

  protected override wire(): WireOf<VoipJoinCallRequestMessageContent> {
    return { content: 'callId', binaryContent: { clientId: 'clientId' } }
  }
}

export class VoipMultiCallOngoingMessageContent extends MessageContent {
  constructor(
    public callId = '',
    public initiator = '',
    public audioOnly = false,
    public targets: string[] = [],
  ) {
    super(OPEN.contentTypes.VOIP_Multi_Call_Ongoing)
  }

  protected override wire(): WireOf<VoipMultiCallOngoingMessageContent> {
    return {
      content: 'callId',
      binaryContent: { initiator: 'initiator', audioOnly: ['audioOnly', value], targets: ['targets', texts] },
    }
  }

  /**
   * The name depends on the group, so the message is needed to find it; without one the lookup
   * runs with an empty group id. For an initiator shown as 甲 the line reads 甲 发起的通话.
   */
  override digest(message?: Message): string {
    const group = message?.conversation.target ?? ''
    return `${names().getGroupMemberDisplayName(group, this.initiator)} 发起的通话`
  }
}
