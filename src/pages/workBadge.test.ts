/*
 * Checks that the work badge starts afresh for each user and adds counts as numbers. Both tests
 * share the module's `waiting`, so the second overwrites what the first has left.
 */
import { beforeAll, expect, it, vi } from 'vitest'
import { signIn } from '@/bill/testForm'
import { tabBar } from '@/platform/tabBar'
import { useClient } from '../../tests/client'
import { WORK_CENTRE } from './tabs'
import { tellWaiting, waiting, watchWork } from './workBadge'

const client = useClient()
beforeAll(() => signIn('zhoumin'))

it('counts for the next user, though the last one is still waiting for his answer', async () => {
  client.backend.fault({ match: 'GET */waitTasks', times: 1, delay: 2000 })
  watchWork()
  await vi.waitUntil(() => client.sent.some(({ call }) => call.includes('waitTasks')))
  await signIn('admin')
  watchWork()
  await expect.poll(() => Object.keys(waiting).toSorted()).toEqual(['approvalitems', 'task'])
})

it('adds up what a server has counted in texts, or not at all', () => {
  // Text would join to "62"; as numbers 6 and 2 make 8, and null becomes 0.
  tellWaiting(JSON.parse('{ "approvalitems": "6", "task": "2", "risk": null }'))
  expect([tabBar.badges[WORK_CENTRE], waiting.risk]).toEqual(['8', 0])
})
