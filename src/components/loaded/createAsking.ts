import { onScopeDispose } from 'vue'
import { RequestError } from '@/router/axios'
import { whenSeenAgain } from './whenSeenAgain'

/** The first pause after a lost answer, in milliseconds; each further one is twice as long, up to the longest. */
const PAUSE = 2000
const LONGEST = 16_000

/**
 * For lists of words that nobody asks for by hand. The answered function asks, and goes on by itself until an answer has
 * come; what was refused has been told, and waits for whoever needs it and calls `again`.
 */
export function createAsking() {
  let ended = false
  /** what may be answered otherwise when the page is seen again, such as after a new login */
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
        // The request has shown the refusal: a repeat by itself would show it again
        if (error.status !== 0) return void (error.status !== 403 && refused.add(() => void again()))
        pauses.add(setTimeout(() => void again(), pause))
        pause = Math.min(pause * 2, LONGEST)
      }
    }
    return () => void again()
  }
}
