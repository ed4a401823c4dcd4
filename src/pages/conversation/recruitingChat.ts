/*
 * Creates a marked group for one of two recruiting folders and opens such a group. Creating waits
 * until the chat is ready and turns the client's callbacks into a promise; opening ends quietly
 * without a connection.
 */
import { _loadDefaultConversationList } from '@/imStore'
import { chatInGroup } from '@/pages/contact/openChat'
import { getUserInfo } from '@/store/who'
import { chatReady } from '@/wfc'
import { GroupType } from '@/wfc/model'
import { connectedChat } from './go2ConversationPage'

const names = { zxb: '招贤榜', rcgh: '人才公海' }
export type RecruitingFolder = keyof typeof names

/** A group of the user and one other, marked for that folder of the conversation list. Answers its id. */
export async function createRecruitingGroup(folder: RecruitingFolder, name: string, other: string): Promise<string> {
  const { wfc } = await chatReady()
  // The folder itself is a key of the mark: for zxb it holds zxb with the user's id and the name
  // 招贤榜.
  const mark = JSON.stringify({ type: '1', [folder]: { imOpenId: getUserInfo().imOpenid, name: names[folder] } })
  return new Promise((resolve, reject) =>
    wfc.createGroup(null, GroupType.Restricted, name, null, mark, [other], undefined, [0], undefined, resolve, reject),
  )
}

export async function openRecruitingGroup(groupId: string): Promise<void> {
  if (!(await connectedChat())) return
  _loadDefaultConversationList()
  chatInGroup(groupId)
}
