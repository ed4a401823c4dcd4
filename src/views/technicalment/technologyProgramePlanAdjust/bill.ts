/*
 * Defines the bill that moves planned scheme dates: the head gives the project and the reason, and
 * each detail line sets the date before the adjustment (endDate) beside the one after it
 * (adjustEndDate).
 */
import { defineBill } from '@/bill/define'
import { date, lines, long, project, shown } from '@/bill/kinds'
import { byProject } from '@/bill/rules'
import { anyMajorType, scheme } from '../scheme'

export default defineBill({
  api: '/pmtechnology/TechnologyProgramePlanAdjust',
  objOpt: {
    projectName: project('项目名称'),
    billDate: date('上报日期'),
    adjustReason: long('调整原因'),
    details: lines('调整明细', {
      ...scheme,
      majorType: anyMajorType,
      responsibleUser: '责任人',
      endDate: date('调整前时间'),
      adjustEndDate: date('调整后时间'),
      examinedState: shown('完成状态'),
      remarks: long('备注'),
    }),
  },
  list: byProject,
  form: { required: ['billDate', 'projectName', 'adjustReason', 'details'], lines: { details: { add: true } } },
})
