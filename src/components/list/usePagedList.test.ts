/*
 * Plays the server by hand against usePagedList: requests are collected in the order they are
 * made, and a test answers or fails each when it likes, so that late, lost and overtaken answers
 * can be staged. A call such as `reload` or `more` is started without awaiting it, its request is
 * settled, and only then is its promise awaited. The last tests on repeated rows and on lists
 * without a count use plain async functions instead, as no timing matters there.
 */
import { expect, test } from 'vitest'
import { overlays } from '@/platform/dialog'
import { RequestError } from '@/router/axios'
import { usePagedList, type PageAsked, type PageReceived } from './usePagedList'

/** A server whose answers the test gives by hand. */
function server() {
  // The index is the order of asking, also for requests that are never settled. Failing without a
  // reason gives a RequestError with no text and status 0.
  const calls: { asked: PageAsked; answer(page: PageReceived<number>): void; fail(reason?: Error): void }[] = []
  const ask = (asked: PageAsked) =>
    new Promise<PageReceived<number>>((answer, reject) =>
      calls.push({ asked, answer, fail: (reason = new RequestError('', 0)) => reject(reason) }),
    )
  return { ask, calls }
}

test('a failed page is asked for again and no row is skipped', async () => {
  const { ask, calls } = server()
  const list = usePagedList(ask, { size: 2 })
  const first = list.reload()
  calls[0]!.answer({ records: [1, 2], total: 4 })
  await first
  const second = list.more()
  calls[1]!.fail()
  await second
  expect([list.state.value, list.rows.value]).toEqual(['failed', [1, 2]])
  // `more` also goes on from 'failed'. Page 2 never arrived, so the count of arrived pages is
  // still 1 and page 2 is asked for again.
  const again = list.more()
  expect(calls[2]!.asked.current).toBe(2)
  calls[2]!.answer({ records: [3, 4], total: 4 })
  await again
  expect([list.state.value, list.rows.value]).toEqual(['end', [1, 2, 3, 4]])
})

test('whoever reads the second page keeps his place when the list is asked again', async () => {
  const { ask, calls } = server()
  const list = usePagedList(ask, { size: 2 })
  const first = list.reload()
  calls[0]!.answer({ records: [1, 2], total: 6 })
  await first
  const second = list.more()
  calls[1]!.answer({ records: [3, 4], total: 6 })
  await second
  // Two events may come at once
  void list.refresh()
  // The second refresh overtakes the first, whose request stays unanswered as calls[2]. Four rows
  // at size 2 are two pages, so one request asks for 1 × 4 rows.
  const again = list.refresh()
  expect(calls[3]!.asked).toEqual({ current: 1, size: 4 })
  calls[3]!.answer({ records: [1, 3, 4, 5], total: 5 })
  await again
  expect(list.rows.value).toEqual([1, 3, 4, 5])
  // The four rows received count as two arrived pages, so the next request is page 3 at the usual
  // size.
  void list.more()
  expect(calls[4]!.asked).toEqual({ current: 3, size: 2 })
})

test('a long list is not asked for again whole', () => {
  const { ask, calls } = server()
  const list = usePagedList(ask, { size: 20 })
  // The rows are put in directly to spare 150 requests. Of 3000 only 100 count: 100 / 20 gives 5
  // pages, asked for as one page of 100.
  list.rows.value = Array.from({ length: 3000 }, (_, row) => row)
  void list.refresh()
  expect(calls[0]!.asked).toEqual({ current: 1, size: 100 })
})

test('a row that others have pushed onto the next page stands once, and rows that only share an id all stand', async () => {
  const pages = [['a', 'b'], ['b', 'c'], ['c', 'd'], []]
  const idOf = { a: 1, b: 2, c: 3, d: 3 } as Record<string, number>
  const list = usePagedList(
    async ({ current }) => ({ records: pages[current - 1]!.map((name) => ({ id: idOf[name], name })), total: 6 }),
    { size: 2 },
  )
  await list.reload()
  // Page 2 adds only c, page 3 only d: it has the id of c but another name. Four rows never reach
  // the total of 6, so it is the empty fourth page that ends the loop.
  while (list.state.value === 'more') await list.more()
  expect(list.rows.value.map(({ name }) => name)).toEqual(['a', 'b', 'c', 'd'])
})

test('says why rows that stand there are not the answer', async () => {
  const { ask, calls } = server()
  const list = usePagedList(ask)
  const first = list.reload()
  calls[0]!.answer({ records: [1], total: 1 })
  await first
  const pulled = list.reload()
  // The old row stays after a failed reload and would pass for the answer, so the reason is also
  // told as a toast.
  calls[1]!.fail(new RequestError('没有查看权限', 200))
  await pulled
  expect([list.rows.value, list.failure.value, overlays.toast]).toEqual([[1], '没有查看权限', '没有查看权限'])
})

test('answers of an older search never reach the list', async () => {
  const { ask, calls } = server()
  const list = usePagedList(ask)
  const old = list.reload()
  const fresh = list.reload()
  calls[1]!.answer({ records: [7], total: 1 })
  calls[0]!.answer({ records: [1, 2], total: 2 })
  await Promise.all([old, fresh])
  expect(list.rows.value).toEqual([7])
})

test('after a failed search the next try begins at its first page', async () => {
  const { ask, calls } = server()
  const list = usePagedList(ask)
  const old = list.reload()
  calls[0]!.answer({ records: [1, 2], total: 9 })
  await old
  const search = list.reload()
  calls[1]!.fail()
  await search
  // The failed search has set the arrived pages back to 0, so `more` asks from page 1 although two
  // older rows still stand.
  const again = list.more()
  expect(calls[2]!.asked.current).toBe(1)
  calls[2]!.answer({ records: [7], total: 1 })
  await again
  expect(list.rows.value).toEqual([7])
})

test('an answer without rows ends the list, whatever its total says', async () => {
  const { ask, calls } = server()
  const list = usePagedList(ask)
  const loading = list.reload()
  calls[0]!.answer({ records: [], total: 5 })
  await loading
  expect(list.empty.value).toBe(true)
  await list.more()
  expect(calls).toHaveLength(1)
})

test.each([
  [0, 'id'],
  [null, 'id'],
  [undefined, 'id'],
  [null, 'name'],
])('with %s for a count, a list ends when a page brings no new %s', async (count, key) => {
  // Without a count, page 3 brings nothing new and ends the list, so the last two of five calls
  // ask nothing. Rows with only a `name` are never the same by id; there the whole page is
  // compared with the last rows.
  const pages = [[{ [key]: 1 }], [{ [key]: 2 }], [{ [key]: 2 }]]
  let asked = 0
  const list = usePagedList(async ({ current }) => {
    asked++
    return { records: pages[current - 1]!, total: count as number }
  })
  for (let i = 0; i < 5; i++) await list.more()
  expect([list.rows.value, list.total.value, asked]).toEqual([[{ [key]: 1 }, { [key]: 2 }], 2, 3])
})
