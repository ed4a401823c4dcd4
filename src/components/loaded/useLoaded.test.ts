/*
 * Checks what useLoaded shows, and where it tells a failure, when answers come late, fail or are
 * refused. The first key is asked for on creation, so each test begins with a request already
 * under way.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { overlays } from '@/platform/dialog'
import { RequestError } from '@/router/axios'
import { useLoaded } from './useLoaded'

it('shows the last thing asked for, and keeps it when the next one does not come', async () => {
  const answers = new Map<string, (text: string) => void>()
  let broken = false
  const loaded = useLoaded(
    (key: string) =>
      broken ? Promise.reject(new RequestError('', 0)) : new Promise<string>((answer) => answers.set(key, answer)),
    'a',
  )
  void loaded.load('b')
  answers.get('b')!('B')
  // The answer for 'a' comes last, but the call for 'b' has overtaken it, so it is dropped.
  answers.get('a')!('A')
  await flushPromises()
  expect(loaded.shown.value).toBe('B')

  broken = true
  await loaded.load('c')
  // With 'B' still shown, `failure` stays undefined and the loss is told in a toast instead.
  expect([loaded.shown.value, loaded.busy.value, loaded.failure.value]).toEqual(['B', false, undefined])
  expect(overlays.toast).toContain('没有连上服务器')
})

it('says why there is nothing, and asks for the same thing again', async () => {
  let tries = 0
  const loaded = useLoaded(async (key: string) => {
    if (!tries++) throw new RequestError('数据不存在', 200)
    return key
  }, 'a')
  await flushPromises()
  expect(loaded.failure.value).toBe('数据不存在')
  await loaded.retry()
  expect([loaded.shown.value, loaded.failure.value]).toEqual(['a', undefined])
})

it.each([
  ['a sentence of ours', new Error('缺少配置项'), '缺少配置项'],
  ['what a browser says', new TypeError("Cannot read properties of null (reading 'title')"), ''],
])('shows or hides %s', async (_, error, shown) => {
  const loaded = useLoaded(() => Promise.reject(error), undefined)
  await flushPromises()
  // The empty text still differs from undefined: it marks a failure that has no words fit to show.
  expect(loaded.failure.value).toBe(shown)
})
