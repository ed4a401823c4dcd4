import { defineBill } from '@/bill/define'
import { code, date, fixed, long } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { projectFacts } from '../siteRecords/projectFacts'

export default defineBill({
  api: '/pmproject/PmReturnReport',
  objOpt: {
    ...projectFacts,
    stopResaonId: fixed(code('停工原因', 'pm_stop_reason', 'stopReason')),
    stopDate: fixed(date('停工日期')),
    billDate: date('上报日期'),
    returnDate: date('复工日期'),
    situationReturn: long('复工说明'),
    returnRange: long('复工范围'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'returnDate', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'stopReasonId'),
    card: ['projectName', ['createUser', 'createTime']],
    tags: ['returnDate'],
  },
  form: {
    returned: true,
    sections: { 复工信息: 'billDate' },
    required: ['billDate', 'projectName', 'returnDate'],
  },
})
