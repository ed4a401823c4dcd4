import { defineBill } from '@/bill/define'
import { amount, date, long, org, percent, project } from '@/bill/kinds'

export default defineBill({
  api: '/pmba/FiInternalLending',
  objOpt: {
    projectName: project('项目名称', {
      projectCode: 'projectCode',
      applicationOgnId: 'ognId',
      applicationOgn: 'ognName',
    }),
    applicationOgn: org('申请单位', { applicationOgnId: 'orgId' }),
    billDate: date('单据日期'),
    applicationAmount: amount('申请金额'),
    purposeOfFunds: long('资金用途'),
    repaymentSource: long('还款来源'),
    startDate: date('预计资金使用开始日期'),
    endDate: date('预计资金使用截止日期'),
    collectionRatio: '回款比例或条件',
    averagePaymentProportion: percent('合同约定整体平均付款比例 '),
    processSettlementRate: percent('过程结算率'),
    internalCurrentBalance: amount('现内部往来余额'),
    remark: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'applicationAmount', 'createUser'],
    card: ['projectName', ['applicationAmount', 'createUser']],
    tags: ['startDate', 'endDate'],
  },
  form: {
    sections: { 回款与往来: 'collectionRatio' },
    required: [
      'projectId',
      'purposeOfFunds',
      'applicationAmount',
      'repaymentSource',
      'startDate',
      'endDate',
      'collectionRatio',
      'averagePaymentProportion',
      'processSettlementRate',
      'internalCurrentBalance',
    ],
    changes: {
      projectName: { clears: ['averagePaymentProportion', 'processSettlementRate', 'internalCurrentBalance'] },
    },
  },
})
