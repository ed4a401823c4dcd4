/*
 * Fills in meetings, rooms, supplies and personal schedules, and answers which of them fall in a
 * period, on a day or on the days of a month. Meetings and schedules share the same helpers: onDay
 * is within for a single day, and marks asks onDay for each day of a month. Times are text of
 * fixed width with the year first, so comparing strings compares times; a new source of rows must
 * keep that form. Which rows a caller gets is settled beforehand, by heldFor for meetings and own
 * for schedules.
 */
import dayjs from 'dayjs'
import type { Context } from '../../core/context'
import { dayOf } from '../../core/documents'
import { list, rowsOf, text, type Call, type Row } from '../../core/http'
import { selectRows } from '../../core/query'
import { day, daysAfter, idOf } from '../../core/store'
import { lacking, staffOf, turn } from './staff'

const MEETINGS = '/oa/OaMetting'
const SCHEDULE = '/admin/sysuserschedule'

const rooms = ['总部第一会议室', '总部第二会议室', '滨江三院项目部会议室']
const supplies = ['投影仪', '白板', '茶水', '席卡', '视频终端']
/**
 * The group column of the meetings below must name one of these keys, since the invitation list
 * spreads its members.
 */
const groups: Record<string, string[]> = {
  项目经理群组: ['liguodong', 'liujianhua', 'xuhaitao'],
  材料管理群组: ['macheng', 'zhoumin', 'liguodong'],
  安全管理群组: ['zhaoyiming', 'handong', 'liguodong'],
  财务审批群组: ['sunqian', 'wangxuemei', 'chenzhiyuan'],
}
/** Name, subject, host, group, room, days from today, from, to. */
const meetings: [string, string, string, string, number, number, string, string][] = [
  ['周例会', '滨江三院迁建工程周例会', 'liguodong', '项目经理群组', 2, 1, '14:00', '15:30'],
  ['资金计划会', '下月资金计划评审', 'sunqian', '财务审批群组', 0, 0, '10:00', '11:30'],
  ['安全专题会', '冬季施工安全部署', 'zhaoyiming', '安全管理群组', 1, 0, '15:00', '16:30'],
  ['方案评审会', '云栖路隧道盾构接收方案评审', 'lvzhengping', '项目经理群组', 0, 2, '09:00', '11:30'],
  ['定标会', '钢材集中采购定标', 'macheng', '材料管理群组', 1, -2, '14:00', '15:00'],
  ['经营分析会', '月度经营分析', 'chenzhiyuan', '财务审批群组', 0, 6, '09:00', '12:00'],
  ['生产调度会', '各项目节点进度调度', 'chenzhiyuan', '项目经理群组', 0, 0, '14:00', '15:30'],
]
const entries: [title: string, days: number, from: string, to: string, others: string[]][] = [
  ['提交月度材料计划', 0, '16:00', '17:00', []],
  ['到滨江三院项目部巡检', 1, '08:30', '11:00', ['liguodong', 'zhaoyiming']],
  ['与监理单位核对签证', 3, '10:00', '11:00', ['wangxuemei']],
]

/**
 * The id depends only on kind and name, so a meeting can compute the id of its room or supplies
 * without looking up the seeded rows. The kind keeps a room and a supply of the same name apart.
 */
const named = (kind: string, name: string) => ({ id: idOf(`${kind} ${name}`), name })

