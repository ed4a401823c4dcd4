import { defineBill } from '@/bill/define'
import { amount, date, long, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

/** What was owed to the supplier when his firm began to work with the portal. */
export default defineBill({
  api: '/supplier/SupplierInitFundsAccount',
  processDefKey: false,
  objOpt: {
    projectName: shown('项目名称'),
    billDate: date('单据日期'),
    businessType: shown('业务类型'),
    tableType: shown('表类型'),
    ognName: shown('对方单位'),
    amountPayable: amount('待收款金额'),
    remark: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'billCode', 'ognName', 'amountPayable', 'remark', 'createUser'],
    filterTypes: filteredBy('businessType', 'tableType', 'billStateId'),
    card: [
      ['projectName', 'billDate'],
      ['ognName', 'createUser'],
    ],
  },
})
