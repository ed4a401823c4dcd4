/*
 * Drives the chat entry functions from login to logout over a real socket against the backend of
 * the shared test client. The stored login, the turn counter and the loaded chat outlast a single
 * test, so a logout follows each one. Delays and failures are set as backend faults before the
 * call they should hit, and client.sent shows which requests went out.
 */
import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { Config } from '@/config'
import { useClient } from '../../tests/client'
import { chatReady, connectChat, disconnectChat, reconnectChat, watchUnread } from './index'
import { writeLogin } from './login'
import type { ConversationInfo } from './model'

vi.unmock('@/wfc')

const client = useClient()
beforeAll(() => {
  vi.stubEnv('VITE_IM_SIGN', 'korvane-im-dev')
  vi.stubGlobal('WebSocket', WebSocket)
  Config.IM_SERVER_HOST = new URL(client.backend.url).host
})
beforeEach(() => setActivePinia(createPinia()))
// The logout also raises the turn, so a retry timer left over from one test does nothing when it
// fires in the next.
afterEach(disconnectChat)

const connected = async (): Promise<void> => {
  const { wfc } = await chatReady()
  await vi.waitFor(() => expect(wfc.connectionStatus).toBe(1))
}

const unreadIn = (rows: ConversationInfo[]): number =>
  rows.reduce((sum, { unreadCount }) => sum + unreadCount.unread, 0)

test('login, unread sum, reconnect and logout', async () => {
  const sums: number[] = []
  watchUnread((unread) => sums.push(unread))
  await connectChat({ imOpenId: 'chenzhiyuan' })
  await connected()
  const rows = (await chatReady()).wfc.getConversationList([0, 1, 3], [0])
  const muted = rows.filter(({ isSilent }) => isSilent)
  expect(rows.some(({ unreadCount }) => unreadCount.unreadMention)).toBe(true)
  expect(unreadIn(muted)).toBeGreaterThan(0)
  await vi.waitFor(() => expect(sums).toEqual([0, unreadIn(rows) - unreadIn(muted)]))

  // The stored login now has a user id and a token, so reconnecting goes straight to the socket
  // and sends no login request.
  client.sent.length = 0
  await reconnectChat()
  expect(client.sent).toEqual([])
  await disconnectChat()
  const { wfc } = await chatReady()
  expect([wfc.getUserId(), wfc.getConversationList([0, 1, 3], [0])]).toEqual(['', []])
  await vi.waitFor(() => expect(sums.at(-1)).toBe(0))
  await reconnectChat()
  expect(client.sent).toEqual([])
})

test('whoever leaves while the login is on its way stays out', async () => {
  client.backend.fault({ match: 'POST /ext/loginWithImOpenId', delay: 100 })
  const login = connectChat({ imOpenId: 'chenzhiyuan' })
  // The request has to be out before the user leaves; the raised turn then makes its late answer
  // worthless.
  await vi.waitFor(() => expect(client.sent).toHaveLength(1))
  await disconnectChat()
  await login
  const { wfc } = await chatReady()
  expect([wfc.getUserId(), wfc.connectionStatus]).toEqual(['', -2])
})

test('a failed login is tried again with the next return to the foreground', async () => {
  client.backend.fault({ match: 'POST /ext/loginWithImOpenId', status: 500, times: 1 })
  await connectChat({ imOpenId: 'zhoumin' })
  await reconnectChat()
  await connected()
})

test('a login that the message server no longer accepts is renewed', async () => {
  // The refused token is dropped from the stored login, and the first retry pause of 0 seconds
  // leads to a fresh login.
  writeLogin({ imOpenId: 'zhoumin', userId: 'zhoumin', token: 'of last year' })
  await reconnectChat()
  await connected()
})
