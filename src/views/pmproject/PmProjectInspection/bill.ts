import { defineBill } from '@/bill/define'
import { code, reworked, shown } from '@/bill/kinds'
import { everyInspectionNeeds, filterTypes, findings, itemPage, items } from '../inspection'

const api = '/pmproject/PmProjectInspection'
const inspectionType = code('检查类型', 'inspect_type')

export default defineBill({
  api,
  objOpt: {
    assessmentYear: '考核年度',
    assessmentQuarter: '考核季度',
    projectName: shown('项目名称'),
    inspectionType: reworked(inspectionType, { query: { operateType: '1' } }),
    inspectBasis: code('检查依据', 'inspect_basis'),
    createUser: shown('检查人'),
    ...findings,
  },
  list: {
    pageSize: 20,
    smartNames: ['assessmentYear', 'assessmentQuarter', 'projectName', 'createUser'],
    filterTypes,
    fields: { inspectionType: code('检查类型', 'pm_quarterlycheck_type') },
    card: ['projectName', ['inspectionType', 'createUser']],
    tags: ['assessmentYear', 'assessmentQuarter'],
  },
  form: {
    editable: false,
    required: ['assessmentYear', 'assessmentQuarter', ...everyInspectionNeeds],
    rules: { inspectBasis: { message: '项目检查依据不能为空' } },
    lines: {
      details: {
        ...items,
        open: (item, record) => ({ ...items.open(item, record), type: record.inspectionType }),
        // An item without this key asks for no result
        rules: { inspResults: { required: ({ inspResults }) => inspResults === '' } },
      },
    },
  },
  pages: { details: itemPage(api, inspectionType) },
})
