// @vitest-environment node
import { expect, test } from 'vitest'
import { page, selectRows } from './query'

/**
 * Row 4 has no `kinds` or `unit` and an empty `money` and `date`, so the cases also cover absent
 * and empty values.
 */
const rows = [
  { id: '1', name: '钢筋', state: '0', kinds: '2', money: '9.5', date: '2025-11-03', unit: '0.0/11.1/21.2' },
  { id: '2', name: '水泥', state: '3', kinds: '0,2', money: '120', date: '2025-11-18', unit: '0.0/11.1/22.2' },
  { id: '3', name: '钢管', state: '4', kinds: '1', money: '1000', date: '2025-12-01', unit: '0.0/12.1' },
  { id: '4', name: '砂石', state: '4', money: '', date: '' },
]

// Each case holds a title, a query and the expected ids in result order. In the case with `id` and
// `state`, code 11 drops row 3 and code 31 drops rows 1 and 2, which leaves row 4. An empty amount
// sorts as 0, so row 4 comes last when `money` descends.
test.each([
  ['no condition', {}, '1234'],
  ['a plain column', { state: '4' }, '34'],
  ['an empty value filters nothing', { state: '' }, '1234'],
  ['a key that is no column filters nothing', { notStopFlag: 'true' }, '1234'],
  ['search text in the named columns', { smartVal: ' 钢 ', smartNames: ['name', 'date'] }, '13'],
  ['search text without columns looks everywhere', { smartVal: '12-01' }, '3'],
  ['one day', { date: '2025-11-18', filterTypes: '{"date":20}' }, '2'],
  [
    'a range of days, also as times',
    { date: ['2025-11-03 00:00:00', '2025-11-30 23:59:59'], filterTypes: '{"date":20}' },
    '12',
  ],
  ['several codes in one field', { kinds: '2', filterTypes: '{"kinds":30}' }, '12'],
  ['a list of values', { entityExt: { state: ['3', '4'] }, filterTypes: '{"state":30}' }, '234'],
  [
    'all others that are in none of these states',
    { id: '3', entityExt: { state: ['0', '3'] }, filterTypes: '{"id":11,"state":31}' },
    '4',
  ],
  ['an amount as a number', { money: '120.00', filterTypes: '{"money":12}' }, '2'],
  ['an organisation and all below it', { unit: '0.0/11.', filterTypes: '{"unit":40}' }, '12'],
  [
    'advanced filters',
    { customFilters: '[{"name":"date","filterType":"15","filterValue":["2025-11-10 08:00"]}]' },
    '23',
  ],
  ['broken filter texts', { filterTypes: '{', customFilters: '[' }, '1234'],
  ['amounts by size, not as text', { orderBy: 'money:desc' }, '3214'],
  ['a second order for equal rows', { orderBy: ['state:desc', 'date:desc'] }, '3421'],
])('%s', (_, query, ids) => {
  // Joined ids check the choice and the order at once; without an order the rows must stay as they
  // were given.
  expect(
    selectRows(rows, query)
      .map((row) => row.id)
      .join(''),
  ).toBe(ids)
})

// With three rows to a page, page 2 starts at index 3 and holds row 4 alone. Page 3 lies past the
// end, yet the total stays 4.
test('pages count from 1 and know the whole', () => {
  expect(page(rows, { current: '2', size: '3' })).toMatchObject({ records: [{ id: '4' }], total: 4 })
  expect(page(rows, { current: '3', size: '3' })).toMatchObject({ records: [], total: 4 })
  // `isNoPage` wins over `size`.
  expect(page(rows, { isNoPage: 'true', size: '1' })).toEqual(rows)
})
