import { computed } from 'vue'
import { sameCode } from '@/util/text'
import wfc from '@/wfc/client/wfcManager'
import { ConversationType } from '@/wfc/model'
import { shownConversations, unreadOf } from './conversationList'
import { readExtra } from './readExtra'
import type { ShownConversationInfo } from './records'

/** The mark of a customer-service or recruiting chat: the JSON text in the `extra` of its group. */
interface ImGroupExtra {
  type: string
  kefu?: { waiterId?: string; adminId?: (string | number)[]; visitorId?: string }
  /** opened from the board of job seekers */
  zxb?: { imOpenId: string; name: string }
  /** opened from the talent pool */
  rcgh?: { imOpenId: string; name: string }
}

/** Nothing for an ordinary group, and for a mark that cannot be read. */
export const readGroupExtra = (extra: string | undefined): Partial<ImGroupExtra> | undefined => readExtra(extra)

type Rule = (extra: Partial<ImGroupExtra>, me: string) => boolean

/** A chat can lie in several folders. */
const folders: { name: string; desk: boolean; holds: Rule }[] = [
  { name: '坐席消息', desk: true, holds: ({ kefu }, me) => sameCode(kefu?.waiterId, me) },
  // Any member can have written the mark
  { name: '坐席监控', desk: true, holds: ({ kefu }, me) => [kefu?.adminId].flat().some((id) => sameCode(id, me)) },
  { name: '客服消息', desk: true, holds: ({ kefu }, me) => sameCode(kefu?.visitorId, me) },
  { name: '招贤榜', desk: false, holds: ({ zxb }) => zxb !== undefined },
  { name: '人才公海', desk: false, holds: ({ rcgh }) => rcgh !== undefined },
]

export interface ConversationFolder {
  name: string
  /** of the customer-service desk */
  desk: boolean
  data: ShownConversationInfo[]
  unread: number
}

/** Parts the conversations into plain ones and folders that hold something. */
export function sortIntoFolders(
  rows: readonly ShownConversationInfo[],
  me: string,
): { plain: ShownConversationInfo[]; folders: ConversationFolder[] } {
  const plain: ShownConversationInfo[] = []
  const marked: { row: ShownConversationInfo; extra: Partial<ImGroupExtra> }[] = []
  for (const row of rows) {
    const { type, _target } = row.conversation
    const extra = type === ConversationType.Group ? readGroupExtra(_target?.extra) : undefined
    if (!extra) plain.push(row)
    else if (sameCode(extra.type, '1')) marked.push({ row, extra })
  }
  const filled = folders.map(({ name, desk, holds }) => {
    const data = marked.filter(({ extra }) => holds(extra, me)).map(({ row }) => row)
    return { name, desk, data, unread: unreadOf(data) }
  })
  return { plain, folders: filled.filter(({ data }) => data.length) }
}

/** What the list and its folders show, each chat once: nobody could read any other. */
export const unreadTotal = computed(() => {
  const { plain, folders } = sortIntoFolders(shownConversations.value, wfc.getUserId())
  return unreadOf([...new Set([...plain, ...folders.flatMap(({ data }) => data)])])
})

/** The list as it is shown: pinned chats first, and a folder where its newest chat would stand. */
export function listWithFolders(
  rows: readonly ShownConversationInfo[],
  me: string,
): (ShownConversationInfo | ConversationFolder)[] {
  const { plain, folders: filled } = sortIntoFolders(rows, me)
  const timeOf = (row: ShownConversationInfo | ConversationFolder): number => {
    if ('data' in row) return Math.max(...row.data.map(({ timestamp }) => timestamp))
    return row.isTop ? Infinity : row.timestamp
  }
  // Sorting is stable, so pinned chats keep their order
  return [...plain, ...filled].sort((a, b) => (timeOf(a) === timeOf(b) ? 0 : timeOf(b) - timeOf(a)))
}
