/*
 * Declares the bill on which a supplier is assessed, as one object handed to `defineBill`: its
 * fields, how records are listed and filtered, and what the form demands. The total score and the
 * review result are `fixed`, while date, category and notes are plain fields. The form's `start`
 * hook gives a record its first values.
 */
import { defineBill } from '@/bill/define'
import { code, date, fixed, lines, long, number, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { today } from '@/util/date'
import { prequalificationLine } from '../supplier/assessment'

export default defineBill({
  api: '/pmba/pmbaprequalification',
  processDefKey: 'PmBaPrequalification',
  objOpt: {
    supplier: shown('供方单位'),
    totalScore: fixed(number('评估总分')),
    reviewResults: fixed(code('供方资审结果', 'qualified_type')),
    reviewDate: date('评审日期'),
    supplierCategory: code('供方类别', 'pm_ba_supplier'),
    scope: long('主营范围'),
    evaluationNotes: long('评价说明'),
    details: lines('评价明细', prequalificationLine('1')),
  },
  list: {
    pageSize: 20,
    smartNames: ['supplier', 'totalScore', 'reviewResults', 'createUser'],
    filterTypes: filteredBy('billStateId', 'supplierCategory', 'reviewResults'),
    card: ['supplier', ['supplierCategory', 'createUser']],
    tags: ['totalScore', 'reviewResults'],
  },
  form: {
    returned: true,
    // Both values are set without looking at what the record held, so a date or score already in
    // it is replaced.
    start(record) {
      record.reviewDate = today()
      record.totalScore = 0
    },
    required: ['reviewDate', 'supplierCategory', 'supplier', 'reviewResults', 'details'],
    lines: { details: { required: ['itemDesc'] } },
    dated: false,
  },
})
