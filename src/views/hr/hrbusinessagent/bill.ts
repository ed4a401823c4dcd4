import { defineBill } from '@/bill/define'
import { date, long, shown } from '@/bill/kinds'
import { attributeId } from '../employment/fields'
import { employmentList } from '../employment/list'

export default defineBill({
  api: '/hr/HrBusinessAgent',
  objOpt: {
    billDate: date('单据日期'),
    personName: shown('姓名'),
    posFullName: shown('当前岗位'),
    partPosFullName: shown('兼职岗位'),
    startDate: date('兼职开始日期'),
    endDate: date('兼职截止日期'),
    personAttributeId: attributeId,
    remark: long('备注'),
  },
  list: employmentList({
    card: ['personName', 'partPosFullName'],
    tags: ['personAttributeId', 'startDate'],
    smartNames: ['personName', 'partPosFullName', 'startDate', 'remark'],
  }),
  form: { returned: true, periods: [['startDate', 'endDate']] },
})
