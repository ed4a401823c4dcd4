import { relabelled } from '@/bill/kinds'
import firm from '@/views/pm/ba/PmBamachinerySet/bill'
import { lookUp } from '../portal'

export default lookUp({
  api: firm.api,
  objOpt: relabelled(firm.objOpt, { billDate: '单据日期', settleEndDate: '结算截至日期' }),
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'billCode', 'money', 'remark'],
    card: [
      ['projectName', 'billDate'],
      ['supplier', 'createUser'],
    ],
    tags: ['settleStartDate', 'settleEndDate'],
  },
})
