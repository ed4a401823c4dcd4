import { ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import { toast } from '@/platform/dialog'
import { reasonOf, tellUnanswered } from '@/router/tellUnanswered'
import { whenSeenAgain } from './whenSeenAgain'

/** One thing at a time from the server, such as the article that a page shows. */
export interface Loaded<T, K = void> {
  shown: ShallowRef<T | undefined>
  busy: Ref<boolean>
  /** why there is nothing to show; empty when no answer came */
  failure: Ref<string | undefined>
  /** What is shown stays until the next thing is here; an answer that a later call has overtaken is dropped. */
  load(key: K): Promise<void>
  retry(): Promise<void>
}

/** Begins with the first thing at once. */
export function useLoaded<T, K = void>(ask: (key: K) => Promise<T>, first: NoInfer<K>): Loaded<T, K> {
  const shown = shallowRef<T>()
  const busy = ref(false)
  const failure = ref<string>()
  let wanted: K = first
  let run = 0

  async function load(key: K): Promise<void> {
    const mine = ++run
    wanted = key
    busy.value = true
    failure.value = undefined
    try {
      const answer = await ask(key)
      if (mine === run) shown.value = answer
    } catch (error) {
      if (mine !== run) return
      const reason = reasonOf(error)
      if (shown.value === undefined) failure.value = reason
      else if (reason) toast(reason)
      else tellUnanswered(error)
    } finally {
      if (mine === run) busy.value = false
    }
  }

  void load(first)
  const retry = () => load(wanted)
  whenSeenAgain(() => void (failure.value !== undefined && retry()))
  return { shown, busy, failure, load, retry }
}
