/*
 * Mounts a component that asks through createAsking and fails once with a given status, then shows
 * its page again and counts the tries. A 401 or 503 is repeated when the page shows, a 403 is not.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { openPage, startPages, topPage } from '@/platform/pages'
import { pageKey } from '@/platform/usePage'
import { RequestError } from '@/router/axios'
import { createAsking } from './createAsking'

startPages({ tabs: [], find: async () => ({}), entered: () => {}, allowed: () => true })

it.each([
  ['what an expired login has refused', 401, 2],
  ['what a busy server has refused', 503, 2],
  ['nothing that is forbidden', 403, 1],
])('asks again for %s once its page is back in sight', async (_, status, asked) => {
  let tries = 0
  const load = async () => {
    if (!tries++) throw new RequestError('', status)
  }
  openPage('/views/test')
  const page = topPage()!
  const setup = () => {
    // Called inside setup, since the page is injected there and its show hook registered.
    createAsking()(load, () => {})()
    return () => null
  }
  const mounted = mount({ setup }, { global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  for (const show of page.hooks.show) show()
  await flushPromises()
  expect(tries).toBe(asked)
  mounted.unmount()
})
