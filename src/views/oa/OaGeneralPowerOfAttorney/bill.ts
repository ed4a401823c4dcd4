/*
 * Describes a power of attorney that a unit issues to one person for a period. The issuing unit is
 * not typed in but taken from the user's post when a new record starts, and picking the person
 * also fills in the id and the identity card number.
 */
import { defineBill } from '@/bill/define'
import { date, files, hidden, long, person, shown } from '@/bill/kinds'

export default defineBill({
  api: '/oa/OaGeneralPowerOfAttorney',
  objOpt: {
    billDate: date('单据日期'),
    issueDate: date('开具日期'),
    receiveUnit: '接受单位',
    issueUnit: shown('开具单位'),
    issueUnitId: hidden,
    person: person('被授权人', { personId: 'id', personCard: 'idcard' }),
    personCard: shown('被授权人身份证号'),
    receiveStartDate: date('起始时间'),
    receiveEndDate: date('截止时间'),
    subjectMatter: long('授权事由'),
    remark: long('备注'),
    attachment: files('附件'),
  },
  list: {
    pageSize: 10,
    smartNames: ['receiveUnit', 'issueUnit', 'createUser', 'createTime'],
    card: ['issueUnit', ['receiveUnit', 'createUser']],
    tags: [({ receiveStartDate }) => receiveStartDate ?? '', ({ receiveEndDate }) => receiveEndDate ?? ''],
    add: true,
  },
  form: {
    returned: true,
    remove: 'delObjs',
    // The short name stands in when the full one is missing or empty. Name and id come from the
    // same post and must be set together, as the id is hidden.
    start(power, { post }) {
      power.issueUnit = post.ognFullName || post.ogn
      power.issueUnitId = post.ognId
    },
    required: ['receiveUnit', 'person', 'issueDate', 'receiveStartDate', 'receiveEndDate', 'subjectMatter'],
    periods: [['receiveStartDate', 'receiveEndDate', '截止时间不能早于起始时间']],
  },
})
