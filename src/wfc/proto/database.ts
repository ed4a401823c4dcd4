/*
 * Keeps the chat's state in IndexedDB and loads it back as one object. An instance exists only
 * once a lock on its name is held, where the browser has Web Locks, and the stores are open.
 * Writes and removals gather in memory, one map per store, until a zero-delay timer flushes them
 * together. Closing flushes what is left, then gives up the database and the lock, in that order.
 */
import type { Chat, StoredMessage } from './chats'
import type { Group, Personal, UserRecord } from './protocol'

export interface Saved {
  messages: StoredMessage[]
  chats: Omit<Chat, 'messages'>[]
  users: UserRecord[]
  groups: Group[]
  device: {
    epoch: string
    seq: number
    lastId: number
    deleted: string[]
    personal: Personal
    delivered: Record<string, number>
  }[]
}

type StoreName = keyof Saved
type Key = string | number
const STORES: StoreName[] = ['messages', 'chats', 'users', 'groups', 'device']

/**
 * The copy on disk of what the chat holds in memory. Changes of one turn of the event loop are written in one
 * transaction, so that the disk never knows a sequence number without the changes that led to it.
 */
export class Database {
  private changes = new Map<StoreName, Map<Key, unknown>>()
  private writing = Promise.resolve()
  private scheduled = false

  private constructor(
    private readonly db: IDBDatabase,
    private readonly release: () => void,
  ) {}

  /** Nothing when this browser stores nothing, or another tab of the same user already keeps the copy. */
  static async open(name: string): Promise<Database | undefined> {
    if (!globalThis.indexedDB) return undefined
    const release = await lock(name)
    if (!release) return undefined
    try {
      return new Database(await openStores(name), release)
    } catch {
      // Without this the lock would stay held after a failed open, and no other tab could keep the
      // copy.
      release()
      return undefined
    }
  }

  async read(): Promise<Saved> {
    const transaction = this.db.transaction(STORES)
    // All five requests go out before the first await, so they share one transaction and see the
    // same state of the disk.
    const all = <K extends StoreName>(name: K): Promise<Saved[K]> => result(transaction.objectStore(name).getAll())
    const [messages, chats, users, groups, device] = await Promise.all([
      all('messages'),
      all('chats'),
      all('users'),
      all('groups'),
      all('device'),
    ])
    return { messages, chats, users, groups, device }
  }

  put(store: StoreName, key: Key, value: unknown): void {
    // The last change to a key wins: a put followed by a remove of the same key in one turn leaves
    // a single delete.
    const changes = this.changes.get(store) ?? new Map<Key, unknown>()
    this.changes.set(store, changes.set(key, value))
    if (this.scheduled) return
    this.scheduled = true
    setTimeout(() => void this.flush())
  }

  /**
   * Travels as undefined, which flush turns into a delete; so undefined can't be stored as a
   * value.
   */
  remove(store: StoreName, key: Key): void {
    this.put(store, key, undefined)
  }

  /**
   * Pending changes go first, or the scheduled flush would write them back into the emptied
   * stores.
   */
  clear(): void {
    this.changes.clear()
    const transaction = this.db.transaction(STORES, 'readwrite')
    for (const store of STORES) transaction.objectStore(store).clear()
  }

  flush(): Promise<void> {
    this.scheduled = false
    const { changes } = this
    // IndexedDB refuses a transaction over no stores; the caller gets the previous write to wait
    // for instead.
    if (!changes.size) return this.writing
    this.changes = new Map()
    const transaction = this.db.transaction([...changes.keys()], 'readwrite')
    for (const [name, values] of changes) {
      const store = transaction.objectStore(name)
      for (const [key, value] of values) {
        if (value === undefined) store.delete(key)
        else store.put(value, key)
      }
    }
    this.writing = new Promise((resolve) => {
      transaction.addEventListener('complete', () => resolve())
      // An abort resolves as well, so that close still gets to release the lock.
      transaction.addEventListener('abort', () => {
        console.warn('chat data could not be written', transaction.error?.name)
        resolve()
      })
    })
    return this.writing
  }

  async close(): Promise<void> {
    await this.flush()
    this.db.close()
    this.release()
  }
}

/** Held until released or until the tab closes. A reloaded page waits a moment for its predecessor to go. */
async function lock(name: string): Promise<(() => void) | undefined> {
  const { locks } = navigator
  if (!locks) return () => {}
  const waiting = new AbortController()
  // Gives up only a request that still waits; aborting after the lock was granted changes nothing.
  setTimeout(() => waiting.abort(), 500)
  return new Promise((resolve) => {
    locks
      .request(name, { signal: waiting.signal }, () => new Promise<void>((release) => resolve(release)))
      .catch(() => resolve(undefined))
  })
}

function openStores(name: string): Promise<IDBDatabase> {
  const opening = indexedDB.open(name, 1)
  // Runs when the database is first created. The stores have no key path, so each put has to pass
  // its key.
  opening.addEventListener('upgradeneeded', () => {
    for (const store of STORES) opening.result.createObjectStore(store)
  })
  return result(opening)
}

const result = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.addEventListener('success', () => resolve(request.result))
    request.addEventListener('error', () => reject(request.error))
  })
