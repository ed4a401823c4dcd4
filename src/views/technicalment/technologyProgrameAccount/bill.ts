/*
 * Defines a read-only account of construction schemes, from plan to acceptance. Opening a record
 * also looks up whether it has an approval process, and that result decides on the extra tab.
 */
import { getIsProcessByBusinessId } from '@/api/activiti/process'
import { defineBill } from '@/bill/define'
import { code, date, files } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { majorType, scheme } from '../scheme'

export default defineBill({
  api: '/pmtechnology/TechnologyProgrameAccount',
  processDefKey: false,
  objOpt: {
    projectName: '项目名称',
    projectState: code('项目施工状态', 'pm_project_state'),
    planName: scheme.planName,
    majorType,
    planLevel: scheme.planLevel,
    programsName: scheme.programsName,
    endDate: date('计划完成时间'),
    actualDate: date('实际完成时间'),
    responsibleUser: '责任人',
    acceptanceDate: date('验收日期'),
    attachment: files('方案附件'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'programsName', 'planName', 'responsibleUser'],
    filterTypes: filteredBy('projectState', 'majorType', 'planLevel'),
    // The post's `ognId` is sent as `orgId`; a post without one adds no condition.
    query: ({ post }) => (post.ognId ? { orgId: post.ognId } : undefined),
    card: ['projectName', ['planName', 'responsibleUser']],
    tags: ['programsName', 'planLevel'],
  },
  form: {
    saveOrUpdate: false,
    bare: true,
    // A failed lookup counts as not approved, so the record still opens, just without the approval
    // tab.
    beside: async ({ id }) => ({ approved: await getIsProcessByBusinessId(id).catch(() => false) }),
    tabs: (usual, _, { page }) => (page.approved ? { ...usual, 审批记录: 'approval' } : usual),
  },
})
