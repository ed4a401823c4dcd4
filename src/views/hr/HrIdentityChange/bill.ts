import { defineBill } from '@/bill/define'
import { lines, long, time } from '@/bill/kinds'
import { change, changedPerson } from '../employment/fields'
import { employmentList } from '../employment/list'

export default defineBill({
  api: '/hr/HrIdentityChange',
  objOpt: {
    ...change,
    changeThat: long('变更说明'),
    hrIdentityChangeDetailList: lines('人员信息', changedPerson),
    finishedTime: time('完成时间'),
  },
  list: employmentList({
    card: ['changeType', 'laborDispatchUnit'],
    smartNames: [],
    coded: ['billStateId', 'changeType', 'laborDispatchUnit'],
  }),
  form: {
    editable: false,
    sections: { 合同信息: 'changeType', 填报信息: 'finishedTime' },
    required: ['changeType', 'laborDispatchUnit', 'changeThat', 'hrIdentityChangeDetailList'],
  },
})
