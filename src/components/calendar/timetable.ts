/** A day in quarter hours: slot 37 begins at 09:15, slot 96 is midnight. */
export const SLOTS = 96
const HOUR = 4
const SHORTEST = 1
const LONGEST = 16
/** As near to the start or the end of the day a proposal keeps its two hours */
const EDGE = 2

export interface Booking {
  /** "YYYY-MM-DD HH:mm:ss" */
  start: string
  end: string
  title: string
}
/** Slots from `start` up to `end`, which is no longer part of it. */
export interface Slots {
  start: number
  end: number
}
/** Where a booking lies: blocks at the same time stand side by side. */
interface Block<B extends Booking = Booking> extends Slots {
  booking: B
  lane: number
  lanes: number
}
/** What a proposal has to respect. */
export interface Day {
  bookings: readonly Slots[]
  /** minutes since midnight, while the day is today */
  now?: number
}

export const slotLabel = (slot: number): string =>
  `${String(Math.floor(slot / HOUR)).padStart(2, '0')}:${String((slot % HOUR) * 15).padStart(2, '0')}`

const slotOf = (time: string): number => Number(time.slice(11, 13)) * HOUR + Math.floor(Number(time.slice(14, 16)) / 15)

/** The blocks of the bookings; what began the day before or ends the day after is cut at midnight. */
export function blocksOf<B extends Booking>(bookings: readonly B[], day?: string): Block<B>[] {
  const blocks = bookings
    .filter(({ start }) => start)
    .map((booking) => {
      const date = day ?? booking.start.slice(0, 10)
      const start = booking.start.slice(0, 10) < date ? 0 : slotOf(booking.start)
      const end = booking.end.slice(0, 10) > date ? SLOTS : slotOf(booking.end)
      return { booking, start, end: Math.max(end, start + 1), lane: 0, lanes: 1 }
    })
    .sort((a, b) => a.start - b.start || b.end - a.end)

  let group: Block<B>[] = []
  let groupEnd = 0
  for (const block of blocks) {
    if (block.start >= groupEnd) group = []
    const taken = new Set(group.filter((other) => other.end > block.start).map((other) => other.lane))
    while (taken.has(block.lane)) block.lane++
    group.push(block)
    groupEnd = Math.max(group.length > 1 ? groupEnd : 0, block.end)
    const lanes = Math.max(...group.map((other) => other.lane)) + 1
    for (const other of group) other.lanes = lanes
  }
  return blocks
}

const clamp = (value: number, low: number, high: number): number => Math.max(low, Math.min(high, value))

/** The first slot that can still be moved to today: the one after the current. */
const earliest = (now?: number): number => (now === undefined ? 0 : Math.floor(now / 15) + 1)

export const conflicts = ({ start, end }: Slots, bookings: readonly Slots[]): boolean =>
  bookings.some((booking) => start < booking.end && end > booking.start)

/** What a tap on a slot proposes: from half an hour before it, as long as is usual, up to the bookings around it. */
export function proposalAt(slot: number, length: number, { bookings, now }: Day): Slots | undefined {
  const tapped = clamp(slot, EDGE, SLOTS - 6)
  const next = now === undefined ? 0 : Math.ceil(now / 15)
  if (tapped < next) return undefined
  let start = Math.max(tapped - EDGE, next)
  let end = Math.min(start + length, SLOTS)
  for (const booking of bookings) {
    if (booking.end <= slot) start = Math.max(start, booking.end)
    else end = Math.min(end, booking.start)
  }
  return end > start ? { start, end } : undefined
}

/**
 * A proposal in the hand: `top` and `bottom` follow the finger, `start` and `end` are the slots that it would take.
 */
export interface Held extends Slots {
  top: number
  bottom: number
}
export const settled = ({ start, end }: Slots): Held => ({ start, end, top: start, bottom: end })

/** The upper edge dragged by so many slots: up to an earlier booking, today up to the current time. */
export function dragStart({ start, end }: Slots, by: number, { bookings, now }: Day): Held {
  const before = bookings.filter((booking) => booking.end <= start).map((booking) => booking.end)
  const lowest = Math.min(start, Math.max(end - LONGEST, earliest(now), ...before))
  const top = clamp(start + by, lowest, end - SHORTEST)
  return { start: Math.floor(top), end, top, bottom: end }
}

/** The lower edge dragged by so many slots: down to a later booking. */
export function dragEnd({ start, end }: Slots, by: number, { bookings }: Day): Held {
  const after = bookings.filter((booking) => booking.start >= end).map((booking) => booking.start)
  const highest = Math.max(end, Math.min(start + LONGEST, SLOTS, ...after))
  const bottom = clamp(end + by, start + SHORTEST, highest)
  return { start, end: Math.ceil(bottom), top: start, bottom }
}

/** The whole proposal moved by so many slots; nothing where it would lie in the past or on the edge of a booking. */
export function moveBy({ start, end }: Slots, by: number, { bookings, now }: Day): Held | undefined {
  const length = end - start
  const top = clamp(start + by, 0, SLOTS - length)
  const moved = { start: Math.floor(top), end: Math.floor(top) + length, top, bottom: top + length }
  const crosses = ({ start, end }: Slots) =>
    (moved.start < end && moved.end > end) || (moved.end >= start && moved.start < start)
  return moved.start < earliest(now) || bookings.some(crosses) ? undefined : moved
}
