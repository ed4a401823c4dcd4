import { defineBill } from '@/bill/define'
import { code } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { brief, identification } from '../hazards'
import { lineOnPage } from '../lineOnPage'

export default defineBill({
  api: '/pmsafe/SeHazardIdentification',
  processDefKey: 'SeHazardIdentificationSafe',
  objOpt: identification(code('工程类别', 'programme_type')),
  list: {
    pageSize: 20,
    query: { riskType: '1' },
    smartNames: ['projectName', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'projectTypeId'),
    card: ['projectName', ['createTime', 'createUser']],
    tags: ['projectTypeId'],
  },
  form: {
    datedLate: true,
    editable: false,
    required: ['projectName', 'details'],
    rules: { attachment: { visible: (_, { approval }) => !approval } },
    lines: { details: { brief, ...lineOnPage } },
  },
  pages: { details: { line: 'details' } },
})
