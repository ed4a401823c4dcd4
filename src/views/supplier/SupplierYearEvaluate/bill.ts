import { yearlyResult } from '@/views/pm/ba/supplier/assessment'
import { lookUp } from '../portal'

export default lookUp({
  api: '/supplier/SupplierYearEvaluate',
  objOpt: { ownerName: '业主单位', year: '评价年度', ...yearlyResult },
  list: {
    pageSize: 10,
    smartNames: [
      'ownerName',
      'signedContractsNum',
      'performedContractsNum',
      'annualOutputValue',
      'annualAssessmentScore',
      'evaluationGrading',
    ],
    filterTypes: { createTime: 20 },
    card: [
      ['ownerName', ({ year }) => year && `${year} 年度`],
      [(_, show) => show('signedContractsNum') && `签约 ${show('signedContractsNum')} 份`, 'annualOutputValue'],
    ],
    tags: ['billDate'],
    open: false,
  },
})
