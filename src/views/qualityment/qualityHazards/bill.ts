import { defineBill } from '@/bill/define'
import { code, hidden } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { brief, identification } from '@/views/safetyment/hazards'

export default defineBill({
  api: '/pmsafe/SeHazardIdentification',
  objOpt: { ...identification(code('工程类型', 'programme_type')), riskType: hidden },
  list: {
    pageSize: 10,
    query: { riskType: 0 },
    smartNames: ['projectName', 'billCode', 'riskOverview', 'createUser'],
    filterTypes: filteredBy('billStateId', 'projectTypeId'),
    card: ['projectName', ['createTime', 'createUser']],
    tags: ['projectTypeId'],
  },
  form: {
    start: (record) => {
      record.riskType = '0'
    },
    required: ['projectName', 'details'],
    lines: { details: { add: true, brief } },
  },
})
