import type { Target } from '@/imStore'
import { Conversation, ConversationType, type GroupInfo } from '@/wfc/model'

/** The conversation of a group that may have no row in the conversation list. */
export const conversationOfGroup = (group: GroupInfo): Conversation & { _target: Target } =>
  Object.assign(new Conversation(ConversationType.Group, group.target), {
    _target: Object.assign(group, { _displayName: group.remark || group.name }),
  })
