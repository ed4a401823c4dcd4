export enum ConversationType {
  Single = 0,
  Group = 1,
  ChatRoom = 2,
  Channel = 3,
}

/** The conversation part of a plugin record, which names the type in one of two ways. */
export interface ProtoConversation {
  type?: ConversationType
  conversationType?: ConversationType
  target: string
  line?: number
}

export class Conversation {
  type: ConversationType
  /** The same under the plugin's own name. */
  conversationType: ConversationType
  target: string
  line: number

  constructor(type: ConversationType = ConversationType.Single, target = '', line = 0) {
    this.type = type
    this.conversationType = type
    this.target = target
    this.line = line
  }

  static fromProto({ conversationType, type, target, line }: ProtoConversation): Conversation {
    return new Conversation(conversationType ?? type, target, line)
  }

  equal(other: Conversation | null | undefined): boolean {
    return !!other && this.type === other.type && this.target === other.target && this.line === other.line
  }
}