/** Meetings with their rooms, and personal schedules. */
export function installCalendar(context: Context): void {
  const { route, table, seed, refine } = context
  const staff = staffOf(context)

  seed(
    '/oa/oamettinginfo',
    rooms.map((name) => named('room', name)),
  )
  seed(
    '/oa/OaDictMettingSupplies',
    supplies.map((name) => named('supply', name)),
  )
  // Groups are matched by ids computed from their names. Members are not merged, so someone in two
  // requested groups comes back twice.
  route('POST /admin/sysusergroup/getUser', ({ body }) =>
    Object.entries(groups)
      .filter(([name]) => list(body).includes(idOf(`group ${name}`)))
      .flatMap(([, members]) => members.map(staff.addressee))
      .map(({ orgId, name, fullName, avatar }) => ({ userId: orgId, name, fullName, avatar })),
  )

  refine(MEETINGS, (meeting, i) => {
    const [name, title, username, group, room, days, from, to] = turn(meetings, i)
    // The second round took place before the first was asked for
    const date = i < meetings.length ? day(days) : dayOf(meeting)
    const [author, host] = [staff.authorOf(meeting), staff.named(username)]
    // A window of two supplies that moves with i: entries 0 and 1, then 1 and 2, then 2 and 3.
    const ordered = supplies.slice(i % 3, 2 + (i % 3)).map((one) => named('supply', one))
    // The set keeps a host who also belongs to the group from being invited twice, so number
    // counts people: the first meeting has 4, while a host from outside the group makes it 5.
    const invited = [...new Set([username, ...groups[group], 'admin'])]
    // The first seven meetings use the table's times; from i = 7 on the slot is 17:30 to 18:30, on
    // the record's own day.
    return {
      name,
      title,
      billDate: date,
      start: `${date} ${i < meetings.length ? from : '17:30'}:00`,
      end: `${date} ${i < meetings.length ? to : '18:30'}:00`,
      personId: author.psmId,
      person: author.psm,
      deptId: author.dptId,
      dept: author.dptFullName,
      phone: author.phone,
      hostPersonId: host.userId,
      hostPerson: host.user,
      mettingId: named('room', rooms[room]).id,
      metting: rooms[room],
      supplies: ordered.map(({ id }) => id).join(','),
      supplieNames: ordered.map((one) => one.name).join(','),
      ...lacking(meeting, i, 'supplies', 'end'),
      number: String(invited.length),
      netmetting: name === '生产调度会' ? '0' : '1',
      period: name === '周例会' ? '0' : '1',
      attendRemind: '2',
      outAttend: '',
      remark: '',
      oaMettingRangeList: invited.map(staff.addressee),
    }
  })
  seed(SCHEDULE, () =>
    entries.map(([title, days, from, to, others]) => {
      const { userId, user } = staff.named('admin')
      // The administrator is always the first participant. The personId set here is what own
      // compares with the user's id, so the others find the entry in their schedules too.
      const details = ['admin', ...others].map(staff.named).map((one) => ({
        orgId: one.psmId,
        userId: one.userId,
        personId: one.userId,
        name: one.user,
        person: one.user,
        fullName: one.fullName,
      }))
      return {
        id: idOf(`schedule ${title}`),
        type: '0',
        title,
        start: `${day(days)} ${from}:00`,
        end: `${day(days)} ${to}:00`,
        details,
        detailsUser: details.map(({ person }) => person).join(','),
        remindTime: '1',
        repeatCode: '0',
        attachment: '',
        createUserId: userId,
        createUser: user,
        createTime: `${day(-1)} 09:00:00`,
      }
    }),
  )

  // Keeps rows that overlap the period, both ends included: 14:00 to 15:30 is found when asking
  // for 15:00 to 16:00. A row without an end counts as a moment at its start. The filter makes a
  // new array, so sorting leaves the table's order alone.
  const within = (rows: Row[], from: string, to: string) =>
    rows
      .filter((row) => text(row.start) <= to && text(row.end || row.start) >= from)
      .sort((a, b) => text(a.start).localeCompare(text(b.start)))
  // Since overlap is enough, a row running past midnight shows on both days.
  const onDay = (rows: Row[], date: string) => within(rows, `${date} 00:00:00`, `${date} 23:59:59`)
  // The month must come as year and month only, because the first day is appended to it. Days with
  // nothing on are left out of the result.
  const marks = (rows: Row[], month: string) =>
    Array.from({ length: dayjs(month).daysInMonth() }, (_, i) => ({ date: daysAfter(`${month}-01`, i) })).filter(
      ({ date }) => onDay(rows, date).length,
    )
  const TERMINATED = '3'
  // Meetings without a start or in the terminated state are hidden from the calendar. The type '1'
  // goes onto a copy, which sets them apart from schedule entries with type '0'.
  const held = (): Row[] =>
    table(MEETINGS)
      .rows.filter(({ billStateId, start }) => start && billStateId !== TERMINATED)
      .map((meeting) => ({ ...meeting, type: '1' }))
  // A user who has a creditCode gets an empty list, and so no marks for the month either.
  const heldFor = ({ user }: Call) => (user?.creditCode ? [] : held())
  // An entry belongs to whoever created it and to everyone among its participants.
  const own = (userId: string | undefined) =>
    table(SCHEDULE).rows.filter(
      ({ createUserId, details }) => createUserId === userId || rowsOf(details).some((one) => one.personId === userId),
    )

  route(`GET ${MEETINGS}/homepage`, (call) =>
    within(heldFor(call), text(call.query.start), text(call.query.end) || '9999'),
  )
  route(`GET ${MEETINGS}/monthIcon`, (call) => marks(heldFor(call), text(call.query.month)))
  route(`GET ${MEETINGS}/meetRoomUser`, ({ query: { meetingId, customFilters } }) => {
    const meetingDtoList = selectRows(held(), { mettingId: meetingId, customFilters })
    // The meetings come wrapped in one group, and a room with none gives an empty list rather than
    // an empty group.
    return meetingDtoList.length ? [{ meetingDtoList }] : []
  })
  route(`GET ${SCHEDULE}/today`, ({ query, user }) => {
    const date = text(query.day) || day()
    return onDay(own(user?.id), date)
  })
  route(`GET ${SCHEDULE}/month`, ({ query, user }) => marks(own(user?.id), text(query.month)))
}
