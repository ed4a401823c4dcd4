import { shallowRef } from 'vue'
import type { PmProjectInfo } from '@/api/types'
import { useLoaded, type Loaded } from '@/components/loaded/useLoaded'
import type { Board, Feed } from './board'

type Project = Pick<PmProjectInfo, 'id' | 'projectAbbreviation'>
/** The key is the project's id; without one nothing is asked. */
type Call<T> = Loaded<{ answer: T } | undefined, string | undefined>

function feedOf<T>(call: Call<unknown>, value: () => T | undefined): Feed<T> {
  const { shown, busy, failure, retry } = call
  return {
    value,
    state: () =>
      shown.value ? 'answered' : busy.value ? 'waiting' : failure.value === undefined ? 'unasked' : 'failed',
    failure: () => failure.value,
    retry,
    map: (take) =>
      feedOf(call, () => {
        const whole = value()
        return whole === undefined ? undefined : (take(whole) ?? undefined)
      }),
  }
}

/** All calls of a board go out at once, and each answer fills its own sections. */
export function useBoard(board: Board) {
  const project = shallowRef<Project>()
  const calls: Call<unknown>[] = []

  const sections = board(<T>(send: (projectId: string, before?: T) => Promise<T>) => {
    const call: Call<T> = useLoaded(
      async (id: string | undefined) => (id === undefined ? undefined : { answer: await send(id, answer()) }),
      undefined,
    )
    const answer = () => call.shown.value?.answer ?? undefined
    calls.push(call)
    return feedOf(call, answer)
  })

  async function load(): Promise<void> {
    await Promise.all(calls.map((call) => call.load(project.value?.id ?? '')))
  }

  function choose(chosen: Project): Promise<void> {
    // One project's figures must never stand under the name of another
    if (chosen.id !== project.value?.id) for (const call of calls) call.shown.value = undefined
    project.value = chosen
    return load()
  }

  return { sections, project, load, choose }
}
