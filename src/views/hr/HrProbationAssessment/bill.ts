import { defineBill } from '@/bill/define'
import { date, long } from '@/bill/kinds'
import { evaluation } from '../employment/evaluation'
import { billDate, contractCode, contractDates, contractType, person } from '../employment/fields'
import { employmentList } from '../employment/list'

const evaluated = evaluation('/hr/hrdictprobationapprove', 'workPerformance')

export default defineBill({
  api: '/hr/HrProbationAssessment',
  objOpt: {
    billDate,
    person,
    posFullName: '现任岗位',
    contractCode,
    contractType,
    ...contractDates,
    trialStarteDate: date('试用生效日期'),
    trialEndDate: date('试用到期日期'),
    trialOrgName: '试用单位',
    regularOpinion: long('转正意见'),
    remark: long('备注'),
    hrProbationAssessmentEvaluateList: evaluated.field,
  },
  list: employmentList({ card: ['person', 'posFullName'], smartNames: ['person', 'posFullName'] }),
  form: {
    editable: false,
    sections: { 合同信息: 'contractCode', 试用信息: 'trialStarteDate' },
    required: ['person', 'regularOpinion'],
    beside: (record, at) => evaluated.load(record.hrProbationAssessmentEvaluateList, at),
    waits: true,
    lines: { hrProbationAssessmentEvaluateList: evaluated.settings },
  },
})
