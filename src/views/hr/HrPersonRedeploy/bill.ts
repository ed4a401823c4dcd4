import { defineBill } from '@/bill/define'
import { date, long, whether } from '@/bill/kinds'
import { attributeId, billDate, person } from '../employment/fields'
import { employmentList } from '../employment/list'

export default defineBill({
  api: '/hr/HrPersonRedeploy',
  objOpt: {
    billDate,
    person,
    attributeId,
    dept: '发起部门',
    outDate: date('调出日期'),
    outTypeId: '调出类型',
    beforeDept: '调动前部门',
    beforePos: '调动前岗位',
    afterDept: '调动后部门',
    afterPos: '调动后岗位',
    isPosPartime: whether('原岗是否兼职'),
    reason: long('调动原因'),
    remark: long('备注'),
  },
  list: employmentList({
    card: ['person', 'afterPos'],
    tags: ['attributeId', 'outDate'],
    smartNames: ['person', 'outDate'],
    coded: ['billStateId', 'attributeId', 'outTypeId', 'isPosPartime', 'isApproval'],
  }),
  form: {
    editable: false,
    sections: { 调动信息: 'outDate' },
    required: ['person', 'outDate', 'afterDept', 'reason'],
  },
})
