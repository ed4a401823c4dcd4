/*
 * Defines the bill that plans technical schemes for a project: the head holds the date and the
 * explanation, and each detail line joins the shared scheme fields with a person and a planned end
 * date.
 */
import { defineBill } from '@/bill/define'
import { date, lines, long, project } from '@/bill/kinds'
import { byProject } from '@/bill/rules'
import { majorType, scheme } from '../scheme'

export default defineBill({
  api: '/pmtechnology/TechnologyProgramePlan',
  objOpt: {
    projectName: project('项目名称'),
    billDate: date('上报日期'),
    planExplain: long('计划编制说明'),
    details: lines('方案明细', {
      ...scheme,
      majorType,
      responsibleUser: '责任人',
      endDate: date('计划完成时间'),
      remarks: long('备注'),
    }),
  },
  list: byProject,
  form: {
    datedLate: true,
    required: ['billDate', 'projectName', 'planExplain', 'details'],
    lines: { details: { add: true } },
  },
})
