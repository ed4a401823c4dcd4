import { defineBill } from '@/bill/define'
import { amount, code, date, fillable, lines, long, shown } from '@/bill/kinds'

export default defineBill({
  api: '/pmproject/PmSubVisa',
  objOpt: {
    billCode: shown('签证单号'),
    projectName: shown('项目名称'),
    creditCodeName: shown('分包单位'),
    money: fillable(amount('结算金额')),
    supplierManager: '供方负责人',
    billDate: date('单据日期'),
    settleStartDate: date('结算开始日期'),
    settleEndDate: date('结算截至日期'),
    remark: long('备注'),
    details: lines('签证明细', {
      billCode: '指令单号',
      costType: code('费用类型', 'pm_ba_cost_type'),
      orderMoney: amount('预估金额'),
      signPerson: '签发人',
      billDate: date('签发日期'),
      visaContent: long('签证事由'),
      money: amount('结算金额'),
      settleExplain: long('结算说明'),
    }),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'creditCodeName', 'money', 'createUser'],
    card: ['projectName', ['creditCodeName', 'createUser']],
    tags: ['money'],
  },
  form: {
    ids: ['mainId', 'id', 'dataId'],
    returned: true,
    required: [
      'billDate',
      'projectName',
      'creditCodeName',
      'supplierManager',
      'settleStartDate',
      'settleEndDate',
      'money',
      'details',
    ],
  },
})
