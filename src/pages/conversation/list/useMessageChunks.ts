import { shallowRef, watch, type ShallowRef } from 'vue'
import type { ShownMessage } from '@/imStore'

interface MessageChunk {
  id: number
  messages: readonly ShownMessage[]
}

const SIZE = 20
const GAP = 1_000_000

const same = (a: readonly ShownMessage[], b: readonly ShownMessage[]): boolean =>
  a.length === b.length && a.every((message, place) => message === b[place])

/**
 * Cuts the messages into chunks that can be left undrawn one by one. A message stays in its chunk while older and newer
 * ones join the list, and a chunk in which nothing has changed stays the same object.
 */
export function useMessageChunks(list: () => readonly ShownMessage[]): ShallowRef<MessageChunk[]> {
  const chunks = shallowRef<MessageChunk[]>([])
  /** how many older messages have joined since the chat was opened */
  let joined = 0
  /** Chunks of a list that has begun anew have nothing to do with those before. */
  let first = 0

  watch(
    list,
    (now, before = []) => {
      const place = now.findIndex(({ messageId }) => messageId === before[0]?.messageId)
      joined = place < 0 ? 0 : joined + place
      if (place < 0) first += GAP
      const known = new Map(chunks.value.map((chunk) => [chunk.id, chunk]))
      const cut: MessageChunk[] = []
      let start = 0
      while (start < now.length) {
        const nth = Math.floor((start - joined) / SIZE)
        const id = first + nth
        const end = Math.min((nth + 1) * SIZE + joined, now.length)
        const messages = now.slice(start, end)
        const chunk = known.get(id)
        cut.push(chunk && same(chunk.messages, messages) ? chunk : { id, messages })
        start = end
      }
      chunks.value = cut
    },
    { immediate: true, flush: 'sync' },
  )
  return chunks
}
