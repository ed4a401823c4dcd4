import { defineBill } from '@/bill/define'
import { amount, anyRate, code, composed, date, fillable, fixed, lines, long, shown } from '@/bill/kinds'
import { filteredBy, withoutApproval } from '@/bill/rules'
import { fillPeriod, periodChanges, yearMonth } from '../../../payments/accountingPeriod'
import { contactKeys, contacts, contractFacts, floorArea, floorAreaRules } from '../ownerContract/terms'
import { period, periodRules } from '../ownerContract/period'

export default defineBill({
  api: '/pmba/PmBaJobcontractIncome',
  objOpt: {
    projectName: shown('项目名称'),
    ...contractFacts,
    jobTypeId: fixed(code('承包方式', 'job_contract_method')),
    money: fixed(amount('合同总价(元)')),
    ...floorArea,
    paymentTypeId: code('合同付款方式', 'payment_type'),
    rateTax: anyRate('税率(%)'),
    billDate: date('签约日期'),
    ...contacts,

    ...period,
    yearMonth: composed('结算年月', (show) => yearMonth({ year: show('year'), month: show('month') })),
    settleDate: date('结算截至日期'),
    incomeDate: date('约定收款日期'),
    amountReport: fixed(amount('本期甲方批量')),
    amountSettleIncome: fillable(amount('本期批量应收')),
    amountProjectReward: fixed(amount('其中项目奖励')),
    amountRateAdvance: fixed(amount('其中抵扣预付款')),
    amountDeduct: fixed(amount('其中其他项目罚扣款')),
    income: long('本期应收说明'),

    amountSettleIncomeHistory: fixed(amount('历史批量应收')),
    amountSettleContract: fixed(amount('合同累计批量')),
    amountIncomeContract: fixed(amount('合同累计应收')),
    amountIncome: fixed(amount('累计收款')),
    amountIncomePower: fixed(amount('有收款权金额')),
    remark: long('备注'),
    details: lines('业主单位明细', {
      owner: '建设单位',
      amountSettleContract: amount('累计批量'),
      amountIncomeContract: amount('累计应收'),
      amountIncome: amount('累计收款'),
      amountIncomePower: amount('有收款权金额'),
      amountSettleIncome: amount('本期批量应收'),
      amountSettleIncomeHistory: amount('历史批量应收'),
      currentIncome: amount('本次合计'),
    }),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'accountingPeriod'],
    filterTypes: filteredBy('billStateId', 'jobTypeId', 'taxTypeId'),
    card: ['projectName', ['accountingPeriod', 'amountSettleIncome']],
  },
  form: {
    returned: true,
    sections: { 联系人: 'owner', 本期应收: 'accountingPeriod', 累计: 'amountSettleIncomeHistory' },
    required: [
      'projectName',
      'billDate',
      'contractName',
      'settleDate',
      'amountSettleIncome',
      ...contactKeys,
      'incomeDate',
      'rateTax',
      'paymentTypeId',
    ],
    rules: { ...floorAreaRules, ...periodRules, details: { visible: ({ details }) => details.length > 0 } },
    lines: {
      details: { rules: { amountSettleIncome: { required: (_, income) => !Number(income.amountSettleIncome) } } },
    },
    defaults: fillPeriod,
    changes: periodChanges,
    project: { projectId: 'sealed' },
    dated: withoutApproval,
  },
})
