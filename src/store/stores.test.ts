import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { getStore, removeStore, setStore } from './entries'
import { useLogsStore, withoutSecrets } from './logs'
import { useTagsStore } from './tags'

beforeEach(() => setActivePinia(createPinia()))

it.each([5, false, '0', '', null, { a: [1] }])('stores %j and gives it back', (content) => {
  setStore({ name: 'n', content })
  expect(getStore({ name: 'n' })).toEqual(content)
  removeStore({ name: 'n' })
  expect(getStore({ name: 'n' })).toBeUndefined()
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
  expect(logs.logsList).toMatchObject([{ id: 1, message: 'design: 3 of id=1', info: '{"id":7}' }, { id: 0 }])
})

it('lists a visited page once, and lets all but the only one be closed', () => {
  const tags = useTagsStore()
  const closes = () => tags.tagList.map(({ value, close }) => [value, close])
  tags.ADD_TAG({ value: '/a' })
  expect(closes()).toEqual([['/a', false]])
  tags.ADD_TAG({ value: '/b' })
  tags.ADD_TAG({ value: '/a' })
  expect(tags.tag.value).toBe('/a')
  expect(closes()).toEqual([
    ['/a', true],
    ['/b', true],
  ])
  tags.DEL_TAG({ value: '/b' })
  expect(closes()).toEqual([['/a', false]])
})
