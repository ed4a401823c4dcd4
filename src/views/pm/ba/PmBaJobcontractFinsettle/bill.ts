import { defineBill } from '@/bill/define'
import { amount, anyRate, code, date, fillable, fixed, lines, long, percent, shown } from '@/bill/kinds'
import { filteredBy, withoutApproval } from '@/bill/rules'
import { contactKeys, contacts, contractFacts, floorArea, floorAreaRules } from '../ownerContract/terms'

export default defineBill({
  api: '/pmba/PmBaJobcontractFinsettle',
  objOpt: {
    projectName: shown('项目名称'),
    ...contractFacts,
    jobTypeId: fixed(code('项目承包方式', 'job_contract_type')),
    money: fixed(amount('合同总价')),
    ...floorArea,
    paymentTypeId: code('合同付款方式', 'payment_type'),
    rateTax: fillable(anyRate('税率')),
    billDate: date('签约日期'),
    pcDate: date('实际竣工日期'),
    ...contacts,

    accountingPeriod: shown('所属账期'),
    settleDate: date('结算日期'),
    settleType: code('结算类型', 'job_settlement_type'),
    amountSettle: fillable(amount('结算金额')),
    amountContractSettle: fixed(amount('其中合同内结算金额')),
    amountProjectReward: fixed(amount('其中项目奖励')),
    amountDeduct: fixed(amount('其中其他项目罚扣款')),
    finadvanceRatio: fixed(percent('质保金比例')),
    amountFinadvance: fixed(amount('质保金额')),
    amountIncome: fixed(amount('累计收款')),
    settleExplain: long('结算说明'),
    remark: long('备注'),
    details: lines('业主单位明细', {
      owner: '建设单位',
      amountIncome: amount('累计收款'),
      amountSettle: amount('结算金额'),
      amountTax: amount('税额'),
    }),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'accountingPeriod'],
    filterTypes: filteredBy('billStateId', 'jobTypeId', 'taxTypeId', 'settleType'),
    card: ['projectName', ['accountingPeriod', 'createUser']],
  },
  form: {
    returned: true,
    sections: { 联系人: 'owner', 结算: 'accountingPeriod' },
    required: [
      'projectName',
      'billDate',
      'contractName',
      'settleDate',
      ...contactKeys,
      'amountSettle',
      'rateTax',
      'settleType',
    ],
    rules: { ...floorAreaRules, details: { visible: ({ details }) => details.length > 0 } },
    start: (record) => {
      record.amountSettle = record.amountProjectReward = record.amountDeduct = record.amountIncome = 0
    },
    lines: { details: { required: ['amountSettle', 'amountTax'] } },
    project: { projectId: 'sealed' },
    dated: withoutApproval,
    datedLate: true,
  },
})
