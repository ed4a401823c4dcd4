import type { Ref } from 'vue'
import { keepThroughReload } from '@/platform/keepThroughReload'
import { changesSince } from '@/util/changes'
import { askToLeave, tellResumed } from '@/util/prompt'
import { useSaving } from './useSaving'

interface Settings {
  /** names a sheet, beside the form of its page */
  part?: string
  /** nothing is typed here */
  readonly?: () => boolean
}

interface Left<R> {
  changes: Partial<R>
  uploading: boolean
}

/** Guards what is typed into the record of a form or sheet: it outlives a reload, and nobody leaves it unasked. */
export function useTyped<R extends object>(
  record: Ref<R | undefined>,
  { part = '', readonly = () => false }: Settings = {},
) {
  const { saving, uploading, follow } = useSaving()
  let found = ''

  const isChanged = (): boolean => Boolean(record.value) && JSON.stringify(record.value) !== found
  const changes = (now = record.value): Partial<R> => (now ? changesSince(JSON.parse(found) as R, now) : {})
  const unsaved = (): Left<R> | undefined =>
    !readonly() && (isChanged() || uploading.value) ? { changes: changes(), uploading: uploading.value > 0 } : undefined
  let left: Left<R> | undefined = keepThroughReload(() => left ?? unsaved(), part)

  /** From here on the record is as the user finds it, with what he had typed before a reload. */
  function begin(given: R): void {
    found = JSON.stringify(given)
    record.value = { ...given, ...left?.changes }
    if (left) tellResumed(left.uploading)
    left = undefined
  }

  if (record.value) begin(record.value)

  /** Adds what arrives late; what was typed meanwhile stays. */
  function learn(facts: Partial<R>): void {
    const typed = changes()
    found = JSON.stringify({ ...(JSON.parse(found) as R), ...facts })
    Object.assign(record.value ?? {}, facts, typed)
  }

  return {
    begin,
    learn,
    isChanged,
    changes,
    /** False to stay. */
    mayLeave: async (): Promise<boolean> => !(left ?? unsaved()) || (await askToLeave()),
    saving,
    follow,
  }
}
