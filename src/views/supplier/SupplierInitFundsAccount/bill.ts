import { SupplierInitFundsAccount } from '@/api/supplier/records'
import { amount, date, long } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { lookUp } from '../portal'

const { fetchList, getObj } = SupplierInitFundsAccount

export default lookUp(
  {
    api: '/supplier/SupplierInitFundsAccount',
    objOpt: {
      projectName: '项目名称',
      billDate: date('单据日期'),
      businessType: '业务类型',
      tableType: '表类型',
      ognName: '对方单位',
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
  },
  { fetchListOnSupplier: fetchList, getByIdOnSupplier: getObj },
)
