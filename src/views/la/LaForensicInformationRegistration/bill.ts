import { defineBill } from '@/bill/define'
import { date, files, long, nameWithId, pmcommon } from '@/bill/kinds'
import { caseNames, claimed, concerned, ofCase, recordList } from '../lawsuit/caseRecord'
import { legal } from '../lawsuit/case'

export default defineBill({
  ...legal('LaForensicInformationRegistration'),
  objOpt: {
    ...ofCase,
    caseAgainst: pmcommon(ofCase.caseAgainst),
    ...claimed,
    identificationpeoplename: nameWithId('鉴定申请人', 'identificationpeople'),
    date: date('申请日期'),
    issuedate: date('鉴定报告出具日期'),
    identificationorg: '鉴定单位',
    conclusion: long('鉴定结论'),
    remark: long('备注'),
    attachment: files('鉴定报告'),
    attachment1: files('其他附件'),
  },
  list: {
    ...recordList,
    smartNames: [...caseNames, ...concerned, 'identificationorg', 'createUser', 'createTime'],
    card: [['caseNo', 'billDate'], 'caseName', 'identificationorg'],
  },
  form: {
    returned: true,
    dated: false,
    sections: { 诉讼请求: 'amount', 鉴定信息: 'identificationpeoplename' },
    required: [
      'caseName',
      'identificationpeoplename',
      'date',
      'identificationorg',
      'issuedate',
      'conclusion',
      'attachment',
    ],
    rules: { attachment: { message: '至少需要一条鉴定报告附件信息' } },
  },
})
