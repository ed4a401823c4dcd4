import { shallowRef, type ShallowRef } from 'vue'
import { modal, toast } from '@/platform/dialog'
import { PageLeft } from '@/platform/pages'
import { RequestError, toldTo } from './axios'

/**
 * For the one request of `send` that changes something. When a line is cut, the browser may repeat it by itself, and the
 * server refuses the second: so after a refusal `look` is asked as well, and it shows only when that has found nothing.
 * Only where `look` writes nothing and cannot take the change of somebody else for this one.
 */
export type Doubt = <T>(change: () => Promise<T>) => Promise<T>

export interface Attempt {
  /** the failure of a try that the server may have carried out all the same */
  unanswered: Readonly<ShallowRef<RequestError | undefined>>
  /** `look` reads whether such a try has arrived, and answers what `send` would have; nothing when it has not. It throws when it cannot tell. */
  run<T>(send: (doubt: Doubt) => Promise<T>, look: () => Promise<T | undefined>): Promise<T>
}

const PATIENCE = 3000
/** For a read that only spares the user a refusal: nothing when it takes longer than he would wait for that. */
export const inTime = <T>(read: Promise<T>): Promise<T | undefined> =>
  Promise.race([read, new Promise<undefined>((pass) => setTimeout(pass, PATIENCE))])

/** A change that must not be made twice. The protocol has no key against repeats, so it reads before it repeats. */
export function createAttempt(triedBeforeReload = false): Attempt {
  const unanswered = shallowRef(triedBeforeReload ? new RequestError('no answer', 0, true) : undefined)

  async function run<T>(send: (doubt: Doubt) => Promise<T>, look: () => Promise<T | undefined>): Promise<T> {
    const earlier = unanswered.value
    const arrived =
      earlier &&
      (await look().catch(async (error: unknown) => {
        if (error instanceof PageLeft) throw error
        // A server that is there and will not tell must not hold the user for ever
        const refused = !(error instanceof RequestError) || (error.status !== 0 && error.status !== 401)
        if (refused && (await modal({ content: '无法确认上一次是否已经生效，再试一次可能造成重复。仍要继续吗？' })))
          return
        throw earlier
      }))
    if (arrived) return arrived
    let refusal = ''
    try {
      return await send((change) => toldTo((message) => (refusal = message), change))
    } catch (error) {
      if (error instanceof RequestError && error.outcomeUnknown) unanswered.value = error
      // Also after a refusal: the earlier try may have arrived only now
      const find = () => look().catch(() => undefined)
      const isExpired = error instanceof RequestError && error.status === 401
      const found = unanswered.value ? await find() : refusal && !isExpired && (await inTime(find()))
      if (found) return found
      if (refusal) toast(refusal)
      throw error
    }
  }

  return {
    unanswered,
    async run(send, look) {
      const result = await run(send, look)
      unanswered.value = undefined
      return result
    },
  }
}
