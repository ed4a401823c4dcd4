import { computed, shallowReactive } from 'vue'

/**
 * What was ticked. Records are kept, not positions, so that ticks outlive searches and lists that have gone.
 * `given` are keys known before their records: they count as soon as such a record has been seen.
 */
export function useChosen<R>(idOf: (row: R) => string | number, given: readonly (string | number)[] = []) {
  const keyOf = (row: R): string => String(idOf(row))
  const chosen = shallowReactive(new Map<string, R>())
  const awaited = new Set(given.map(String))

  return {
    rows: computed(() => [...chosen.values()]),
    has: (row: R): boolean => chosen.has(keyOf(row)),
    toggle(row: R): void {
      const key = keyOf(row)
      if (!chosen.delete(key)) chosen.set(key, row)
    },
    recognise(rows: readonly R[]): void {
      for (const row of rows) if (awaited.delete(keyOf(row))) chosen.set(keyOf(row), row)
    },
    waits: (): boolean => awaited.size > 0,
  }
}
