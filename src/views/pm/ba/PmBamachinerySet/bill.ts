import { defineBill } from '@/bill/define'
import { amount, code, date, fillable, lines, long, shown } from '@/bill/kinds'

export const visaLine = {
  subBillCode: '签证单号',
  signPerson: '签发人',
  signDate: date('签发日期'),
  visaMoney: amount('签发金额'),
  settleMoney: amount('结算金额'),
  dispatchManager: '派工负责人',
  supplierManager: '分包单位负责人',
  visaContent: long('签证事由'),
  costType: code('费用类型', 'pm_ba_cost_type'),
  signDept: '签发部门',
}

export default defineBill({
  api: '/pmba/PmBaMechanicalSettlement',
  objOpt: {
    projectName: shown('项目名称'),
    supplier: shown('往来单位'),
    billDate: date('签约日期'),
    settleStartDate: date('结算开始日期'),
    settleEndDate: date('结算截止日期'),
    money: fillable(amount('结算金额')),
    remark: long('备注'),
    details: lines('机械签证', visaLine),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'settleStartDate', 'settleEndDate', 'money'],
    card: ['projectName', ['supplier', 'createUser']],
    tags: ['settleStartDate', 'settleEndDate', 'money'],
  },
  form: {
    returned: true,
    required: ['settleStartDate', 'settleEndDate', 'money'],
    periods: [['settleStartDate', 'settleEndDate']],
  },
})
