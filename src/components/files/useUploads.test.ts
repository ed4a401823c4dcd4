/*
 * Drives the upload queue by hand: the mocked `uploadFile` leaves every request open and records
 * it in `sent`, and a test then reports progress, success or failure for each. What the queue
 * hands on collects in `stored`, which shows the order of delivery. The places in `sent` follow
 * the start of the transfers, so a waiting file has none yet and a retry gets a new one at the
 * end.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { uploadFile } from '@/api/admin/file'
import type { SysFile } from '@/api/types'
import { useUploads, type UploadRules } from './useUploads'

vi.mock('@/api/admin/file', () => ({ uploadFile: vi.fn() }))

interface Sent {
  name: string
  signal: AbortSignal
  progress: (percent: number) => void
  succeed: (id: string) => Promise<unknown>
  fail: (message: string) => Promise<unknown>
}
let sent: Sent[]
beforeEach(() => {
  sent = []
  vi.mocked(uploadFile).mockImplementation(
    (_, name, { onProgress, signal } = {}) =>
      new Promise<SysFile>((resolve, reject) => {
        sent.push({
          name,
          signal: signal!,
          progress: onProgress!,
          // Settles the request, then returns the flush, so that awaiting it also covers the
          // handing on, which takes a tick for each file.
          succeed: (id) => (resolve({ id, url: `/f/${id}`, original: name }), flushPromises()),
          fail: (message) => (reject(new Error(message)), flushPromises()),
        })
      }),
  )
})

function start(rules: UploadRules = {}) {
  const stored: string[] = []
  const scope = effectScope()
  // The scope stands in for the form: the queue registers its clean-up there, and stopping the
  // scope runs it.
  const queue = scope.run(() =>
    useUploads(
      () => rules,
      ({ id }) => stored.push(id),
    ),
  )!
  return { ...queue, stored, scope }
}
/**
 * One byte of content keeps it from being refused as empty. The shared default name makes sure
 * that items are told apart by key.
 */
const photo = (name = 'image.jpg', type = 'image/jpeg') => new File(['x'], name, { type })

it('goes on with the others when one fails, and tries that one again', async () => {
  const { uploads, busy, stored, add, retry } = start()
  add([photo(), photo(), photo(), photo(), photo()])
  // Three go at once, so two of the five wait until a place is free.
  expect(sent).toHaveLength(3)
  sent[1]!.progress(64)
  expect(uploads.map(({ percent }) => percent)).toEqual([0, 64, 0, 0, 0])
  // A failure frees its place as well: the fourth file starts here and becomes `sent[3]`, the
  // fifth follows after the next success.
  await sent[0]!.fail('磁盘已满')
  await sent[1]!.succeed('b')
  await sent[2]!.succeed('c')
  await sent[3]!.succeed('d')
  await sent[4]!.succeed('e')
  expect(stored).toEqual(['b', 'c', 'd', 'e'])
  // The failed file can be tried again, so the queue stays busy although nothing is being sent.
  expect([uploads.length, uploads[0]?.failure, busy.value]).toEqual([1, '磁盘已满', true])
  retry(uploads[0]!)
  await sent[5]!.succeed('a')
  expect([stored.at(-1), uploads, busy.value]).toEqual(['a', [], false])
})

it('hands them on as they were chosen, and waits for none that was removed or has failed', async () => {
  const { uploads, stored, add, remove } = start()
  add([photo(), photo(), photo(), photo()])
  await sent[2]!.succeed('c')
  await sent[1]!.succeed('b')
  // Both have arrived, but the first file is still under way and holds them back.
  expect(stored).toEqual([])
  await sent[0]!.fail('磁盘已满')
  expect(stored).toEqual(['b', 'c'])

  add([photo()])
  await sent[4]!.succeed('e')
  // The list now holds the failed first file, the fourth, which is still being sent, and the
  // fifth, which has arrived. Taking out the fourth releases the fifth.
  remove(uploads[1]!)
  await flushPromises()
  expect(stored).toEqual(['b', 'c', 'e'])
})

it('removes the very file, not its namesake, and never reports it', async () => {
  const { uploads, stored, add, remove } = start()
  add([photo(), photo()])
  remove(uploads[1]!)
  expect(sent.map(({ signal }) => signal.aborted)).toEqual([false, true])
  // The mock ignores the signal and answers anyway; the queue has to drop the result of an aborted
  // transfer itself.
  await sent[1]!.succeed('b')
  await sent[0]!.succeed('a')
  expect(stored).toEqual(['a'])
})

it('refuses what the field does not take without sending it', () => {
  const large = photo('big.jpg')
  // An own property hides the real size, so no 101 MB have to be allocated.
  Object.defineProperty(large, 'size', { value: 101 * 1024 * 1024 })
  const { uploads, add } = start({ media: 'image', room: 4 })
  // There is room for four, so the fifth is cut off and gets no entry at all. "old.bmp" has no
  // type and is taken for its name.
  add([photo('a.pdf', 'application/pdf'), large, new File([], 'empty.png'), photo('old.bmp', ''), photo('fifth.png')])
  expect(uploads.map(({ failure }) => failure)).toEqual(['这里只能上传图片', '文件超过 100 MB', '文件是空的', ''])
  expect(sent.map(({ name }) => name)).toEqual(['old.bmp'])
})

it('stops with the form that holds it', () => {
  const { add, scope } = start()
  add([photo(), photo(), photo(), photo()])
  scope.stop()
  // Three signals and not four: the waiting file was dropped before the transfers were aborted, so
  // it never started.
  expect(sent.map(({ signal }) => signal.aborted)).toEqual([true, true, true])
})
