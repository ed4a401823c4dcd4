import { getMeetings, type MeetingEntry } from '@/api/home'
import type { At } from '@/bill/define'
import { unlessLost } from '@/router/axios'
import { sameCode } from '@/util/text'
import { windowOf } from './useDay'

type Booking = Pick<MeetingEntry, 'id' | 'start' | 'end'> & { mettingId: string; metting: string }

/** The other meeting that has the room at that time. A day that may not be read stops nobody. */
async function otherIn({ id, mettingId, start, end }: Booking): Promise<MeetingEntry | undefined> {
  const [from] = windowOf(start.slice(0, 10))
  const [, to] = windowOf(end.slice(0, 10))
  const meetings = await getMeetings(from, to).catch(unlessLost)
  return meetings?.find(
    (one) => !sameCode(one.id, id) && sameCode(one.mettingId, mettingId) && one.start < end && one.end > start,
  )
}

/** For `questions`: a room that is taken is booked only at the user's word. */
export async function bookTaken(meeting: Booking, { ask }: Pick<At, 'ask'>): Promise<boolean> {
  const other = await otherIn(meeting)
  return !other || ask(`${meeting.metting}在该时间已有“${other.name}”，是否仍要预订?`)
}
