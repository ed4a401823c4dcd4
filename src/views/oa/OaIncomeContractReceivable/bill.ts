/*
 * Describes what is due from a customer for one period of an income contract. The sums up to the
 * previous period are declared apart from the amounts of this one, and the receivables section
 * starts at the accounting period.
 */
import { defineBill } from '@/bill/define'
import { amount, date, files, long, month } from '@/bill/kinds'
import { withoutApproval } from '@/bill/rules'
import { yearMonth } from '../../payments/accountingPeriod'
import { dueFilters, monthly, priced, soFar } from '../officeContract/accounts'
import { customer, customerContact, listWith, named } from '../officeContract/fields'

/**
 * `yearMonth` is spread again only to change its label, so the rest of its definition in `monthly`
 * stays. In the list, the imported function `yearMonth` serves as a tag and works out its text
 * from the row.
 */
export default defineBill({
  api: '/oa/OaIncomeContractReceivable',
  objOpt: {
    ...named,
    ...customer,
    ...priced,
    amountTax: amount('税额'),
    accountingPeriod: month('所属账期'),
    ...monthly,
    yearMonth: { ...monthly.yearMonth, label: '应收年月' },
    amountRece: soFar('截止上期累计应收'),
    amountPut: soFar('截止上期累计收款'),
    putDate: date('约定收款日期'),
    amountSettleRece: amount('本期应收'),
    amountSettleReceHistory: amount('历史应收'),
    amountOffsetAdvance: amount('冲抵预付款'),
    totalAmountRece: amount('应收总金额'),
    payment: long('本期应收说明'),
    attachment: files('附件'),
  },
  list: {
    ...listWith('otherCompany'),
    smartNames: ['contractName', 'amountSettleRece', 'createUser', 'createTime'],
    filterTypes: dueFilters,
    tags: ['amountSettleRece', yearMonth],
  },
  form: {
    returned: true,
    sections: { 应收信息: 'accountingPeriod' },
    required: [
      'billDate',
      'contractName',
      ...customerContact,
      'rateTax',
      'amountTax',
      'accountingPeriod',
      'putDate',
      'amountSettleRece',
      'amountSettleReceHistory',
      'amountOffsetAdvance',
    ],
    dated: withoutApproval,
  },
})
