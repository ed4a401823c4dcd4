import { defineBill } from '@/bill/define'
import { evaluatedSupplier, yearlyResult } from '../supplier/assessment'

export default defineBill({
  api: '/pmba/PmbaSupplierEvaluationDeatail',
  processDefKey: false,
  objOpt: { year: '年度', ...evaluatedSupplier, ...yearlyResult },
  list: {
    pageSize: 10,
    smartNames: ['supplier', 'creditCode'],
    filterTypes: { createTime: 20 },
    card: ['supplier', ['year', 'annualAssessmentScore']],
    tags: ['evaluationGrading'],
  },
  form: { saveOrUpdate: false, sections: { 详细信息: 'year' } },
})
