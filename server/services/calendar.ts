/*
 * Seeds meetings and personal schedules on days relative to today, and answers for both with a
 * list for a span of time and the marked days of a month. The two kinds share the helpers within
 * and marks, which rely on start and end being text of the form date, space, time, so that
 * comparing strings compares moments.
 */
import type { Context } from '../core/context'
import { text, type Row } from '../core/http'
import { userIdOf } from './organisation/index'
import { day, idOf } from '../core/store'

/**
 * The meetings below refer to these by position, counted from 0, so a new room belongs at the end.
 */
const rooms = ['总部第一会议室', '总部第二会议室', '滨江三院项目部会议室']
/** Theme, subject, host, room, days from today, from, to. */
const meetings: [string, string, string, string, number, number, string, string][] = [
  ['周例会', '滨江三院迁建工程周例会', '李国栋', 'liguodong', 2, 1, '14:00', '15:30'],
  ['资金计划', '下月资金计划评审会', '孙倩', 'sunqian', 0, 0, '10:00', '11:30'],
  ['安全专题', '冬季施工安全专题会', '赵一鸣', 'zhaoyiming', 1, 0, '15:00', '16:30'],
  ['方案评审', '云栖路隧道盾构接收方案评审会', '吕正平', 'lvzhengping', 0, 2, '09:00', '11:30'],
  ['材料采购', '钢材集中采购定标会', '马成', 'macheng', 1, -2, '14:00', '15:00'],
  ['经营分析', '月度经营分析会', '陈志远', 'chenzhiyuan', 0, 6, '09:00', '12:00'],
]

/** Meetings and personal schedules, as lists and as marks in a calendar. */
export function installCalendar({ route, table, seed }: Context): void {
  // The record is dated two days before the meeting. A first meeting held tomorrow gets HY,
  // yesterday's date without hyphens, and 001. Attendance rises by two with each row: 6, 8, 10.
  seed('/oa/OaMetting', () =>
    meetings.map(([name, title, host, username, room, offset, from, to], i) => ({
      id: idOf(`meeting ${title}`),
      version: '1',
      billCode: `HY${day(offset - 2).replaceAll('-', '')}${String(i + 1).padStart(3, '0')}`,
      billStateId: '4',
      billState: '已完成',
      billDate: day(offset - 2),
      type: '1',
      name,
      title,
      start: `${day(offset)} ${from}:00`,
      end: `${day(offset)} ${to}:00`,
      mettingId: idOf(`room ${rooms[room]}`),
      metting: rooms[room],
      number: String(6 + i * 2),
      hostPersonId: userIdOf(username),
      hostPerson: host,
      netmetting: '1',
      period: '1',
      attendRemind: '1',
      supplies: '',
      supplieNames: '投影仪、白板',
      attachment: '',
      createUser: host,
      createUserId: userIdOf(username),
      createTime: `${day(offset - 2)} 09:00:00`,
      oaMettingRangeList: [],
    })),
  )
  // The rows mix text and numbers, so the offset is converted back with Number before it is used.
  seed('/admin/sysuserschedule', () =>
    [
      ['提交月度材料计划', 0, '16:00', '17:00'],
      ['到滨江三院项目部巡检', 1, '08:30', '11:00'],
      ['与监理单位核对签证', 3, '10:00', '11:00'],
    ].map(([title, offset, from, to]) => ({
      id: idOf(`schedule ${title}`),
      title,
      start: `${day(Number(offset))} ${from}:00`,
      end: `${day(Number(offset))} ${to}:00`,
      remindTime: '1',
      repeatCode: '0',
      attachment: '',
      createUserId: userIdOf('admin'),
      createUser: '林远航',
      createTime: `${day(-1)} 09:00:00`,
    })),
  )

  // Tests for overlap, not containment: an entry running past midnight shows on both days. Since
  // filter makes a new array, the sort leaves the order of the table alone.
  const within = (rows: Row[], from: string, to: string) =>
    rows
      .filter((row) => text(row.start) <= to && text(row.end) >= from)
      .sort((a, b) => text(a.start).localeCompare(text(b.start)))
  // Two meetings on one day give a single mark, and an entry over several days is marked on its
  // first. An empty month matches every date.
  const marks = (rows: Row[], month: string) =>
    [...new Set(rows.map((row) => text(row.start).slice(0, 10)))]
      .filter((date) => date.startsWith(month))
      .sort()
      .map((date) => ({ date }))
  const own = (userId: string | undefined) =>
    table('/admin/sysuserschedule').rows.filter((entry) => entry.createUserId === userId)

  // Without an end, "9999" sorts after the dates in use, and an empty start sorts before them, so
  // a call without bounds returns all meetings.
  route('GET /oa/OaMetting/homepage', ({ query }) =>
    within(table('/oa/OaMetting').rows, text(query.start), text(query.end) || '9999'),
  )
  route('GET /oa/OaMetting/monthIcon', ({ query }) => marks(table('/oa/OaMetting').rows, text(query.month)))
  route('GET /admin/sysuserschedule/today', ({ query, user }) => {
    // Without a day in the query, today is meant.
    const date = text(query.day) || day()
    return within(own(user?.id), `${date} 00:00:00`, `${date} 23:59:59`)
  })
  route('GET /admin/sysuserschedule/month', ({ query, user }) => marks(own(user?.id), text(query.month)))
}
