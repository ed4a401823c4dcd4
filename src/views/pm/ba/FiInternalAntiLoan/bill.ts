import { defineBill } from '@/bill/define'
import { amount, date, fixed, long, shown, time } from '@/bill/kinds'

/** Every field comes from the server; the phone only completes the document or takes it through approval. */
export default defineBill({
  api: '/pmba/FiInternalAntiLoan',
  objOpt: {
    projectName: shown('项目名称'),
    applicationOgn: shown('所属项目部'),
    amount: fixed(amount('反贷金额')),
    startDate: fixed(date('反贷开始日期')),
    endDate: fixed(date('反贷截止日期')),
    remark: fixed(long('备注')),
    finishedTime: fixed(time('完成时间')),
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'amount', 'startDate', 'endDate', 'createUser'],
    card: ['projectName', ['amount', 'createUser']],
    tags: ['startDate', 'endDate'],
  },
  form: {
    editable: false,
    sections: { 反贷信息: 'projectName', 填报信息: 'finishedTime' },
    required: ['projectId', 'amount', 'startDate', 'endDate'],
  },
})
