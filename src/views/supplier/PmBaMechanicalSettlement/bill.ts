import { lines, relabelled } from '@/bill/kinds'
import firm, { visaLine } from '@/views/pm/ba/PmBamachinerySet/bill'
import { lookUp } from '../portal'

const { subBillCode: _code, costType: _type, visaContent, ...visa } = visaLine

export default lookUp({
  api: firm.api,
  objOpt: {
    ...relabelled(firm.objOpt, { billDate: '单据日期', settleEndDate: '结算截至日期' }),
    details: lines('机械签证', { visaContent, ...visa }),
  },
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
