import plainConsole from 'node:console'
import { afterEach, vi } from 'vitest'

// A login starts the chat; tests that are not about it do without (`vi.unmock('@/wfc')` brings it back)
vi.mock('@/wfc', () => ({ connectChat: async () => {}, disconnectChat: async () => {}, chatReady: async () => {} }))

// The simulated browser reports failed requests past the test runner, which prints only what failing tests have said
if (plainConsole !== console) plainConsole.error = (...said) => console.error(...said)

afterEach(() => {
  globalThis.localStorage?.clear()
  globalThis.sessionStorage?.clear()
})
