import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { useUserStore } from '@/store/user'
import { readWebAddress, withIdentity } from './webAddress'

it.each(['javascript:alert(1)', 'data:text/html,x', 'file:///etc/passwd', '/views/a', '', undefined])(
  'takes %s for no web page',
  (text) => expect(readWebAddress(text)).toBeUndefined(),
)

it.each([
  ['https://a.example/board', 'https://a.example/board?ID'],
  ['https://a.example/board?x=1&y=%26', 'https://a.example/board?x=1&y=%26&ID'],
  ['https://a.example/board?x=1#part', 'https://a.example/board?x=1&ID#part'],
  ['https://a.example/#/board', 'https://a.example/#/board?ID'],
  ['https://a.example/?x=1#/board?y=2', 'https://a.example/?x=1#/board?y=2&ID'],
])('tells %s who the user is', (address, expected) => {
  setActivePinia(createPinia())
  useUserStore().access_token = 'a+b'
  const identity = 'accessToken=a%2Bb&tenantId=-1&ognFullId=-1&currPsmId=-1'
  expect(withIdentity(new URL(address)).href).toBe(expected.replace('ID', identity))
})
