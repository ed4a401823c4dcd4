import { computed, shallowReactive, shallowRef, watch } from 'vue'

export interface TreeSettings<R> {
  /** the records at the top; a function, so that the tree follows them */
  data: () => R[]
  keyOf: (record: R) => string
  /** records that came with their parent */
  childrenOf?: (record: R) => R[] | undefined
  /** asks for the records below one, when it is first opened */
  load?: (record: R) => Promise<R[]>
  isLeaf?: (record: R) => boolean
  /** one mark in the whole tree */
  single?: boolean
  /** a mark stays with its record instead of spreading to those below and above */
  checkStrictly?: boolean
  /** opening one closes the others of its level */
  accordion?: boolean
}

export interface TreeRow<R> {
  key: string
  data: R
  level: number
  leaf: boolean
}

interface Place<R> {
  data: R
  parent?: string
}

/**
 * A tree as the rows that are in sight. What is open and what is marked is kept by key, not in the records, so that
 * marks outlive a search that puts other records into the tree.
 */
export function useTree<R>(settings: TreeSettings<R>) {
  const { data, keyOf, load, single, checkStrictly, accordion } = settings
  const open = shallowReactive(new Set<string>())
  const loading = shallowReactive(new Set<string>())
  const loaded = shallowReactive(new Map<string, R[]>())
  const marked = shallowReactive(new Map<string, R>())
  const current = shallowRef('')

  const below = (record: R): R[] | undefined => loaded.get(keyOf(record)) ?? settings.childrenOf?.(record)
  const isLeaf = (record: R): boolean => settings.isLeaf?.(record) || (below(record) ? !below(record)!.length : !load)

  const places = computed(() => {
    const found = new Map<string, Place<R>>()
    const walk = (records: R[], parent?: string): void => {
      for (const record of records) {
        const key = keyOf(record)
        found.set(key, { data: record, parent })
        walk(below(record) ?? [], key)
      }
    }
    walk(data())
    return found
  })

  const rows = computed(() => {
    const seen: TreeRow<R>[] = []
    const walk = (records: R[], level: number): void => {
      for (const record of records) {
        const key = keyOf(record)
        seen.push({ key, data: record, level, leaf: isLeaf(record) })
        if (open.has(key)) walk(below(record) ?? [], level + 1)
      }
    }
    walk(data(), 0)
    return seen
  })

  function above(key: string): string[] {
    const keys: string[] = []
    for (let at = places.value.get(key)?.parent; at !== undefined; at = places.value.get(at)?.parent) keys.push(at)
    return keys
  }

  /** Records that are not marked themselves but hold marked ones. */
  const partly = computed(() => {
    const keys = new Set<string>()
    if (!checkStrictly && !single)
      for (const key of marked.keys()) for (const one of above(key)) if (!marked.has(one)) keys.add(one)
    return keys
  })
  /** The way from the top to the current record. */
  const leading = computed(() => new Set(above(current.value)))

  const put = (record: R, on: boolean): void =>
    void (on ? marked.set(keyOf(record), record) : marked.delete(keyOf(record)))

  function spread(record: R, on: boolean): void {
    put(record, on)
    for (const one of below(record) ?? []) spread(one, on)
  }

  function mark(record: R, on: boolean): void {
    if (single) marked.clear()
    if (single || checkStrictly) return put(record, on)
    spread(record, on)
    for (const key of above(keyOf(record))) {
      const { data: parent } = places.value.get(key)!
      put(
        parent,
        below(parent)!.every((one) => marked.has(keyOf(one))),
      )
    }
  }

  async function toggle(record: R): Promise<void> {
    const key = keyOf(record)
    if (open.delete(key) || isLeaf(record)) return
    if (!below(record) && load) {
      if (loading.has(key)) return
      const top = data()
      loading.add(key)
      try {
        const records = await load(record)
        // Meanwhile a search may have replaced the tree
        if (top !== data()) return
        loaded.set(key, records)
        if (!records.length) return
      } catch {
        return
      } finally {
        loading.delete(key)
      }
    }
    const parent = places.value.get(key)?.parent
    if (accordion) for (const one of open) if (places.value.get(one)?.parent === parent) open.delete(one)
    open.add(key)
  }

  watch(
    data,
    (records) => {
      if (load) {
        loaded.clear()
        open.clear()
      }
      // A single record at the top stands open, for there is nothing to choose
      if (records.length === 1 && !open.has(keyOf(records[0]!))) void toggle(records[0]!)
    },
    { immediate: true },
  )

  return {
    rows,
    current,
    leading,
    marked: computed(() => [...marked.values()]),
    /** Marked records without those below them: each stands for all that it holds. */
    topmost: (): R[] => {
      const walk = (records: R[]): R[] =>
        records.flatMap((record) => (marked.has(keyOf(record)) ? [record] : walk(below(record) ?? [])))
      return walk(data())
    },
    isOpen: (key: string) => open.has(key),
    isLoading: (key: string) => loading.has(key),
    stateOf: (key: string): 'on' | 'part' | 'off' => (marked.has(key) ? 'on' : partly.value.has(key) ? 'part' : 'off'),
    toggle,
    mark,
    /** A record that is marked, wholly or in part, is cleared. */
    check: (record: R): void =>
      mark(record, single || (!marked.has(keyOf(record)) && !partly.value.has(keyOf(record)))),
    clear: (): void => marked.clear(),
  }
}

export type Tree<R> = ReturnType<typeof useTree<R>>
