import { defineBill } from '@/bill/define'
import { amount, code, date, long, org, percent, projectOnly } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmba/FiInternalFundReallocation',
  objOpt: {
    applicationProjectName: projectOnly('申请项目', {
      applicationProjectId: 'id',
      applicationProjectCode: 'projectCode',
      applicationOgnId: 'ognId',
      applicationOgn: 'ognName',
    }),
    applicationOgn: org('申请单位', { applicationOgnId: 'orgId' }),
    lendingProjectName: projectOnly('借出项目', {
      lendingProjectId: 'id',
      lendingOgnId: 'ognId',
      lendingOgn: 'ognName',
    }),
    lendingOgn: org('借出单位', { lendingOgnId: 'orgId' }),
    type: code('调剂类型', 'dispensing_type'),
    billDate: date('单据日期'),
    applicationAmount: amount('申请金额'),
    purposeOfFunds: long('资金用途'),
    repaymentSource: long('还款来源'),
    startDate: date('调剂开始日期'),
    endDate: date('调剂截止日期'),
    collectionRatio: '回款比例或条件',
    currentPaymentRate: percent('当前付款比率(%)'),
    processSettlementRate: percent('过程结算率(%)'),
    accountBalance: amount('项目账户余额'),
    remark: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: ['applicationProjectName', 'lendingProjectName', 'applicationAmount', 'createUser'],
    filterTypes: filteredBy('billStateId', 'type'),
    card: ['applicationProjectName', ['lendingProjectName', 'createUser']],
    tags: ['type', 'applicationAmount'],
  },
  form: {
    returned: true,
    inUse: true,
    sections: { 调剂信息: 'type', 回款与账户: 'collectionRatio' },
    required: [
      'applicationProjectId',
      'lendingProjectName',
      'type',
      'purposeOfFunds',
      'applicationAmount',
      'startDate',
      'endDate',
      'collectionRatio',
      'currentPaymentRate',
      'processSettlementRate',
      'accountBalance',
    ],
    changes: {
      applicationProjectName: { clears: ['currentPaymentRate', 'processSettlementRate', 'accountBalance'] },
    },
  },
})
