/*
 * Checks the calendar's date arithmetic, with weeks that begin on Monday: the cells of a span, its
 * range, its neighbours and the date kept on a switch of view. Many rows sit at the turn of a
 * month or year, and days are compared as text to leave the time out.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { cellsOf, dateAfterSwitch, neighbour, rangeOf, weeksOf, type Span } from './dates'

const text = (date: Date | dayjs.Dayjs) => dayjs(date).format('YYYY-MM-DD')

test.each([
  ['2021-02', 4, '2021-02-01'], // 28 days from a Monday
  ['2024-09', 6, '2024-08-26'], // 30 days from a Sunday
  ['2024-06', 5, '2024-05-27'], // 30 days from a Saturday
  ['2024-04', 5, '2024-04-01'],
])('%s has %i weeks from %s', (month, weeks, first) => {
  const date = dayjs(`${month}-15`)
  const cells = cellsOf('month', date)
  // September 2024 begins on a Sunday: 6 days before it and 30 of its own make 36, which needs 6
  // weeks.
  expect(weeksOf(date)).toBe(weeks)
  expect(cells).toHaveLength(weeks * 7)
  expect(cells[0]!.fullDate).toBe(first)
  expect(cells.filter((cell) => !cell.outside)).toHaveLength(date.daysInMonth())
})

test('marks carry their record to any cell, the first included', () => {
  const cells = cellsOf('week', dayjs('2024-03-06'), [{ date: '2024-03-04', type: '1' }])
  // A bare length fills the array with undefined: the six unmarked days carry no record.
  expect(cells.map((cell) => cell.info?.type)).toEqual(['1', ...Array.from({ length: 6 })])
})

test.each<[Span, string, string, string]>([
  ['week', '2024-12-31', '2024-12-30', '2025-01-05'],
  ['week', '2024-12-29', '2024-12-23', '2024-12-29'],
  ['month', '2024-02-10', '2024-02-01', '2024-02-29'],
])('the %s of %s runs from %s to %s', (span, date, start, end) => {
  const range = rangeOf(span, dayjs(date))
  expect([text(range.start), text(range.end)]).toEqual([start, end])
})

// Months step from their first day. From 31 January itself, adding a month would end on 29
// February.
test.each<[Span, string, 1 | -1, string]>([
  ['month', '2024-01-31', 1, '2024-02-01'],
  ['month', '2024-03-31', -1, '2024-02-01'],
  ['week', '2024-12-30', 1, '2025-01-06'],
])('the %s beside %s (%i) stands at %s', (span, date, step, there) => {
  expect(text(neighbour(span, dayjs(date), step))).toBe(there)
})

// In the third row 31 July is drawn among August's cells but is not in August, so the calendar
// stays where it was.
test.each<[Span, string, string, string]>([
  ['week', '2024-07-30', '2024-08-02', '2024-08-02'], // chosen in view, in the next month
  ['week', '2024-07-15', '2024-07-02', '2024-07-02'], // chosen in the same month
  ['month', '2024-08-01', '2024-07-31', '2024-08-01'],
  ['month', '2024-08-01', '2024-08-20', '2024-08-20'],
])('leaving the %s of %s with %s chosen leads to %s', (span, date, chosen, there) => {
  expect(text(dateAfterSwitch(span, dayjs(date), chosen))).toBe(there)
})
