import { entityClient } from '@/api/client'
import { defineBill } from '@/bill/define'
import { code, inUse, shown } from '@/bill/kinds'
import { everyInspectionNeeds, filterTypes, findings, itemPage, items } from '../siteRecords/inspection'

const api = '/pmproject/PmProjectInspection'
const inspectionType = code('检查类型', 'inspect_type')

/** Only the empty text is a missing result. A null would be taken for it, on a form where nobody can fill it in. */
async function getObj(id: string) {
  const inspection = await entityClient<{ details: ({ inspResults?: unknown } | null)[] | null }>(api).getObj(id)
  for (const item of inspection?.details ?? []) if (item?.inspResults === null) delete item.inspResults
  return inspection
}

export default defineBill({
  api,
  objOpt: {
    assessmentYear: '考核年度',
    assessmentQuarter: '考核季度',
    projectName: shown('项目名称'),
    inspectionType: inUse(inspectionType),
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
    getObj,
    editable: false,
    required: ['assessmentYear', 'assessmentQuarter', ...everyInspectionNeeds],
    rules: { inspectBasis: { message: '项目检查依据不能为空' } },
    lines: {
      details: {
        ...items,
        open: (item, record) => ({ ...items.open(item, record), type: record.inspectionType }),
        rules: { inspResults: { required: ({ inspResults }) => inspResults === '' } },
      },
    },
  },
  pages: { details: itemPage(api, inspectionType) },
})
