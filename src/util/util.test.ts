/*
 * Pins down the edge cases of the query writer, the address tag, the checks for emptiness and
 * equality, and the day formatter.
 */
import { expect, it } from 'vitest'
import { dateFormatter } from './date'
import { address, queryText } from './query'
import { diff, validatenull } from './validate'

// An empty list adds no pair at all, while null adds "none=", and false and 0 keep their text.
it.each([
  [{ a: [1, 2], b: 'x y' }, 'a=1&a=2&b=x%20y'],
  [{ orderBy: ['createTime:desc', 'id:asc'] }, 'orderBy=createTime%3Adesc&orderBy=id%3Aasc'],
  [{ entityExt: { state: [6, 7] } }, 'entityExt%5Bstate%5D=6&entityExt%5Bstate%5D=7'],
  [{ none: null, absent: undefined, empty: [], no: false, zero: 0 }, 'none=&no=false&zero=0'],
  [{ title: '一标段&psmId=1' }, 'title=%E4%B8%80%E6%A0%87%E6%AE%B5%26psmId%3D1'],
])('writes the query %j', (query, text) => expect(queryText(query)).toBe(text))

it('encodes what is inserted into an address', () => expect(address`/dict/${'a/b?c'}/${0}`).toBe('/dict/a%2Fb%3Fc/0'))

it('tells empty values from values', () => {
  expect([undefined, null, '', [], {}].every(validatenull)).toBe(true)
  expect([0, false, 'a', [0], { a: 1 }].some(validatenull)).toBe(false)
})

it('compares deeply', () => {
  expect(diff({ a: 1, b: [1, { c: 2 }] }, { b: [1, { c: 2 }], a: 1 })).toBe(true)
  // One key against two: a key that holds undefined still counts.
  expect(diff({ a: 1 }, { a: 1, c: undefined })).toBe(false)
  // Neither has a key, so the array check alone tells them apart.
  expect(diff([], {})).toBe(false)
})

// Date counts months from 0, so 2 is March. A text that is no date gives an empty day.
it.each([
  ['2024-03-05 14:20:00', '2024-03-05'],
  [new Date(2024, 2, 5).getTime(), '2024-03-05'],
  [null, ''],
  [undefined, ''],
  ['待定', ''],
])('writes %j as the day %j', (value, day) => expect(dateFormatter(value)).toBe(day))
