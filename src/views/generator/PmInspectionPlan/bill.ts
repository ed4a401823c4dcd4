/*
 * Defines the inspection plan, with one table of lines for the projects to be inspected and
 * another for the people who inspect them. Both tables are required along with the year, month,
 * type and task name, so a plan needs its lines as well as its head. The explanation and the
 * remark may stay empty.
 */
import { defineBill } from '@/bill/define'
import { code, lines, long, year } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmproject/PmInspectionPlan',
  objOpt: {
    inspectionYear: year('检查年度'),
    inspectionMonth: code('检查月份', 'month_type'),
    inspectionType: code('检查类型', 'pm_quarterlycheck_type'),
    taskName: '任务名称',
    inspectionExplain: long('检查说明'),
    remark: long('备注'),
    prodetails: lines('受检项目', { projectName: '项目名称', projectCode: '项目编号' }),
    userdetails: lines('检查人员', { businessName: '姓名', businessType: code('类型', 'oa_business_type') }),
  },
  list: {
    pageSize: 20,
    smartNames: ['inspectionYear', 'inspectionMonth', 'taskName', 'createUser'],
    filterTypes: filteredBy('inspectionType', 'billStateId'),
    card: ['taskName', ['inspectionType', 'createUser']],
    tags: ['inspectionYear', 'inspectionMonth'],
  },
  form: {
    returned: true,
    required: ['inspectionYear', 'inspectionMonth', 'inspectionType', 'taskName', 'prodetails', 'userdetails'],
  },
})
