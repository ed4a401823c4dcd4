/*
 * Builds the bill definition for project costs; the caller passes in just the table type and the
 * smart names. The type goes into the list query and onto the record, so that both agree. The
 * amount before tax is derived by lessTax, which runs when either of its inputs changes and when a
 * record comes without that amount.
 */
import { defineBill, type Amount, type Key, type RecordOf } from '@/bill/define'
import { amount, date, fillable, fixed, hidden, long, project, shown } from '@/bill/kinds'
import { numMinus } from '@/util/money'
import { validatenull } from '@/util/validate'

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
  excludeTax: fixed(amount('不含税金额')),
  costStatement: long('成本说明'),
  tableType: hidden,
}

type Taxed = Record<'includeTax' | 'amongTax' | 'excludeTax', Amount>
/**
 * 109 with 9 of tax gives '100.00'. Without an amount including tax there is nothing to subtract
 * from, so the result is emptied instead of turning negative.
 */
const lessTax = (cost: Taxed): void => {
  cost.excludeTax = validatenull(cost.includeTax) ? '' : numMinus(cost.includeTax, cost.amongTax)
}
const taxed = { after: lessTax }

/** A project's direct and indirect costs are one kind of record, told apart by `tableType`. */
export const costRegistration = (tableType: '0' | '1', smartNames: Key<RecordOf<typeof objOpt>>[]) =>
  defineBill({
    api: '/pmba/BaCostReg',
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
      returned: true,
      // The field is hidden, so nobody can type it; the record gets the same value that the list
      // query asks for.
      start(record) {
        record.tableType = tableType
      },
      // What is stored may rest on figures of its own
      defaults: (cost) => void (validatenull(cost.excludeTax) && lessTax(cost)),
      required: ['projectName', 'name', 'includeTax'],
      changes: { includeTax: taxed, amongTax: taxed },
    },
  })
