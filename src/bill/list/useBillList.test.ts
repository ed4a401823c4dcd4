/*
 * Checks how a document's list loads, narrows and opens its rows, and how stored values become
 * texts. The list tests mount `useBillList` in a page through `opened`, and the later ones call
 * `useTexts` directly with columns built for the case. Requests are answered asynchronously by a
 * simulated backend or a mocked loader, so a test waits for a visible state before it counts
 * calls. Where an expectation follows without a wait, it checks what must hold at once.
 */
import { afterEach, beforeAll, expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { remote } from '@/api/admin/dict'
import { bus } from '@/platform/bus'
import { backPage, openPage, topPage } from '@/platform/pages'
import { RequestError } from '@/router/axios'
import { useUserStore } from '@/store/user'
import { useClient } from '../../../tests/client'
import { columnOf, columnsOf } from '../columns'
import { defineBill, type AnyList } from '../define'
import { amount, code, date, lines, number, options, orStored, percent, perLine, pmcommon, reworked } from '../kinds'
import { closeForms, inPage, signIn } from '../testForm'
import { useAt } from '../useAt'
import { useBillList } from './useBillList'
import { useTexts } from '../useTexts'

const client = useClient()
beforeAll(() => signIn('zhoumin'))
afterEach(closeForms)

const bill = defineBill({ api: '/pmproject/PmSubOrder', objOpt: { kind: '类别', details: lines('明细', {}) } })
/**
 * Comes back once the first request has settled, whether it brought rows or failed. Settings are
 * spread last, so a test may replace the defaults given here.
 */
async function opened(settings: Partial<AnyList>) {
  const rows = inPage('/views/x/index', {}, () => useBillList(bill, { pageSize: 10, smartNames: [], ...settings }))
  await vi.waitUntil(() => rows.list.state.value !== 'loading')
  return rows
}

it('takes a plain list as the whole list, without its null rows, and opens only what leads somewhere', async () => {
  const rows = await opened({
    tabs: { 全部: {} },
    // The numeric ids become texts, the null kind becomes '' and the missing details become an
    // empty list.
    fetchList: async () => [{ id: 1, kind: '7', details: null }, null!, { id: 2, kind: null }],
    open: ({ kind }, { tab }) => (kind === '7' ? undefined : { tab }),
  })
  expect([rows.list.state.value, rows.list.rows.value]).toEqual([
    'end',
    [
      { id: '1', kind: '7', details: [] },
      { id: '2', kind: '', details: [] },
    ],
  ])
  // The first row yields no address, so tapping it opens nothing and the page on top at the end
  // belongs to the second.
  for (const row of rows.list.rows.value) await rows.openRow(row)
  expect(topPage()).toMatchObject({ path: '/views/x/form', options: { id: '2', tab: '全部' } })
})

it('asks with the first entry of its chooser until another is chosen', async () => {
  const rows = await opened({
    choices: { label: '状态', of: async () => ({ 在用: { state: 1 }, 停用: { state: 2 } }) },
  })
  rows.narrow('停用')
  await vi.waitUntil(() => rows.list.state.value !== 'loading')
  // The state is read from the requests themselves: 1 comes from the first entry, taken by
  // default, and 2 from the one chosen afterwards.
  expect(client.sent.flatMap(({ call }) => /state=(\d)/.exec(call)?.[1] ?? [])).toEqual(['1', '2'])
})

it('shows no row of the former tab while those of the next are on their way', async () => {
  const rows = await opened({ tabs: { 待付: {}, 已付: {} } })
  expect(rows.list.rows.value).not.toEqual([])
  rows.choose('已付')
  // Nothing is awaited after `choose`, so the rows must be gone before the new request is
  // answered.
  expect(rows.list.rows.value).toEqual([])
})

it('asks for lost rows again when it comes back into sight', async () => {
  const fetchList = vi
    .fn<() => Promise<object[]>>()
    .mockRejectedValueOnce(new RequestError('', 0))
    .mockResolvedValue([{ id: 1 }])
  const { list } = await opened({ fetchList })
  expect(list.state.value).toBe('failed')
  openPage('/pages/login/index')
  backPage()
  await vi.waitUntil(() => list.rows.value.length)
  openPage('/pages/over')
  backPage()
  // One call failed and the first return repeated it. The second return finds rows already there
  // and must not ask a third time.
  expect(fetchList).toHaveBeenCalledTimes(2)
})

it.each([
  ['as it is now', async () => [{ id: 1, due: 0 }], { due: 0 }],
  ['not at all once it has left the list', async () => [{ id: 2, due: 5 }], undefined],
  ['not at all while the list cannot be read', () => Promise.reject(), undefined],
])('after something was stored a row is handed over %s', async (_, again, handed) => {
  // The first answer is always the row with 9 due; `again` supplies whatever is read after that.
  const fetchList = vi.fn<() => Promise<object[]>>(again).mockResolvedValueOnce([{ id: 1, due: 9 }])
  const rows = await opened({ fetchList, open: (row) => ({ row }) })
  bus.emit('formBack')
  // The row passed here was read before the event, so it counts as stale. As its address carries
  // the row itself, it is looked up anew by id before anything opens. In the last two cases no
  // page opens, and the one on top has no record handed over.
  await rows.openRow(rows.list.rows.value[0]!)
  expect(topPage()!.handed).toEqual(handed && expect.objectContaining(handed))
})

// Surplus decimals are cut, not rounded: 1234.567 gives 1,234.56. Text that is no plain figure or
// date stays as it stands, without a unit added. A time of midnight is left out, and the creation
// column shows the day alone.
it.each([
  [amount('金额'), 1234.567, '1,234.56'],
  [amount('金额'), '12.', '12'],
  [amount('金额', '11-4'), '123456789012.1075', '123,456,789,012.1075'],
  [number('工期', '13-0', '天'), 1200, '1,200 天'],
  [number('工期', '13-0', '天'), '7-14', '7-14'],
  [number('面积'), '3.5万平方米', '3.5万平方米'],
  [amount('金额'), '-1,234.5', '-1,234.5'],
  [percent('比例'), '按合同', '按合同'],
  [date('时限'), '2026-03-01 17:30:00', '2026-03-01 17:30'],
  [date('时限'), '2026-03-01 00:00:00', '2026-03-01'],
  [date('时限'), '主体封顶之后的三十日以内', '主体封顶之后的三十日以内'],
  [columnOf({}, 'createTime'), '2026-03-01 17:30:00', '2026-03-01'],
])('shows value %#', ({ kind }, value, text) => {
  expect(useTexts([]).show(kind, value)).toBe(text)
})

// No columns are given to `useTexts`, so no entry is ever found. A code then falls back on the
// field named by its third argument, options show nothing, and `orStored` shows the stored value
// itself.
it.each([
  [code('类型', 'bill_type', 'type'), '', '专票'],
  [code('类型', 'bill_type', 'type'), '99', '专票'],
  [options('类型', async () => []), 'a7', ''],
  [orStored(options('类型', async () => [])), '华东', '华东'],
])('shows a value that no entry has, case %#', ({ kind }, value, text) => {
  expect(useTexts([]).show(kind, value, { type: '专票' })).toBe(text)
})

it('asks each dictionary once, of its own service, and the entries of lines once for each key', async () => {
  const load = vi.fn(async ({ item }: Record<string, unknown>) => [{ value: '1', label: `${item}合格` }])
  const result = perLine('item', options('结果', load))
  // Shares its dictionary with `b` but keeps one entry for itself, so the cut must not cost a
  // second request.
  const first = reworked(code('类型', 'bill_type'), { entries: (all) => all.slice(0, 1) })
  const fields = { a: pmcommon(code('案由', 'la_ay')), b: code('类型', 'bill_type'), first, result }
  const texts = useTexts(columnsOf(fields), { editing: true, inUse: true })
  inPage('/views/x/form', {}, () => texts.follow(() => ({}), useAt()))
  const shown = () => ['甲', '乙', '甲'].map((item) => texts.show(result.kind, 1, { item }))
  await vi.waitFor(() =>
    expect([shown(), texts.entries(first.kind).length]).toEqual([['甲合格', '乙合格', '甲合格'], 1]),
  )
  // Three lines with two different items need two loads, however often the wait above has asked
  // for the texts.
  expect(load).toHaveBeenCalledTimes(2)
  expect(client.sent.flatMap(({ call }) => (call.includes('/dict/') ? call : [])).toSorted()).toEqual([
    'GET /api/admin/dict/type/bill_type?operateType=1',
    'GET /api/pmcommon/dict/type/la_ay?operateType=1',
  ])
})

it('asks again for a dictionary that got lost, at the latest when somebody needs it', async () => {
  const type = code('类型', 'bill_type')
  client.backend.fault({ match: 'GET /admin/dict/type/bill_type', times: 1, code: 1, msg: '服务繁忙' })
  const texts = useTexts(columnsOf({ type }))
  await vi.waitFor(() => expect(client.sent.some(({ call }) => call.includes('bill_type'))).toBe(true))
  // The wait before this ends as soon as the request is sent; the pause lets its failure arrive as
  // well.
  await new Promise((done) => setTimeout(done, 50))
  expect([texts.entries(type.kind), texts.lacks(type.kind)]).toEqual([[], true])
  // The fault applies to one request, so the one made on this demand succeeds.
  texts.need(type.kind)
  await vi.waitUntil(() => texts.entries(type.kind).length)
  expect(texts.lacks(type.kind)).toBe(false)
})

it('asks for options again only when a field changes that their loader has read', async () => {
  const record = reactive({ typeId: '1', remark: '' })
  // Destructuring reads `typeId` alone, so a change of `remark` must not start the loader again.
  const load = vi.fn(async ({ typeId }: Record<string, unknown>) => (typeId ? remote('bill_type') : []))
  inPage('/views/x/form', {}, () =>
    useTexts(columnsOf({ result: options('结果', load) })).follow(() => record, useAt()),
  )
  record.remark = '急'
  // Switching the menu changes the user's surroundings but nothing that the loader has read.
  useUserStore().SET_MENU(useUserStore().menuAll.at(-1)!)
  await nextTick()
  expect(load).toHaveBeenCalledTimes(1)
  record.typeId = '2'
  await nextTick()
  expect(load).toHaveBeenCalledTimes(2)
})

it('offers no options of the former choice while those of the new one do not come', async () => {
  const record = reactive({ typeId: '1' })
  const result = options('结果', async ({ typeId }) => (typeId === '1' ? remote('bill_type') : Promise.reject()))
  const texts = useTexts(columnsOf({ result }))
  inPage('/views/x/form', {}, () => texts.follow(() => record, useAt()))
  await vi.waitUntil(() => texts.entries(result.kind).length)
  record.typeId = '2'
  await nextTick()
  // The loader rejects for type 2. Keeping the entries of type 1 would let somebody pick a value
  // that does not belong to the new choice.
  expect(texts.entries(result.kind)).toEqual([])
})
