import { ConversationType } from '../model/conversation'
import type { Message } from '../model/message'
import type { MessagePayload } from '../model/messagePayload'
import { SecretChatState } from '../model/secretChat'
import { names } from '../names'
import { OPEN } from '../pluginAdapter'
import type { Long } from '../util/long'
import { MessageContent, NotificationMessageContent } from './messageContent'
import { MessageContentType } from './types'
import { base64, long, number, parseObject, readRecord, type Entries, type WireOf } from './wire'

const recalledMessage: Entries<keyof RecallMessageNotification> = {
  s: 'originalSender',
  t: ['originalContentType', number],
  sc: 'originalSearchableContent',
  c: 'originalContent',
  e: 'originalExtra',
  ts: ['originalMessageTimestamp', long],
}

/** Takes the place of a recalled message and keeps what it was. */
export class RecallMessageNotification extends NotificationMessageContent {
  originalSender?: string
  originalContentType?: MessageContentType
  originalSearchableContent?: string
  originalContent?: string
  originalExtra?: string
  originalMessageTimestamp?: Long

  constructor(
    public operatorId = '',
    public messageUid: Long = '0',
  ) {
    super(MessageContentType.RecallMessage_Notification)
  }

  protected override wire(): WireOf<RecallMessageNotification> {
    return { content: 'operatorId', binaryContent: ['messageUid', base64] }
  }

  override decode(payload: MessagePayload): void {
    super.decode(payload)
    try {
      this.setExtra(payload.extra)
    } catch {
      console.error('decode recallMessage extra error')
    }
  }

  setExtra(extra?: string): void {
    if (!extra) return
    readRecord(this, recalledMessage, parseObject(extra))
  }

  formatNotification(message?: Message): string {
    return `${this.actor(message)}撤回了一条消息`
  }

  private actor(message?: Message): string {
    const conversation = message?.conversation
    if (this.operatorId === names().getUserId()) return '你'
    return conversation?.type === ConversationType.Group
      ? names().getGroupMemberDisplayName(conversation.target, this.operatorId)
      : names().getUserDisplayName(this.operatorId)
  }
}

export class DeleteMessageNotification extends MessageContent {
  constructor(
    public operatorId = '',
    public messageUid: Long = '0',
  ) {
    super(MessageContentType.DeleteMessage_Notification)
  }

  protected override wire(): WireOf<DeleteMessageNotification> {
    return { content: 'operatorId', binaryContent: ['messageUid', base64] }
  }

  formatNotification(): string {
    return '消息已删除'
  }

  override digest(): string {
    return this.formatNotification()
  }
}

export class TipNotification extends NotificationMessageContent {
  constructor(public tip = '') {
    super(MessageContentType.Tip_Notification)
  }

  protected override wire(): WireOf<TipNotification> {
    return { content: 'tip' }
  }

  formatNotification(): string {
    return this.tip
  }
}

const secretChatSentences: Record<SecretChatState, string> = {
  [SecretChatState.Starting]: '等待对方响应',
  [SecretChatState.Accepting]: '密聊会话建立中',
  [SecretChatState.Established]: '密聊会话已建立',
  [SecretChatState.Canceled]: '密聊会话已取消',
}

export class StartSecretChatNotification extends NotificationMessageContent {
  constructor() {
    super(OPEN.contentTypes.StartSecretChat_Notification)
  }

  formatNotification(message?: Message): string {
    const state = names().getSecretChatInfo(message?.conversation.target ?? '')?.state
    return (state !== undefined && secretChatSentences[state]) || '密聊会话不可用'
  }
}

export class FriendGreetingMessageContent extends NotificationMessageContent {
  constructor() {
    super(MessageContentType.Friend_Greeting)
  }

  formatNotification(): string {
    return '以上是打招呼的内容'
  }
}

export class FriendAddedMessageContent extends NotificationMessageContent {
  constructor() {
    super(MessageContentType.Friend_Added)
  }

  formatNotification(): string {
    return '你们已经是好友了，可以开始聊天了。'
  }
}
