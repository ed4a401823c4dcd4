/*
 * Checks the arithmetic of booking time on one day: what a tap proposes, how far a range can be
 * stretched or moved, and how bookings turn into blocks. Positions count quarters of an hour from
 * midnight, 0 to 96, while the current time is in minutes. The helpers translate clock times both
 * ways, so the rows read as times.
 */
import { describe, expect, it, test } from 'vitest'
import { blocksOf, dragEnd, dragStart, moveBy, proposalAt, slotLabel, type Day, type Slots } from './timetable'

/**
 * 10:15 becomes 10 * 4 + 15 / 15 = 41. Times between quarters give fractions, which the current
 * time may have: 10:20 times 15 comes to 620 minutes.
 */
const at = (time: string) => Number(time.slice(0, 2)) * 4 + Number(time.slice(3)) / 15
const slots = (range: string): Slots => ({ start: at(range.slice(0, 5)), end: at(range.slice(6)) })
const day = (bookings: string[] = [], now?: string): Day => ({
  bookings: bookings.map(slots),
  now: now === undefined ? undefined : at(now) * 15,
})
const text = (range: Slots | undefined) => range && `${slotLabel(range.start)}-${slotLabel(range.end)}`

// The length asked for is 8 quarters. At 23:00 the proposal moves back to 22:00 to keep two hours,
// but at 22:10 it cannot begin earlier than 22:15 and is cut to 1:45.
test.each<[string, Day, string | undefined]>([
  ['00:00', day(), '00:00-02:00'],
  ['23:00', day(), '22:00-24:00'],
  ['09:00', day([], '10:20'), undefined],
  ['10:30', day([], '10:20'), '10:30-12:30'],
  ['22:15', day([], '22:10'), '22:15-24:00'],
  ['12:15', day(['11:00-12:00']), '12:00-13:45'],
  ['11:45', day(['13:00-14:00']), '11:15-13:00'],
  ['10:00', day(['11:30-12:00', '10:30-11:00', '08:00-09:45']), '09:45-10:30'], // the nearest ones, in any order
])('a tap at %s proposes', (tapped, around, proposed) => {
  expect(text(proposalAt(at(tapped), 8, around))).toBe(proposed)
})

describe('in the hand', () => {
  const morning = slots('10:00-12:00')

  // The upper edge snaps to the earlier quarter: 40 - 1.5 = 38.5 becomes 38, or 09:30. The current
  // time works the other way, as 09:20 allows no start before 09:30.
  it.each<[number, Day, string]>([
    [-1.5, day(), '09:30-12:00'],
    [-40, day(), '08:00-12:00'], // four hours
    [40, day(), '11:45-12:00'], // a quarter
    [-40, day(['08:00-09:15']), '09:15-12:00'],
    [-40, day([], '09:20'), '09:30-12:00'],
  ])('the upper edge dragged by %f', (by, around, left) => {
    expect(text(dragStart(morning, by, around))).toBe(left)
  })

  // The lower edge snaps to the later quarter: 48 + 0.2 becomes 49, or 12:15. Unlike a moved
  // range, a stretched one may end right where the next booking starts.
  it.each<[string, number, Day, string]>([
    ['10:00-12:00', 0.2, day(), '10:00-12:15'],
    ['10:00-12:00', 40, day(), '10:00-14:00'],
    ['10:00-12:00', -40, day(), '10:00-10:15'],
    ['10:00-12:00', 40, day(['13:00-14:00', '15:00-16:00']), '10:00-13:00'],
    ['22:00-23:00', 40, day(), '22:00-24:00'],
  ])('the lower edge of %s dragged by %f', (from, by, around, left) => {
    expect(text(dragEnd(slots(from), by, around))).toBe(left)
  })

  // A move keeps the two hours. The ends of the day hold it back, whereas a clash with a booking
  // or a start already past gives undefined instead of a shorter range.
  it.each<[number, Day, string | undefined]>([
    [-4, day(['08:00-09:00']), '09:00-11:00'], // may touch the end of an earlier booking
    [-5, day(['08:00-09:00']), undefined],
    [3, day(['13:00-14:00']), '10:45-12:45'], // one quarter stays free before a later one
    [4, day(['13:00-14:00']), undefined],
    [16, day(['13:00-14:00']), '14:00-16:00'], // over it, into free time
    [-99, day(), '00:00-02:00'],
    [99, day(), '22:00-24:00'],
    [-4, day([], '09:05'), undefined],
  ])('moved by %f', (by, around, left) => {
    expect(text(moveBy(morning, by, around))).toBe(left)
  })
})

test('blocks: quarters, midnight, and side by side what is at the same time', () => {
  const booking = (start: string, end: string) => ({ start: `${start}:00`, end: `${end}:00`, title: '' })
  const blocks = blocksOf(
    [
      booking('2024-03-01 10:20', '2024-03-01 11:40'),
      booking('2024-02-29 22:00', '2024-03-01 00:30'),
      booking('2024-03-01 11:00', '2024-03-01 12:00'),
      booking('2024-03-01 11:45', '2024-03-01 12:30'),
      booking('2024-03-01 15:00', '2024-03-01 15:05'),
      booking('2024-03-01 23:00', '2024-03-02 01:00'),
    ],
    '2024-03-01',
  )
  // Blocks come sorted by start and clipped to the day. Both ends drop to the quarter below, 11:40
  // to 11:30, yet 15:00 to 15:05 still fills one quarter. The booking of 11:45 takes lane 0 again,
  // since the first has ended, and counts two lanes because it overlaps the second.
  expect(blocks.map((block) => [text(block), block.lane, block.lanes])).toEqual([
    ['00:00-00:30', 0, 1],
    ['10:15-11:30', 0, 2],
    ['11:00-12:00', 1, 2],
    ['11:45-12:30', 0, 2],
    ['15:00-15:15', 0, 1],
    ['23:00-24:00', 0, 1],
  ])
})
