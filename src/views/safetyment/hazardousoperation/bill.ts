/*
 * Declares the permit for dangerous operations as data: its fields, its list and its form. The
 * applicant's fields, the expected ones and the shared required names come from the permit module,
 * so a change there reaches this document as well.
 */
import { defineBill } from '@/bill/define'
import { date, long, whether } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { applicant, everyPermitNeeds, expected } from '../permit'

/**
 * Lists, sections and required fields refer to objOpt by key, some of which come in through the
 * spreads.
 */
export default defineBill({
  api: '/pmsafe/SeDangerousOperation',
  objOpt: {
    billDate: date('单据日期'),
    ...applicant,
    operationPosition: '危险作业部位',
    operationSituation: long('作业部门防护情况'),
    operationContent: long('作业内容'),
    applyDate: date('申请日期'),
    ...expected,
    teamLeader: '施工班组长',
    operatorsNum: '作业人员人数',
    education: whether('作业是否接受教育'),
    safetyMeasures: long('主要安全措施'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'applicationOgn', 'expectStartDate', 'expectEndDate', 'createUser'],
    filterTypes: filteredBy('billStateId', 'education'),
    card: ['projectName', ['applicationOgn', 'createUser']],
    tags: ['expectStartDate', 'expectEndDate'],
  },
  form: {
    datedLate: true,
    editable: false,
    sections: { 作业信息: 'operationPosition' },
    required: [...everyPermitNeeds, 'operationPosition', 'operationSituation', 'operationContent', 'education'],
  },
})
