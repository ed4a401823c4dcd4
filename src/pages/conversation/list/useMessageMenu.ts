/*
 * Keeps the message that was pressed and the point of the press, and offers the actions that suit
 * that message. show stores both, items filters one fixed table by the stored message, and select
 * runs the table's entry for a tag on that same message. A watcher clears the point once the
 * message has gone from the current list or has been recalled; the message itself stays stored.
 */
import { computed, shallowRef, watch } from 'vue'
import { Config } from '@/config'
import { quoteMessage, sharedConversationState, toggleMessageMultiSelection, type ShownMessage } from '@/imStore'
import { copyText } from '@/platform/device'
import { toast } from '@/platform/dialog'
import wfc from '@/wfc/client/wfcManager'
import { RecallMessageNotification, TextMessageContent } from '@/wfc/messages'
import { ConversationType, ForwardType, type Message } from '@/wfc/model'
import { forward, isCall, isSent } from '../message/forward/forward'
import { leadsGroup } from '../leadsGroup'
import type { Point } from '../longPress'

/** Owners and managers of a group recall whatever was said in it, all others their own words, for a minute. */
function isRecallable({ conversation, direction, timestamp }: Message): boolean {
  if (conversation.type === ConversationType.Group && leadsGroup(conversation.target)) return true
  // Taking the delta off the timestamp equals adding it to Date.now(): with a delta of 5000, a
  // message stamped 5000 ms ahead of the phone's clock has the age 0.
  const age = Date.now() - (timestamp - wfc.getServerDeltaTime())
  return direction === 0 && age < Config.RECALL_REEDIT_TIME_LIMIT * 1000
}

/**
 * The toast waits for the copying, so a copy that fails is not announced as done.
 */
async function copy({ messageContent }: Message): Promise<void> {
  await copyText(messageContent.digest())
  toast('复制成功')
}

interface Item {
  tag: string
  title: string
  /**
   * Left out where the action suits every message.
   */
  offered?(message: ShownMessage): boolean
  run(message: ShownMessage): void
}

const all: Item[] = [
  {
    tag: 'copy',
    title: '复制',
    offered: ({ messageContent }) => messageContent instanceof TextMessageContent,
    run: (message) => void copy(message),
  },
  { tag: 'delete', title: '删除', run: ({ messageId }) => wfc.deleteMessage(messageId) },
  {
    tag: 'forward',
    title: '转发',
    offered: (message) => isSent(message) && !isCall(message),
    run: (message) => forward({ forwardType: ForwardType.NORMAL, messages: [message] }),
  },
  {
    tag: 'recall',
    title: '撤回',
    offered: (message) => isSent(message) && isRecallable(message),
    // Only a failure is told; the place of the success callback stays undefined.
    run: ({ messageUid }) => wfc.recallMessage(messageUid, undefined, () => toast('没有撤回，请检查网络后再试')),
  },
  { tag: 'quote', title: '引用', offered: isSent, run: quoteMessage },
  { tag: 'multiSelection', title: '多选', run: toggleMessageMultiSelection },
]

/** What can be done with the message that was pressed. */
export function useMessageMenu() {
  const at = shallowRef<Point>()
  const message = shallowRef<ShownMessage>()
  // Nobody passes on what is recalled under his finger
  watch(
    () => sharedConversationState.currentConversationMessageList,
    (list) => {
      // A deleted message is no longer found here, nor is one of another chat, and both close the
      // menu.
      const now = list.find(({ messageId }) => messageId === message.value?.messageId)
      if (!now || now.messageContent instanceof RecallMessageNotification) at.value = undefined
    },
  )
  // Without a stored message nothing is offered. Entries that have no offered, such as delete,
  // pass through the ?? true.
  const items = computed(() => all.filter(({ offered }) => message.value && (offered?.(message.value) ?? true)))

  return {
    at,
    items,
    show(point: Point, pressed: ShownMessage): void {
      // Most of its actions would end the selection
      if (sharedConversationState.enableMessageMultiSelection) return
      message.value = pressed
      at.value = point
    },
    select(tag: string): void {
      // Searches the whole table and does not ask offered again, so the tag has to come from
      // items.
      if (message.value) all.find((item) => item.tag === tag)?.run(message.value)
    },
  }
}
