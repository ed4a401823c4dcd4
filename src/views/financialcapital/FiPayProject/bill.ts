import { defineBill } from '@/bill/define'
import { amount, date, fixed, lines, long, percent, shown, whether } from '@/bill/kinds'
import { whileEditable } from '@/bill/rules'
import { period, showPeriod } from '../../payments/accountingPeriod'
import { payableContract } from '../payableContract'

const planned = { required: whileEditable }

export default defineBill({
  api: '/fi/FiPayProject',
  objOpt: {
    projectName: shown('项目名称'),
    ...period,
    amountBalance: fixed(amount('账户余额')),
    amountSettle: fixed(amount('监理批量')),
    amountPaid: fixed(amount('已收工程款')),
    ratioPaidActual: fixed(percent('实际收款率')),
    amountApply: fixed(amount('申请金额')),
    billDate: date('单据日期'),
    amountIncome: amount('计划收入'),
    amountDirectCost: amount('直接成本'),
    amountIndirectCost: amount('间接成本'),
    remark: long('备注'),
    detailList: lines('应付明细', {
      ...payableContract,
      isFinalSettle: whether('是否结算'),
      money: amount('合同金额'),
      amountAccount: amount('预结/对账金额'),
      amountEstimated: amount('暂估完成量'),
      amountComplete: amount('累计完成'),
      ratioContractPaid: percent('合同付款比例'),
      amountPayable: amount('合同应付款'),
      amountApply: amount('本期申请金额'),
      amountPaid: amount('累计付款'),
      ratioPay: percent('付款比例'),
      remark: '备注',
    }),
  },
  list: {
    pageSize: 10,
    smartNames: ['year', 'month', 'projectName', 'amountApply', 'createUser', 'createTime'],
    card: ['projectName', ['createTime', 'createUser']],
    tags: ['accountingPeriod', 'amountApply'],
    zeroTags: true,
  },
  form: {
    beside: showPeriod,
    required: ['detailList'],
    rules: {
      amountIncome: planned,
      amountDirectCost: planned,
      amountIndirectCost: planned,
      detailList: { message: '请至少添加一条明细信息' },
    },
    lines: {
      detailList: {
        required: ['amountEstimated', 'amountApply'],
        rules: { amountApply: { message: '申请金额不能为空' } },
      },
    },
  },
})
