/*
 * Declares the bill on which bad behaviour of a supplier is recorded and judged. Fields, list and
 * form go to `defineBill` as one object. The grade and the conclusion appear twice, once for the
 * whole bill and once in each line of `details`, and both places share the same two definitions.
 */
import { defineBill } from '@/bill/define'
import { code, date, lines, long, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

/**
 * Shared by the bill and its lines: a new label or code list here changes both.
 */
const leavel = code('不良行为等级', 'pmba_bad_leavel')
/**
 * Of the two shared fields this one is required on the bill; `leavel` may stay empty there.
 */
const adjustment = code('供方评价结论', 'pmba_adjustment')

export default defineBill({
  api: '/pmba/pmbasupplierbottom',
  processDefKey: 'PmBaSupplierBottom',
  objOpt: {
    projectName: shown('项目名称'),
    supplier: shown('供方单位'),
    supplierManager: '供方联系人',
    supplierManagerPhone: '联系方式',
    dept: shown('考核部门'),
    evaluationDate: date('评价日期'),
    evaluationHierarchy: code('评价层级', 'org_level'),
    user: '考核人',
    badBehavior: long('不良行为投诉'),
    leavel,
    adjustment,
    timeLimit: code('不良供方投标锁定期限', 'pmba_time_limit'),
    details: lines('不良行为明细', { type: '不良行为类型', leavel, auditContent: '业务类型', adjustment }),
  },
  list: {
    pageSize: 10,
    smartNames: ['evaluationDate', 'supplier', 'createUser', 'projectName'],
    filterTypes: filteredBy('billStateId', 'evaluationHierarchy', 'leavel', 'timeLimit', 'adjustment'),
    card: ['projectName', ['supplier', 'createUser']],
    tags: ['evaluationDate', 'adjustment'],
  },
  form: {
    returned: true,
    sections: { 考核结论: 'dept' },
    required: [
      'projectName',
      'evaluationDate',
      'supplier',
      'supplierManager',
      'supplierManagerPhone',
      'evaluationHierarchy',
      'user',
      'adjustment',
      'details',
    ],
    dated: false,
  },
})
