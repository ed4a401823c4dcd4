/*
 * Grows one list of messages at both ends, then swaps it for another, and checks after each step
 * how the chunks are cut and which objects survive. Each step builds on the list the one before
 * has left.
 */
import { expect, test } from 'vitest'
import { shallowRef } from 'vue'
import type { ShownMessage } from '@/imStore'
import { Message } from '@/wfc/model'
import { useMessageChunks } from './useMessageChunks'

const messages = (from: number, to: number): ShownMessage[] =>
  Array.from({ length: to - from }, (_, i) =>
    Object.assign(new Message(), { messageId: from + i, _timeStr: '', _from: Object.create(null) }),
  )

test('only the chunks at the ends change while a chat grows', () => {
  const list = shallowRef<readonly ShownMessage[]>(messages(100, 130))
  const chunks = useMessageChunks(() => list.value)
  const held = () => chunks.value.flatMap((chunk) => chunk.messages)
  const [full, last] = chunks.value
  expect([full?.messages.length, last?.messages.length]).toEqual([20, 10])

  // The 25 older messages move the cuts to 5, 25 and 45, so the five left over form a short chunk
  // in front and the full one keeps its messages.
  list.value = [...messages(75, 100), ...list.value]
  expect(chunks.value.map(({ messages: { length } }) => length)).toEqual([5, 20, 20, 10])
  expect(chunks.value.slice(2)).toEqual([full, last])
  expect(chunks.value[2]).toBe(full)

  list.value = [...list.value, ...messages(130, 145)]
  expect(chunks.value[2]).toBe(full)
  expect(chunks.value.map(({ messages: { length } }) => length)).toEqual([5, 20, 20, 20, 5])
  expect(held()).toEqual(list.value)

  // Another chat shares nothing with this one
  const ids = chunks.value.map(({ id }) => id)
  // The first id so far, 75, is not among 1 to 20, so the cutting starts anew with chunk ids a
  // million higher.
  list.value = messages(1, 21)
  expect(ids).not.toContain(chunks.value[0]?.id)
  expect(held()).toEqual(list.value)
})
