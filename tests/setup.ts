import { afterEach, vi } from 'vitest'

// A login starts the chat; tests that are not about it do without (`vi.unmock('@/wfc')` brings it back)
vi.mock('@/wfc', () => ({ connectChat: async () => {}, disconnectChat: async () => {}, chatReady: async () => {} }))

afterEach(() => {
  globalThis.localStorage?.clear()
  globalThis.sessionStorage?.clear()
})
