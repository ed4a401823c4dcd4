import { defineBill } from '@/bill/define'
import { code, date, long } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { today } from '@/util/date'
import { projectFacts } from '../siteRecords/projectFacts'

export default defineBill({
  api: '/pmproject/PmStopReport',
  objOpt: {
    ...projectFacts,
    billDate: date('上报日期'),
    stopResaonId: code('停工原因', 'pm_stop_reason', 'stopReason'),
    stopDate: date('停工日期'),
    returnDate: date('预计复工日期'),
    situationProgress: long('项目形象进度说明'),
    stopRange: long('停工范围'),
    situationStop: long('停工情况说明'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'stopDate', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'stopResaonId'),
    card: ['projectName', ['createUser', 'createTime']],
    tags: ['stopResaonId', 'stopDate'],
  },
  form: {
    returned: true,
    sections: { 停工信息: 'billDate' },
    required: ['billDate', 'projectName', 'stopResaonId', 'stopDate', 'returnDate'],
    start: (record) => {
      record.stopDate = today()
    },
  },
})
