import { defineBill } from '@/bill/define'
import { amount, anyRate, code, date, long, shown, year } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { periodChanges } from '@/views/payments/accountingPeriod'
import {
  byContract,
  contractFacts,
  currencyId,
  itemDate,
  named,
  parties,
  subject,
  sum,
  unlessSealed,
} from '../settlement/underContract'

export default defineBill({
  api: '/pmba/PmBaContractPayable',
  objOpt: {
    ...subject,
    billDate: date('单据日期'),
    accountingPeriod: shown('所属账期'),
    year: year('年度'),
    month: code('月份', 'month_type'),
    amountPayable: amount('应付金额总金额'),
    payDate: date('约定付款日期'),
    amountSettlePayable: amount('本期预结应付'),
    amountSettlePayableHistory: amount('历史预结应付'),
    amountOffsetAdvance: amount('冲抵预付款'),
    amountAdvance: amount('预留质保金保修金'),
    payment: long('本期应付说明'),
    remark: long('备注'),
    amountSettle: sum('截止上期累计预结'),
    amountPayableContract: sum('截止上期合同累计应付'),
    amountPaid: sum('截止上期累计付款'),
    maturedLiabilities: sum('截止上期到期债务'),
    ...parties,
    ...contractFacts,
    contractCode: shown('合同编码'),
    rateTax: anyRate('税率'),
    contractMoney: sum('合同金额'),
    currencyId,
    itemDate,
  },
  list: {
    ...byContract,
    smartNames: ['projectName', 'contractName', 'accountingPeriod', 'createUser'],
    filterTypes: filteredBy(
      'contractTypeId',
      'contractNatureId',
      'taxTypeId',
      'billTypeId',
      'currencyId',
      'billStateId',
    ),
    tags: ['accountingPeriod', 'amountPayable'],
  },
  form: {
    sections: { 本期应付: 'amountPayable', 截止上期: 'amountSettle', 合同信息: 'signCompany' },
    required: [
      ...named,
      'month',
      'payDate',
      'rateTax',
      'amountSettlePayable',
      'amountSettlePayableHistory',
      'amountOffsetAdvance',
      'amountAdvance',
    ],
    changes: periodChanges,
    project: unlessSealed,
  },
})
