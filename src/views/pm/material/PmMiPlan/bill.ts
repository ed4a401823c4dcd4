import { defineBill } from '@/bill/define'
import { amount, date, lines, shown } from '@/bill/kinds'
import { byProject } from '@/bill/rules'
import { article, count, remark, sentOn } from '../common'

export default defineBill({
  api: '/material/PmMiPlan',
  objOpt: {
    billDate: date('单据日期'),
    projectName: shown('项目名称'),
    remark,
    details: lines('计划明细', {
      ...article,
      number: count('计划数量'),
      inDate: date('进场日期'),
      amount: amount('金额'),
    }),
  },
  list: byProject,
  form: {
    ...sentOn,
    required: ['details', 'projectName', 'billDate'],
    lines: { details: { required: ['aspect', 'number', 'amount', 'inDate'] } },
  },
})
