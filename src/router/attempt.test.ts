/*
 * Has the backend refuse a change with code 1 and checks whether a fresh attempt answers with what
 * look finds or lets the refusal through with its toast.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { post } from '@/api/client'
import { signIn } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import { useClient } from '../../tests/client'
import { createAttempt, type Attempt } from './attempt'

const client = useClient()
beforeAll(() => signIn('admin'))
beforeEach(() => (overlays.toast = ''))

type Send = Parameters<Attempt['run']>[0]
const change = () => post('/oa/OaUmbrella')
const doubted: Send = (doubt) => doubt(change)

// A refusal is held back only when the change went through doubt: the last row would find
// 'arrived' too, yet look is not asked. The promise that never settles loses to the 3000 ms of
// inTime.
it.each<[string, Send, unknown, unknown, string]>([
  ['that has arrived all the same', doubted, 'arrived', 'arrived', ''],
  ['that has not arrived', doubted, undefined, 'refused', '已有更新'],
  ['that is looked for without an answer', doubted, new Promise(() => {}), 'refused', '已有更新'],
  ['that nobody doubts', change, 'arrived', 'refused', '已有更新'],
])('the refusal of a change %s', async (_, send, found, outcome, shown) => {
  client.backend.fault({ match: 'POST /oa/OaUmbrella', code: 1, msg: '已有更新' })
  const look = vi.fn(() => Promise.resolve(found))
  const result = createAttempt().run(send, look)
  expect(await result.catch(() => 'refused')).toBe(outcome)
  expect(overlays.toast).toBe(shown)
})
