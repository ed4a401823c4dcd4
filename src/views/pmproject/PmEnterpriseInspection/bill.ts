import { defineBill } from '@/bill/define'
import { code, project } from '@/bill/kinds'
import { toast } from '@/platform/dialog'
import { everyInspectionNeeds, filterTypes, findings, itemPage, items } from '../siteRecords/inspection'

const api = '/pmproject/PmEnterpriseInspection'
const inspectionType = code('检查类型', 'pm_quarterlycheck_type')

export default defineBill({
  api,
  objOpt: {
    projectName: project('项目名称'),
    taskName: '任务名称',
    inspectionType,
    inspectBasis: code('项目检查依据', 'inspect_basis'),
    ...findings,
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'createUser', 'taskName', 'billDate'],
    filterTypes,
    card: ['projectName', ['taskName', 'createUser']],
    tags: ['billDate', 'inspectionType'],
  },
  form: {
    returned: true,
    required: ['taskName', ...everyInspectionNeeds],
    lines: { details: items },
    // Without approval the phone checks it and does not complete it
    submit: false,
    actions: {
      提交: {
        visible: (_, { editable, approval }) => editable && !approval,
        run: async (_, { valid }) => (await valid()) && toast('填写无误，但该单据不能在手机上直接完成'),
      },
    },
  },
  pages: { details: itemPage(api, inspectionType) },
})
