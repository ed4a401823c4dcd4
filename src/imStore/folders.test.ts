/*
 * Checks how conversations are parted into plain rows and folders, and where a folder lands in the
 * list. The sorting functions get hand-made rows and the user id as arguments. The unread total
 * reads the shared state and the client instead, so both are prepared before it is evaluated.
 */
import { expect, test, vi } from 'vitest'
import wfc from '@/wfc/client/wfcManager'
import { Conversation, ConversationInfo, GroupInfo } from '@/wfc/model'
import {
  listWithFolders,
  sharedConversationState as state,
  sortIntoFolders,
  unreadTotal,
  type ShownConversationInfo,
} from '.'

/**
 * An object becomes JSON while a string goes in unchanged, which allows broken marks. Without
 * `extra` the row is a single chat, otherwise a group, even for ''. `_unread` is one above
 * `unread`, so counting the wrong field would show.
 */
const row = (target: string, extra?: object | string, unread = 1, isSilent = false): ShownConversationInfo => {
  const group = new GroupInfo({ target, extra: typeof extra === 'object' ? JSON.stringify(extra) : extra })
  const _target = Object.assign(group, { _displayName: target })
  return Object.assign(new ConversationInfo(), {
    conversation: Object.assign(new Conversation(extra === undefined ? 0 : 1, target), { _target }),
    lastMessage: null,
    _timeStr: '',
    unreadCount: { unread, unreadMention: 1, unreadMentionAll: 0 },
    _unread: unread + 1,
    isSilent,
  })
}

test('marked groups lie in every folder that is theirs, all others in the list', () => {
  const rows = [
    row('colleague'),
    row('group', ''),
    row('broken', '{"type":'),
    row('served and watched', { type: '1', kefu: { waiterId: '7', adminId: [7, '8'] } }, 3),
    row('asked', { type: '1', kefu: { visitorId: '7' } }, 5, true),
    row('candidate', { type: '1', zxb: {}, rcgh: {} }),
    row('of others', { type: '1', kefu: { waiterId: '9', adminId: '9' } }, 10),
    row('another kind', { type: '2', zxb: {} }, 10),
  ]
  const { plain, folders } = sortIntoFolders(rows, '7')
  expect(plain.map(({ conversation }) => conversation.target)).toEqual(['colleague', 'group', 'broken'])
  expect(folders.map(({ name, data, unread }) => [name, data[0]?.conversation.target, unread])).toEqual([
    ['坐席消息', 'served and watched', 3],
    ['坐席监控', 'served and watched', 3],
    ['客服消息', 'asked', 0],
    ['招贤榜', 'candidate', 1],
    ['人才公海', 'candidate', 1],
  ])

  vi.spyOn(wfc, 'getUserId').mockReturnValue('7')
  state.conversationInfoList = rows
  // Three plain chats give 3, the chat in two folders 3, the silent one 0 and the candidate 1. The
  // groups with 10 lie in no folder and add nothing.
  expect(unreadTotal.value).toBe(7)
})

test('a folder stands where its newest chat would, below the pinned ones', () => {
  const at = (info: ShownConversationInfo, timestamp: number, isTop = 0) => Object.assign(info, { timestamp, isTop })
  const talent = { type: '1', zxb: {} }
  // The folder counts as 7, the larger of 7 and 3, and so lands between 9 and 5.
  const list = listWithFolders(
    [at(row('pinned'), 1, 1), at(row('new'), 9), at(row('a', talent), 7), at(row('old'), 5), at(row('b', talent), 3)],
    '7',
  )
  expect(list.map((one) => ('data' in one ? one.name : one.conversation.target))).toEqual([
    'pinned',
    'new',
    '招贤榜',
    'old',
  ])
})
