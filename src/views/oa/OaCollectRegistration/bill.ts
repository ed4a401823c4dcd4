import { defineBill } from '@/bill/define'
import { amount, code, date, hidden, long, shown } from '@/bill/kinds'
import { withoutApproval } from '@/bill/rules'
import { yearMonth } from '../../payments/accountingPeriod'
import { monthly, soFar } from '../officeContract/accounts'
import { contractSum, named } from '../officeContract/fields'
import { stillToCollect } from '../officeContract/figures'

export default defineBill({
  api: '/oa/OaCollectRegistration',
  objOpt: {
    ...named,
    oppositeName: shown('对方单位'),
    money: contractSum,
    amountDue: soFar('累计应收款金额'),
    amountTotalCollect: soFar('累计收款金额'),
    amountTotalUncollect: soFar('累计未收款金额'),
    ...monthly,
    accountingPeriod: hidden,
    billDate: date('单据日期'),
    collectDate: date('收款日期'),
    collectTypeId: code('收款方式', 'payment_type', 'collectType'),
    amountThisCollect: amount('本次收款金额'),
    remark: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: ['billDate', 'contractName', 'oppositeName', 'amountTotalUncollect'],
    filterTypes: { createTime: 20, collectTypeId: 30, billStateId: 30 },
    card: [
      ['contractName', 'billDate'],
      ['oppositeName', stillToCollect],
    ],
    tags: ['amountTotalUncollect', 'accountingPeriod'],
    zeroTags: true,
  },
  form: {
    sections: { 本次收款: 'yearMonth' },
    required: ['contractName', 'collectDate', 'collectTypeId', 'oppositeName', 'amountThisCollect'],
    // The text is no part of the record: it is missed exactly while its year or month is
    rules: { yearMonth: { required: (collection) => !yearMonth(collection) } },
    dated: withoutApproval,
  },
})
