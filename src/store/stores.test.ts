/*
 * Checks how entries and secrets are stored and cleared, which menu answers a route, what the log
 * keeps and how the list of visited pages changes. The modules run unmocked, so a value set
 * through one can be looked for through another. Each test gets a new Pinia, which renews store
 * state but clears no storage.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import type { MenuNode } from '@/api/types'
import { getSecret, loadSecrets, setSecret } from '@/platform/secrets'
import { imStorage, storage } from '@/platform/storage'
import { clearStore, getStore, removeStore, setStore } from './entries'
import { useLogsStore, withoutSecrets } from './logs'
import { useTagsStore } from './tags'
import { getMenuInfoByPath } from './who'

beforeEach(() => setActivePinia(createPinia()))

// Falsy contents are in the table because a truth test on reading would turn them into absence.
// null has the dataType "object", as typeof gives it.
it.each([5, false, '0', '', null, { a: [1] }])('stores %j and gives it back', (content) => {
  setStore({ name: 'n', content })
  expect(getStore({ name: 'n' })).toEqual(content)
  expect(getStore({ name: 'n', debug: true })).toMatchObject({ dataType: typeof content, content })
  removeStore({ name: 'n' })
  expect(getStore({ name: 'n' })).toBeUndefined()
})

it('leaves nothing when it is cleared, not even a secret for the next start', async () => {
  setStore({ name: 'n', content: 5 })
  setStore({ name: 'access_token', content: 'abc' })
  storage.set('platform', 'app_saas')
  imStorage.set('token', 'def')
  await setSecret('password', 'ghi', 'device')
  clearStore()
  // Reads the secrets again as a start does, so one left on the device would come back.
  await loadSecrets()
  const left = [getStore({ name: 'n' }), getStore({ name: 'access_token' }), getSecret('password')]
  expect([...left, storage.get('platform'), imStorage.get('token')].filter(Boolean)).toEqual([])
})

it.each([
  ['views/a/index', 'child'],
  ['views/b/index', 'first'],
  ['views/c/index', undefined],
])('finds the menu of %s in a tree', (route, id) => {
  // Parent and child share the path, so only the search order makes "child" the answer.
  const children = [{ id: 'child', path: '/a/index', children: null }]
  const tree = [
    { id: 'parent', path: '/a/index', children },
    { id: 'first', path: '/b/index' },
    { id: 'second', path: '/b/index' },
  ] as MenuNode[]
  expect(getMenuInfoByPath(tree, route)?.id).toBe(id)
})

it.each([
  ['{"headers":{"Authorization":"Bearer abc.DEF-1"}}', 'abc'],
  ['{"username":"a","password":"my secret, \\"1\\""}', 'secret'],
  ['POST /x?access_token=abc&id=1', 'abc'],
  ['username=a&password=abc', 'abc'],
])('keeps secrets out of the log: %s', (text, secret) => expect(withoutSecrets(text)).not.toContain(secret))

it('keeps what explains an error', () => {
  const logs = useLogsStore()
  for (const message of ['first', 'design: 3 of id=1'])
    logs.ADD_LOGS({ type: 'error', message, stack: '', info: { id: 7 } })
  // The newest entry comes first: ids count up from 0, so the second message has id 1 at place 0.
  expect(logs.logsList).toMatchObject([{ id: 1, message: 'design: 3 of id=1', info: '{"id":7}' }, { id: 0 }])
})

it('lists a visited page once, and lets all but the only one be closed', () => {
  const tags = useTagsStore()
  const closes = () => tags.tagList.map(({ value, close }) => [value, close])
  tags.ADD_TAG({ value: '/a' })
  expect(closes()).toEqual([['/a', false]])
  tags.ADD_TAG({ value: '/b' })
  // The listed entry has a close mark by now and this argument has none, yet both must count as
  // one page.
  tags.ADD_TAG({ value: '/a' })
  expect(tags.tag.value).toBe('/a')
  expect(closes()).toEqual([
    ['/a', true],
    ['/b', true],
  ])
  tags.DEL_TAG({ value: '/b' })
  expect(closes()).toEqual([['/a', false]])
})
