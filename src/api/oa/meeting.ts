import { getPage, getRows } from '../client'
import type { MeetingEntry } from '../home'
import type { PageQuery } from '../types'

interface Named {
  id: string
  name: string
}

interface RoomUse {
  meetingDtoList?: MeetingEntry[] | null
}

const NOT_BEFORE = '15'
const NOT_AFTER = '13'

/** What takes place in a room between two times. */
export const meetRoomUser = (meetingId: string, start: string, end: string) =>
  getRows<RoomUse>('/oa/OaMetting/meetRoomUser', {
    meetingId,
    conditionFormat: '1a1',
    customFilters: JSON.stringify([
      { filterType: NOT_BEFORE, filterValue: [start], name: 'start' },
      { filterType: NOT_AFTER, filterValue: [end], name: 'end' },
    ]),
  })

export const fetchRooms = (query: PageQuery) => getPage<Named>('/oa/oamettinginfo/page', query)
/** What can be ordered for a meeting. */
export const oaDictMettingList = (query: PageQuery) => getPage<Named>('/oa/OaDictMettingSupplies/page', query)
