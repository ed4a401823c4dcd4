/**
 * Tokens and passwords. In the browser they are encrypted with a key that cannot be exported; the cipher texts lie in
 * local storage ('device': outlasts a restart) or session storage ('tab': until the browser tab closes).
 * Where a browser offers no such key, secrets live in memory only.
 */
type Life = 'device' | 'tab'

const PREFIX = 'secret:'
const values = new Map<string, string>()
let opening: Promise<CryptoKey | undefined> | undefined
let writing: Promise<void> = Promise.resolve()

const disk = (life: Life): Storage => (life === 'device' ? localStorage : sessionStorage)
const toText = (bytes: Uint8Array): string => btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
const toBytes = (text: string): Uint8Array<ArrayBuffer> => Uint8Array.from(atob(text), (c) => c.charCodeAt(0))

function openKey(): Promise<CryptoKey> {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open('keys', 1)
    opening.addEventListener('upgradeneeded', () => opening.result.createObjectStore('keys'))
    opening.addEventListener('error', () => reject(opening.error))
    opening.addEventListener('success', async () => {
      const db = opening.result
      const ask = <T>(mode: IDBTransactionMode, run: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> =>
        new Promise((ok, fail) => {
          const request = run(db.transaction('keys', mode).objectStore('keys'))
          request.addEventListener('success', () => ok(request.result))
          request.addEventListener('error', () => fail(request.error))
        })
      try {
        const known = await ask('readonly', (store) => store.get('secrets') as IDBRequest<CryptoKey | undefined>)
        if (known) return resolve(known)
        const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
        await ask('readwrite', (store) => store.put(made, 'secrets'))
        resolve(made)
      } catch (error) {
        reject(error)
      } finally {
        db.close()
      }
    })
  })
}

const secretKey = (): Promise<CryptoKey | undefined> => (opening ??= openKey().catch(() => undefined))

function stored(): [Storage, string][] {
  try {
    return (['device', 'tab'] as const).flatMap((life) =>
      Object.keys(disk(life)).flatMap((name): [Storage, string][] =>
        name.startsWith(PREFIX) ? [[disk(life), name]] : [],
      ),
    )
  } catch {
    return []
  }
}

/** Reads every secret into memory. Runs before the application store is created, so that reading is at once. */
export async function loadSecrets(): Promise<void> {
  // A first start has nothing to read and does not wait for the key
  const opened = secretKey()
  for (const [store, name] of stored()) {
    const key = await opened
    if (!key) return
    try {
      const [iv, data] = store.getItem(name)!.split('.').map(toBytes)
      const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: iv! }, key, data!)
      values.set(name.slice(PREFIX.length), new TextDecoder().decode(plain))
    } catch {
      store.removeItem(name)
    }
  }
}

export const getSecret = (name: string): string | undefined => values.get(name)

export function setSecret(name: string, value: string, life: Life): Promise<void> {
  values.set(name, value)
  const write = async (): Promise<void> => {
    const key = await secretKey()
    if (!key || values.get(name) !== value) return
    const iv = crypto.getRandomValues(new Uint8Array(12))
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(value))
    if (values.get(name) !== value) return
    disk(life === 'device' ? 'tab' : 'device').removeItem(PREFIX + name)
    disk(life).setItem(PREFIX + name, `${toText(iv)}.${toText(new Uint8Array(data))}`)
  }
  // Where the storage is full, this secret lives in memory only, and the next ones still get their chance
  writing = writing.then(write).catch(() => {})
  return writing
}

export function clearSecrets(): void {
  values.clear()
  for (const [store, name] of stored()) store.removeItem(name)
}

export function removeSecret(name: string): void {
  values.delete(name)
  for (const life of ['device', 'tab'] as const) {
    try {
      disk(life).removeItem(PREFIX + name)
    } catch {
      // no storage: the secret lived in memory only
    }
  }
}
