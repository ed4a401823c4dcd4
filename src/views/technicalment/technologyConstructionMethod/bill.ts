/*
 * Describes a construction method for `register`, which adds the page size, the `standingBook`
 * query and the rule for the tabs.
 */
import { code, date, long, projectOnly } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { professionalType, register, research, unit } from '../register'

/**
 * Names its own approval process. `research` lays in two fields, the code and its name, and the
 * list filters by the code. `declareOgn` goes through `unit` and is only shown, unlike
 * `approvalOgn`.
 */
export default register({
  api: '/pmtechnology/TechnologyConstructionMethod',
  processDefKey: 'technologyConstructionMethod',
  objOpt: {
    billDate: date('单据日期'),
    projectName: projectOnly('项目名称'),
    methodName: '工法名称',
    ...research,
    methodLevel: code('工法级别', 'method_level'),
    professionalType,
    technicalField: code('归属技术领域', 'technical_field'),
    methodPlace: '工法属地',
    completedUser: '完成人',
    declareDate: date('申报日期'),
    declareOgn: unit('申报单位'),
    approvalOgn: '批准单位',
    methodNum: '工法编号',
    approvalDate: date('批准日期'),
    filingPlace: '原件归档地',
    remarks: long('备注'),
  },
  list: {
    smartNames: ['methodName', 'declareDate', 'projectName', 'createUser'],
    filterTypes: filteredBy('billStateId', 'researchActivity', 'methodLevel', 'professionalType', 'technicalField'),
    card: ['projectName', ['methodName', 'createUser']],
    tags: ['professionalType', 'methodLevel', 'declareDate'],
  },
})
