import { defineBill } from '@/bill/define'
import { date, long, shown } from '@/bill/kinds'
import { attributeId, person } from '../employment/fields'
import { employmentList } from '../employment/list'

export default defineBill({
  api: '/hr/HrPersonPartime',
  objOpt: {
    billDate: date('单据日期'),
    person,
    posFullName: shown('现任岗位'),
    partimePosName: shown('兼职岗位'),
    partimeStarteDate: date('兼职开始日期'),
    partimeEndDate: date('兼职结束日期'),
    attributeId,
    remark: long('备注'),
  },
  list: employmentList({
    card: ['person', 'partimePosName'],
    tags: ['attributeId', 'partimeStarteDate', 'partimeEndDate'],
    smartNames: ['person', 'partimePosName', 'partimeStarteDate', 'partimeEndDate'],
  }),
  form: { returned: true, periods: [['partimeStarteDate', 'partimeEndDate']] },
})
