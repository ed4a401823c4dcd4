/*
 * Defines the bill that reviews a scheme and rates its quality. The list replaces the smartNames
 * and tags of byScheme but extends its filterTypes: the shared filters are spread in first,
 * because a bare object with evaluate alone would drop them.
 */
import { defineBill } from '@/bill/define'
import { date, long, project, shown } from '@/bill/kinds'
import { byScheme, scheme } from '../scheme'

export default defineBill({
  api: '/pmtechnology/TechnologySchemeReview',
  objOpt: {
    projectName: project('项目名称'),
    billDate: date('上报日期'),
    planExplain: long('计划编制说明'),
    ...scheme,
    endDate: date('计划完成时间'),
    producer: '编制人',
    evaluate: shown('方案质量评价'),
    programsExplain: long('方案说明'),
    remarks: long('备注'),
  },
  list: {
    ...byScheme,
    smartNames: ['projectName', 'programsName', 'planName', 'createUser'],
    filterTypes: { ...byScheme.filterTypes, evaluate: 30 },
    tags: ['programsName', 'planLevel'],
  },
  form: {
    sections: { 方案信息: 'planName' },
    required: [
      'billDate',
      'projectName',
      'programsName',
      'planLevel',
      'planName',
      'producer',
      'evaluate',
      'endDate',
      'programsExplain',
    ],
  },
})
