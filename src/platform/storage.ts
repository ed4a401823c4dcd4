/** Texts that outlast a restart, read and written at once. A browser without storage keeps them until it closes. */
export interface Storage {
  get(key: string): string | undefined
  set(key: string, text: string): void
  remove(key: string): void
  clear(): void
}

function createStorage(prefix: string, owns: (key: string) => boolean): Storage {
  const memory = new Map<string, string>()
  const disk = (): globalThis.Storage | undefined => {
    try {
      return globalThis.localStorage
    } catch {
      return undefined
    }
  }
  return {
    get: (key) => memory.get(key) ?? disk()?.getItem(prefix + key) ?? undefined,
    set(key, text) {
      try {
        disk()!.setItem(prefix + key, text)
        memory.delete(key)
      } catch {
        memory.set(key, text)
      }
    },
    remove(key) {
      memory.delete(key)
      disk()?.removeItem(prefix + key)
    },
    clear() {
      memory.clear()
      const store = disk()
      if (store) for (const key of Object.keys(store)) if (owns(key)) store.removeItem(key)
    },
  }
}

const IM = 'im:'
export const storage = createStorage('', (key) => !key.startsWith(IM))
/** The chat's own name space: clearing it leaves the rest of the app alone. */
export const imStorage = createStorage(IM, (key) => key.startsWith(IM))

export function readRecord<T>(key: string): T | undefined {
  const text = storage.get(key)
  if (!text) return undefined
  try {
    return JSON.parse(text) as T
  } catch {
    return undefined
  }
}

export const writeRecord = (key: string, record: unknown): void => storage.set(key, JSON.stringify(record))
