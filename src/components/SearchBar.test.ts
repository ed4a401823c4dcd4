/*
 * Drives the search bar with fake timers and checks the events it emits as text is typed,
 * composed, cleared and confirmed, and the hint it shows per language. The clock stands still
 * unless a test advances it, so the delay before a change can be checked to the millisecond.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { imStorage } from '@/platform/storage'
import SearchBar from './SearchBar.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('one change after a burst of typing, none for a text that an input method is still composing', async () => {
  const bar = mount(SearchBar)
  const input = bar.get('input')
  for (const text of ['滨', '滨江', '滨江三']) await input.setValue(text)
  // Set by hand, since setValue would send an input event that lacks the composing flag.
  input.element.value = '滨江三yuan'
  input.element.dispatchEvent(new InputEvent('input', { isComposing: true }))
  // The delay is 500 ms, counted from the last plain text: nothing at 499, then one change that
  // leaves out the composed letters.
  vi.advanceTimersByTime(499)
  expect(bar.emitted('change')).toBeUndefined()
  vi.advanceTimersByTime(1)
  expect(bar.emitted('change')).toEqual([[{ value: '滨江三' }]])

  input.element.value = '滨江三院'
  await input.trigger('compositionend')
  vi.advanceTimersByTime(500)
  expect(bar.emitted('change')?.at(-1)).toEqual([{ value: '滨江三院' }])
})

test('clearing tells the old text and no change, neither does a text set by the page', async () => {
  const bar = mount(SearchBar, { props: { value: '钢筋', cancelButton: 'none', button: true } })
  await bar.get('input').setValue('钢筋混')
  await bar.get('button').trigger('click')
  // Twice the delay, so a change left pending by the typing would have come out.
  vi.advanceTimersByTime(1000)
  expect(bar.emitted('clear')).toEqual([[{ value: '钢筋混' }]])
  expect(bar.emitted('input')?.at(-1)).toEqual([''])
  expect(bar.emitted('change')).toBeUndefined()
  expect(bar.text()).toBe('')
})

test.for([
  ['is composing', { isComposing: true }, 0],
  ['has just ended it, as Safari reports', { keyCode: 229 }, 0],
  ['is not there', {}, 1],
] as const)('enter while an input method %s', async ([, event, searches]) => {
  const bar = mount(SearchBar)
  await bar.get('input').trigger('keydown', { key: 'Enter', ...event })
  // An event that never fired gives undefined, hence the empty list.
  expect(bar.emitted('confirm') ?? []).toHaveLength(searches)
})

test.for([
  ['zh-TW', '請輸入搜索內容'],
  ['fr', '请输入搜索内容'],
])('the hint for a user of %s', ([language, hint]) => {
  imStorage.set('lang', language)
  expect(mount(SearchBar).get('input').attributes('placeholder')).toBe(hint)
})
