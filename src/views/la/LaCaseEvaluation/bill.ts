import { defineBill } from '@/bill/define'
import { date, fixed, hidden, lines, long, shown } from '@/bill/kinds'
import { evaluationItem } from '../lawsuit/evaluationItem'
import { legal } from '../lawsuit/case'

export default defineBill({
  ...legal('LaCaseEvaluation'),
  objOpt: {
    billCode: shown('单据编号'),
    billDate: date('单据日期'),
    lawcaseName: shown('案件名称'),
    lawcaseCode: shown('案件编号'),
    caseNo: shown('案件号'),
    crimeDate: fixed(date('立案/收到日期')),
    caseTierLabel: shown('案件层级'),
    ifDutyMain: shown('诉讼主体'),
    dutyMainName: shown('承办主体'),
    projectName: shown('涉诉项目'),
    caseOfficerName: shown('案件承办人'),
    remarks: long('案件总结'),
    details: lines('评价明细', evaluationItem),
    ourPositionLabel: hidden,
    caseAgainstLabel: hidden,
    crimeTypeLabel: hidden,
  },
  list: {
    pageSize: 10,
    smartNames: [
      'lawcaseName',
      'lawcaseCode',
      'crimeDate',
      'ifDutyMain',
      'dutyMainName',
      'projectName',
      'caseOfficerName',
      'createUser',
      'createTime',
    ],
    card: [
      ['lawcaseName', 'billDate'],
      ['lawcaseCode', 'createUser'],
    ],
    tags: ['ourPositionLabel', 'caseAgainstLabel', 'crimeTypeLabel'],
  },
  form: {
    returned: true,
    dated: false,
    required: ['lawcaseName', 'remarks'],
    lines: { details: { required: ['evaluationId'] } },
  },
})
