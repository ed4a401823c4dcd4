/*
 * Records what falls due on a spending contract in a month, beside the totals payable and paid up
 * to then. Shared groups supply contract, supplier, price and month, and the amounts of this
 * period follow them. The form adds the tax handling of `taxedBy`, based on `money`.
 */
import { defineBill } from '@/bill/define'
import { amount, date, files, long } from '@/bill/kinds'
import { withoutApproval } from '@/bill/rules'
import { yearMonth } from '../../payments/accountingPeriod'
import { contained, dueFilters, monthly, priced, soFar, withSupplier } from '../officeContract/accounts'
import { listWith, supplierContact } from '../officeContract/fields'
import { taxedBy } from '../officeContract/figures'

/**
 * One constant for the bill and `taxedBy`, so the two cannot drift apart.
 */
const api = '/oa/OaSpendContractPayable'

/**
 * `yearMonth` and `contractName` are used below without being declared here, so one of the spread
 * groups has to bring them.
 */
export default defineBill({
  api,
  objOpt: {
    ...withSupplier,

    ...priced,
    ...contained,
    ...monthly,
    amountPayable: soFar('截止本期累计应付'),
    amountPaid: soFar('截止本期累计付款'),
    maturedLiabilities: soFar('到期债务'),
    payDate: date('约定付款日期'),
    amountSettlePayable: amount('本期应付'),
    amountSettlePayableHistory: amount('历史应付'),
    amountOffsetAdvance: amount('冲抵预付款'),
    amountAdvance: amount('预留质保金保修金'),
    totalAmountPayable: amount('应付总金额'),
    payment: long('本期应付说明'),
    attachment: files('附件'),
  },
  list: {
    ...listWith('supplier'),
    smartNames: ['contractName', 'supplier', 'amountSettlePayable', 'createUser', 'createTime'],
    filterTypes: dueFilters,
    tags: ['amountSettlePayable', yearMonth],
  },
  form: {
    ...taxedBy('money', api),
    returned: true,
    sections: { 应付信息: 'yearMonth' },
    required: [
      'contractName',
      ...supplierContact,
      'payDate',
      'amountSettlePayable',
      'amountSettlePayableHistory',
      'amountOffsetAdvance',
      'amountAdvance',
    ],
    dated: withoutApproval,
  },
})
