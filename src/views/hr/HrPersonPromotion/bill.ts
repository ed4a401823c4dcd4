import { defineBill } from '@/bill/define'
import { date, long, whether } from '@/bill/kinds'
import { attributeId, billDate, person } from '../employment/fields'
import { employmentList } from '../employment/list'

export default defineBill({
  api: '/hr/HrPersonPromotion',
  objOpt: {
    billDate,
    person,
    attributeId,
    dept: '发起部门',
    proDate: date('晋升日期'),
    beforeDept: '晋升前部门',
    beforePos: '晋升前岗位',
    afterDept: '晋升后部门',
    afterPos: '晋升后岗位',
    isPosPartime: whether('原岗是否兼职'),
    reason: long('晋升原因'),
    remark: long('备注'),
  },
  list: employmentList({
    card: ['person', 'afterPos'],
    tags: ['attributeId', 'proDate'],
    smartNames: ['person', 'proDate', 'afterPos'],
    coded: ['billStateId', 'attributeId', 'isPosPartime'],
  }),
  form: {
    editable: false,
    dated: ['billDate', 'proDate'],
    sections: { 晋升信息: 'proDate' },
    required: ['person', 'isPosPartime', 'afterPos', 'reason'],
  },
})
