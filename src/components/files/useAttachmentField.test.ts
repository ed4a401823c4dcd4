/*
 * Checks that the text of joined ids decides what is shown, and that it outlives missing files,
 * failures and late answers. `getFiles` is a mock, so each test sets what the server says and
 * when. The watcher runs at once inside `open`, so an answer has to be prepared before that call;
 * `flushPromises` then lets the answer and later watcher runs finish.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { getFiles } from '@/api/admin/file'
import { useAttachmentField } from './useAttachmentField'

vi.mock('@/api/admin/file', () => ({ getFiles: vi.fn() }))
const answer = vi.mocked(getFiles)
const stored = (...ids: string[]) => ids.map((id) => ({ id, url: `/f/${id}.pdf`, original: `${id}.pdf` }))
const open = (text: string | null) => effectScope().run(() => useAttachmentField(ref(text)))!
const shown = (field: ReturnType<typeof open>) => field.files.value.map(({ id }) => id)

// `void` matters: `mockReset` returns the mock, and Vitest would call a function returned from
// `beforeEach` as a cleanup.
beforeEach(() => void answer.mockReset())

it('shows the files in the order of the text and keeps ids that the server does not know', async () => {
  // The answer comes as b, a, yet a, b is shown, since `files` walks the ids of the text and not
  // the map.
  answer.mockResolvedValue(stored('b', 'a'))
  const field = open('a,gone,b')
  expect(field.state.value).toBe('loading')
  await flushPromises()
  expect(shown(field)).toEqual(['a', 'b'])
  field.remove('a')
  await flushPromises()
  expect(field.ids.value).toBe('gone,b')
  // Removing "a" runs the watcher again, but "b" is known and "gone" was already asked for, so
  // nothing is missing and no second request goes out.
  expect(answer).toHaveBeenCalledTimes(1)
})

it.each([null, ''])('asks nothing for %j and writes the empty text when the last file goes', async (text) => {
  const field = open(text)
  expect([field.state.value, shown(field)]).toEqual(['ready', []])
  field.add({ id: 'new', url: '/f/new.pdf', name: 'new.pdf' })
  await nextTick()
  expect([field.ids.value, shown(field)]).toEqual(['new', ['new']])
  field.remove('new')
  expect(field.ids.value).toBe('')
  // `add` puts the file among the known ones before it changes the text, so the watcher finds no
  // id to ask for.
  expect(answer).not.toHaveBeenCalled()
})

it('keeps the stored ids while they cannot be shown, and shows them on another try', async () => {
  answer.mockRejectedValue(new Error('offline'))
  const field = open('a,b')
  await flushPromises()
  expect([field.state.value, field.ids.value]).toEqual(['failed', 'a,b'])
  // The longer text makes the watcher ask for "a" and "b" again, which fails again; "c" is shown
  // because `add` brought its data along.
  field.add({ id: 'c', url: '/f/c.pdf', name: 'c.pdf' })
  await flushPromises()
  expect([field.state.value, field.ids.value, shown(field)]).toEqual(['failed', 'a,b,c', ['c']])
  answer.mockResolvedValue(stored('a', 'b'))
  // Ids count as asked for only after a successful answer, so both are still missing here and are
  // requested once more.
  await field.resolve()
  expect([field.state.value, shown(field)]).toEqual(['ready', ['a', 'b', 'c']])
})

it('is not disturbed by the late answer to another record', async () => {
  let fail: (reason: Error) => void = () => {}
  // The request for "a" stays open until `fail` is called, while the one for "b" is answered at
  // once.
  answer.mockReturnValueOnce(new Promise((_, reject) => (fail = reject))).mockResolvedValueOnce(stored('b'))
  const field = open('a')
  field.ids.value = 'b'
  await flushPromises()
  // This rejection belongs to call 1 while the counter stands at 2, so it must not turn "ready"
  // into "failed".
  fail(new Error('offline'))
  await flushPromises()
  expect([field.state.value, shown(field)]).toEqual(['ready', ['b']])
})
