import { relabelled } from '@/bill/kinds'
import firm from '@/views/pmproject/PmSubVisa/bill'
import { lookUp, ourSide } from '../portal'

export default lookUp({
  api: firm.api,
  objOpt: relabelled(firm.objOpt, { supplierManager: ourSide.supplierManager, settleEndDate: '结算截止日期' }),
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'billCode', 'supplierManager', 'money', 'createUser', 'createTime', 'remark'],
    card: ['projectName', ['money', 'supplierManager']],
    tags: ['settleStartDate', 'settleEndDate'],
  },
})
