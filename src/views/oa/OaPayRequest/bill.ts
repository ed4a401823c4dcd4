/*
 * Describes a request to pay a supplier under a contract. Sums up to the previous period, the
 * settled amount and the payment ratio are for information, and the user enters the amount applied
 * for. `taxedBy` handles the tax on `money` and is also told how to fill the payable sum.
 */
import { defineBill } from '@/bill/define'
import { amount, files, fixed, hidden, long, percent, time } from '@/bill/kinds'
import { filteredBy, withoutApproval } from '@/bill/rules'
import { contained, monthly, soFar, withSupplier } from '../officeContract/accounts'
import { contractSum, invoice, listWith, supplierContact } from '../officeContract/fields'
import { taxedBy } from '../officeContract/figures'

/**
 * Shared by the bill and `taxedBy`, which must use the same address.
 */
const api = '/oa/OaPayRequest'

/**
 * The last argument of `taxedBy` translates a name: the `amountTotalPayable` it is given goes into
 * this record's `amountPayable`.
 */
export default defineBill({
  api,
  objOpt: {
    ...withSupplier,

    money: contractSum,
    ...invoice,
    ...contained,
    ...monthly,
    accountingPeriod: hidden,
    amountPayable: soFar('截止上期累计应付'),
    amountTotalPaid: soFar('截止上期累计付款'),
    amountSettle: soFar('结算金额'),
    payScale: fixed(percent('付款比例')),
    amountApply: amount('本次申请金额'),
    remark: long('备注'),
    finishedTime: fixed(time('完成时间')),
    attachment: files('附件'),
  },
  list: {
    ...listWith('supplier'),
    smartNames: ['billDate', 'contractName', 'supplier', 'amountApply', 'createUser'],
    filterTypes: filteredBy('billStateId', 'contractTypeId', 'billTypeId'),
    card: [
      ['contractName', 'billDate'],
      ['supplier', 'createUser'],
    ],
    tags: ['amountApply', 'accountingPeriod'],
  },
  form: {
    returned: true,
    ...taxedBy('money', api, ({ amountTotalPayable }) => ({ amountPayable: amountTotalPayable })),
    sections: { 申请信息: 'yearMonth', 填报信息: 'finishedTime' },
    required: ['billDate', 'contractName', 'rateTax', 'amountApply', ...supplierContact],
    dated: withoutApproval,
  },
})
