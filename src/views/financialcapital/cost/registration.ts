import { defineBill, type Key, type RecordOf } from '@/bill/define'
import { amount, date, fillable, hidden, long, project, shown } from '@/bill/kinds'

const objOpt = {
  projectName: fillable(project('项目名称')),
  year: shown('年度'),
  month: shown('月份'),
  costAccount: shown('成本科目'),
  financeAccount: shown('财务科目'),
  billDate: date('单据日期'),
  name: '费用名称',
  includeTax: amount('含税金额'),
  amongTax: amount('其中税额'),
  excludeTax: amount('不含税金额'),
  costStatement: long('成本说明'),
  tableType: hidden,
}

/** A project's direct and indirect costs are one kind of record, told apart by `tableType`. */
export const costRegistration = (tableType: '0' | '1', smartNames: Key<RecordOf<typeof objOpt>>[]) =>
  defineBill({
    api: '/pmba/BaCostReg',
    processDefKey: false,
    objOpt,
    list: {
      pageSize: 10,
      smartNames,
      query: { tableType },
      card: ['projectName', ['name', 'createUser']],
      tags: ['costAccount', 'includeTax'],
      zeroTags: true,
    },
    form: {
      start(record) {
        record.tableType = tableType
      },
      required: ['projectName', 'name', 'includeTax'],
    },
  })
