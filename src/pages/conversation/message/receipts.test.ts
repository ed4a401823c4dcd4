/*
 * Compares one message stamped 100 with times of receiving and reading, first in a single chat,
 * then in a group.
 */
import { expect, test } from 'vitest'
import { Conversation, Message } from '@/wfc/model'
import { receiptText } from './receipts'

const said = (conversation: Conversation) => Object.assign(new Message(conversation), { timestamp: 100 })
const times = (record: Record<string, number>) => new Map(Object.entries(record))

// A time of 99 lies before the message and does not count, while 100 just does.
test.each([
  [null, null, '未送达'],
  [{ peer: 99 }, null, '未送达'],
  [{ peer: 100 }, { peer: 99 }, '已送达'],
  [null, { peer: 100 }, '已读'],
])('a colleague with %o received and %o read: %s', (received, read, text) => {
  const message = said(new Conversation(0, 'peer'))
  expect(receiptText(message, [], received && times(received), read && times(read))).toBe(text)
})

test('whoever has read a message in a group has received it', () => {
  const members = ['a', 'b', 'c', 'd', 'e']
  const message = said(new Conversation(1, 'group'))
  // a and b have read it and c has received it; d is too early and e has no time, which makes 3
  // and 2 of 5.
  const text = receiptText(message, members, times({ c: 100, d: 99 }), times({ a: 100, b: 120 }))
  expect(text).toBe('已送达 3/5，已读 2/5')
  expect(receiptText(message, [], null, null)).toBe('')
})
