import { defineBill } from '@/bill/define'
import { date, files, long } from '@/bill/kinds'
import { caseNames, concerned, ofCase, recordList } from '../lawsuit/caseRecord'
import { legal } from '../lawsuit/case'

export default defineBill({
  ...legal('LaCaseTrialMinutes'),
  objOpt: {
    ...ofCase,
    date: date('日期'),
    address: '地点',
    ourpeople: '我方参与人员',
    otherpeople: '对方参与人员',
    tripartitepeople: '第三方人员',
    processdescription: long('过程说明'),
    attachment: files('附件'),
    attachment1: files('其他附件'),
  },
  list: {
    ...recordList,
    smartNames: [...caseNames, ...concerned, 'createUser', 'createTime'],
    card: [['caseNo', 'billDate'], 'caseName', 'address'],
  },
  form: {
    returned: true,
    dated: false,
    sections: { 纪要信息: 'date' },
    required: ['caseName', 'date', 'address', 'ourpeople', 'processdescription'],
  },
})
