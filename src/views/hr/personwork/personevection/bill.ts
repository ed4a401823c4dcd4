import { defineBill } from '@/bill/define'
import { amount, date, files, long, time, whether } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { applicant, deptRule, fromPost, ownOnly } from '../applicant'

export default defineBill({
  api: '/hr/hrofficialbusinessapplication',
  processDefKey: 'HrOfficialBusinessApplication2',
  objOpt: {
    billDate: date('申请日期'),
    ...applicant,
    address: '出差地点',
    startTime: time('出差开始时间'),
    endTime: time('出差结束时间'),
    reason: long('出差事由'),
    whetherAksPayment: whether('是否请款'),
    budgetAmount: amount('预算金额'),
    attachment: files('附件'),
  },
  list: {
    pageSize: 10,
    query: ownOnly,
    smartNames: ['address', 'budgetAmount'],
    filterTypes: filteredBy('billStateId', 'whetherAksPayment'),
    card: [
      [(_, show) => `部门 : ${show('dept')}`, 'address'],
      [(_, show) => `理由 : ${show('reason')}`, 'createUser'],
    ],
    add: true,
  },
  form: {
    datedLate: true,
    returned: true,
    remove: 'delObjs',
    inUse: true,
    start: fromPost,
    required: ['dept', 'post', 'address', 'startTime', 'endTime', 'reason'],
    rules: deptRule,
    periods: [['startTime', 'endTime', '出差结束时间不能早于出差开始时间']],
  },
})
