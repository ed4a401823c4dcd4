/** Finds something once for every set of keys, and answers from memory afterwards. */
export function remember<K extends string[], T>(find: (...keys: K) => T): (...keys: K) => T {
  const found = new Map<string, T>()
  return (...keys) => {
    const key = keys.join('\n')
    let value = found.get(key)
    if (value === undefined) {
      value = find(...keys)
      found.set(key, value)
    }
    return value
  }
}
