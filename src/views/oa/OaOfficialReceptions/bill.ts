/*
 * Describes the reception of visitors: who applies, who comes and why, when, and at what cost. A
 * new record starts with the user as applicant and the user's department as host, and both can be
 * traced by hidden ids or a picked person. The end of the reception is checked against its start.
 */
import type { OrgNode } from '@/api/types'
import { defineBill } from '@/bill/define'
import { amount, code, date, files, hidden, long, picker, shown, time } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

/**
 * A picker for persons with the source already set; the type argument tells which properties of
 * the chosen node may be copied into the record.
 */
const employee = picker<OrgNode>('user', 'name')

/**
 * The change of `applyPerson` is refused when it leaves `applyPersonId` empty, so a name without
 * an id behind it does not stay.
 */
export default defineBill({
  api: '/oa/OaOfficialReceptions',
  objOpt: {
    billDate: date('单据日期'),
    applyPerson: employee('申请人', { applyPersonId: 'personId' }),
    applyDept: shown('接待部门'),
    applyDeptId: hidden,
    resaon: long('事由'),
    otherCompany: '来人单位',
    otherPerson: '对方人员',
    natureId: code('来人性质', 'oa_nature_visitor', 'nature'),
    startDate: time('接待开始时间'),
    endDate: time('接待结束时间'),
    ourPerson: '陪同人员',
    money: amount('费用预算'),
    requestsSpecially: long('特别要求'),
    remark: long('备注'),
    attachment: files('附件'),
  },
  list: {
    pageSize: 10,
    smartNames: ['applyDept', 'otherCompany', 'otherPerson', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'natureId'),
    card: [
      ['otherCompany', 'createTime'],
      ['otherPerson', 'createUser'],
    ],
    tags: ['applyDept'],
    add: true,
  },
  form: {
    returned: true,
    remove: 'delObjs',
    // Department name and id are set together: the name is only shown and the id is hidden.
    start(reception, { post }) {
      reception.applyPersonId = post.userId
      reception.applyPerson = post.user
      reception.applyDeptId = post.dptId
      reception.applyDept = post.dptFullName
    },
    sections: { 来访信息: 'otherCompany', 接待安排: 'startDate' },
    required: ['applyPersonId', 'resaon', 'startDate', 'endDate', 'otherCompany', 'otherPerson', 'natureId'],
    periods: [['startDate', 'endDate', '接待结算时间不能早于接待开始时间']],
    changes: {
      applyPerson: { refuses: ({ applyPersonId }) => (applyPersonId ? undefined : '未查到该人员的员工信息') },
    },
  },
})
