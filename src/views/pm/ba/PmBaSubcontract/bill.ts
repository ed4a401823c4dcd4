import { defineBill } from '@/bill/define'
import { code, fixed, hidden, lines, long } from '@/bill/kinds'
import * as contract from '../payContract'

export default defineBill({
  api: '/pmba/PmBaSubcontract',
  objOpt: {
    ...contract.parties,
    supplierManagerPhone: '供方项目负责人电话',
    contractCode: '合同编号',
    contractTypeId: fixed(code('合同类型', 'subcontract_type', 'contractType')),
    substance: long('分包范围'),
    ...contract.period,
    ...contract.sums,
    ...contract.adjustable,
    ...contract.payment,
    ...contract.warranty('保修金'),
    ...contract.breach,
    details: lines('施工作业', contract.workLine),
    isMaDetailed: hidden,
    isLsDetailed: hidden,
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'money', 'createUser'],
    filterTypes: contract.filters(
      ['labourCostsAdjust', 'mainMaterialAdjust'],
      ['depositTypeId', 'contractTypeId', 'qualificationId'],
    ),
    card: ['projectName', ['contractName', 'createUser']],
    tags: ['contractTypeId', 'contractNatureId', 'money'],
  },
  form: {
    ...contract.signing,
    required: [
      ...contract.required,
      'contractTypeId',
      'depositReturn',
      'startDate',
      'endDate',
      'depositTypeId',
      'depositRatio',
      'labourCostsAdjust',
      'mainMaterialAdjust',
    ],
    rules: { ...contract.rules, details: contract.linesWhenPriced },
    lines: { details: { rules: contract.workRules } },
    project: { projectId: { is: 'locked', says: '当前项目已封账，请重新选择!' } },
  },
})
