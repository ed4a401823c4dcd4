/*
 * Describes the booking of a meeting: who asks for it, when and where it is held, and who takes
 * part. A new record is filled from the user's post. Rooms and supplies are offered from the
 * server, and before the booking goes through `bookTaken` looks for another meeting in the same
 * room and leaves the decision to the user.
 */
import { fetchRooms, oaDictMettingList } from '@/api/oa/meeting'
import { defineBill, type Entry } from '@/bill/define'
import {
  asEntries,
  date,
  files,
  hidden,
  lines,
  long,
  options,
  reworked,
  several,
  shown,
  time,
  user,
  whether,
  yesNo,
} from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { addressee, addressees, asMembers } from '../office/audience'
import { reminders } from '../office/fields'
import { bookTaken } from './bookedRoom'

/** `netmetting` answers "is it held online?", and a new meeting starts with neither yes nor no. */
const FORMS: Record<string, string | undefined> = { '0': '线上会议', '1': '现场会议' }
/**
 * It has no entry in `FORMS`, so it matches neither form of meeting.
 */
const UNSAID = '2'

/**
 * Returns a loader, so nothing is fetched until the options are asked for. It reads one page of at
 * most 500 records; entries beyond that are not offered.
 */
const allOf = (fetchList: typeof fetchRooms) => async (): Promise<Entry[]> =>
  asEntries((await fetchList({ current: 1, size: 500 })).records)

/**
 * `number` is plain text, hence its own rule: "12" passes, "12人" gets the message.
 */
export default defineBill({
  api: '/oa/OaMetting',
  objOpt: {
    billCode: shown('会议编号'),
    person: shown('申请人'),
    personId: hidden,
    dept: hidden,
    deptId: hidden,
    phone: hidden,
    name: '会议名称',
    title: '会议主题',
    hostPerson: user('会议主持人', { hostPersonId: 'userId' }),
    netmetting: reworked(whether('会议形式'), {
      // Only the labels change, the stored values stay: "0" reads 线上会议, and an answer without an
      // entry in `FORMS` keeps its own label.
      entries: (answers) => answers.map(({ value, label }) => ({ value, label: FORMS[value] ?? label })),
    }),
    period: yesNo('周期会议申请'),
    remark: long('备注'),
    issue: hidden,
    billDate: date('会议日期'),
    start: time('开始时间'),
    end: time('结束时间'),
    mettingId: options('会议室预定', allOf(fetchRooms), 'metting'),
    supplies: several(options('会议用品', allOf(oaDictMettingList), 'supplieNames')),
    number: '参会人数',
    attendRemind: options('参会人员提醒', async () => reminders),
    outAttend: '外部参会人员',
    oaMettingRangeList: lines('参会人员', addressee),
    attachment: files('附件'),
  },
  list: {
    pageSize: 10,
    smartNames: ['billCode', 'name', 'title', 'number', 'outAttend', 'createUser', 'createTime'],
    filterTypes: filteredBy('period', 'netmetting', 'billStateId'),
    add: true,
  },
  form: {
    returned: true,
    remove: 'delObjs',
    // The ids and the department are hidden and `person` is only shown, so these values have to be
    // set here. `UNSAID` leaves the form of the meeting open for the user to choose.
    start(meeting, { post }) {
      meeting.personId = post.psmId
      meeting.person = post.psm
      meeting.deptId = post.dptId
      meeting.dept = post.dptFullName
      meeting.phone = post.phone
      meeting.period = '1'
      meeting.netmetting = UNSAID
      meeting.attendRemind = '1'
    },
    sections: { 时间地点: 'billDate', 参会信息: 'number' },
    required: ['name', 'title', 'start', 'end', 'supplieNames', 'mettingId', 'number', 'hostPerson'],
    rules: {
      start: { message: '会议开始时间不能为空' },
      end: { message: '会议结束时间不能为空' },
      number: { valid: ({ number }) => /^\d+$/.test(number) || '参会人数只能输入数字' },
    },
    periods: [['start', 'end', '会议结束时间不能早于会议开始时间', 'billDate']],
    questions: [bookTaken],
    lines: { oaMettingRangeList: { add: addressees('oaMettingRangeList', asMembers) } },
  },
})
