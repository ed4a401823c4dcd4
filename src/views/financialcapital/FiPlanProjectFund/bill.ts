import { defineBill } from '@/bill/define'
import { amount, code, fixed, lines, percent, shown } from '@/bill/kinds'
import { period, readWithPeriod, yearMonth } from '../../payments/accountingPeriod'
import { planned, required } from '../fundPlan'
import { payableContract } from '../payableContract'

const api = '/fi/FiPlanProjectFund'

export default defineBill({
  api,
  objOpt: {
    projectName: shown('项目名称'),
    ...period,
    accountBalance: fixed(amount('账户余额')),
    ...planned('计划收入', '甲指金额'),
    directList: lines('直接成本明细', {
      ...payableContract,
      contractAmount: amount('合同金额'),
      amountAccount: amount('预结金额'),
      ratioContractPaid: percent('合同付款率'),
      amountPayable: amount('合同应付款累计'),
      amountPayableMonth: amount('合同应付款上月'),
      amountPaid: amount('合同已付款累计'),
      amountPaidMonth: amount('合同已付款上月'),
      amountBalance: amount('已申请金额'),
      ratioPaidActual: percent('实际付款率'),
      amountApply: amount('申请金额'),
      amount: amount('调整金额'),
      ratioPaidExpect: percent('预计支付率'),
    }),
    indirectList: lines('间接成本明细', {
      cost: '成本科目',
      costType: code('科目类型', 'pm_ba_cost_type'),
      amountApply: amount('申请金额'),
      amount: amount('调整后金额'),
    }),
  },
  list: {
    pageSize: 10,
    smartNames: ['year', 'month', 'projectName', 'amountApply', 'createUser'],
    card: ['projectName', ['amountApply', 'createUser']],
    tags: [yearMonth],
  },
  form: {
    getObj: readWithPeriod(api),
    required: [...required, 'directList', 'indirectList'],
    lines: {
      directList: { required: ['ratioContractPaid', 'amountApply', 'amount'] },
      indirectList: { required: ['amountApply', 'amount'] },
    },
  },
})
