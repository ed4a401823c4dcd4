/*
 * Starts a back end for the tests of whoever calls `useClient`, points the page's address at it
 * and replaces `fetch` with one that records a request before sending it on.
 */
import { afterAll, afterEach, beforeAll, vi } from 'vitest'
import { startBackend, type Backend } from '../server/index'

interface Client {
  backend: Backend
  /** what went out, oldest first */
  sent: { call: string; headers: Record<string, string>; body?: string }[]
}

/** For unit tests that talk to a real back end of their own, as the page that it serves would. */
export function useClient(): Client {
  const client: Client = { backend: undefined as never, sent: [] }

  beforeAll(async () => {
    vi.stubEnv('VITE_TOKEN_CLIENT', 'korvane-app:korvane-dev')
    client.backend = await startBackend()
    const window = globalThis.window as unknown as { happyDOM: { setURL(url: string): void } }
    window.happyDOM.setURL(client.backend.url)
    // Taken before the stub goes in, which would otherwise call itself.
    const { fetch } = globalThis
    vi.stubGlobal('fetch', (url: string, init: RequestInit) => {
      const { pathname, search, href } = new URL(url, client.backend.url)
      const call = `${init.method} ${pathname}${search}`
      client.sent.push({
        call,
        body: typeof init.body === 'string' ? init.body : undefined,
        headers: Object.fromEntries(new Headers(init.headers)),
      })
      return fetch(href, init)
    })
  })
  afterEach(() => {
    client.backend.clearFaults()
    // Emptied in place, so that a test holding on to `sent` keeps the same array.
    client.sent.length = 0
  })
  afterAll(async () => {
    vi.unstubAllGlobals()
    vi.unstubAllEnvs()
    await client.backend.close()
  })
  return client
}
