import { onScopeDispose } from 'vue'
import { RequestError } from '@/router/axios'
import { whenSeenAgain } from './whenSeenAgain'

/** The first pause after a lost answer, in milliseconds; each further one is twice as long. */
const PAUSE = 2000

/**
 * For lists of words that nobody asks for by hand. The answered function asks, and goes on by itself until an answer has
 * come; what was refused has been told, and waits for whoever needs it and calls `again`.
 */
export function createAsking() {
  let ended = false
  /** what an expired login has kept back until the next one */
  const refused = new Set<() => void>()
  whenSeenAgain(() => {
    const all = [...refused]
    refused.clear()
    all.forEach((again) => again())
  })
  const pauses = new Set<ReturnType<typeof setTimeout>>()
  onScopeDispose(() => {
    ended = true
    pauses.forEach(clearTimeout)
  }, true)

  return function ask<T>(load: () => Promise<T>, use: (answer: T) => void, isWanted = () => true): () => void {
    let isAsked = false
    let pause = PAUSE
    async function again(): Promise<void> {
      if (isAsked || !isWanted()) return
      isAsked = true
      try {
        const answer = await load()
        if (isWanted()) use(answer)
      } catch (error) {
        isAsked = false
        if (ended || !(error instanceof RequestError)) return
        if (error.status === 401) refused.add(() => void again())
        if (error.status !== 0) return
        pauses.add(setTimeout(() => void again(), pause))
        pause *= 2
      }
    }
    return () => void again()
  }
}
