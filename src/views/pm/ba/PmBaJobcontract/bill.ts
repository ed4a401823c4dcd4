import { defineBill } from '@/bill/define'
import { hidden } from '@/bill/kinds'
import { withoutApproval } from '@/bill/rules'
import { filtersOf, prepare, required, rules, sections, terms } from '../ownerContract/terms'

const objOpt = { ...terms, valuationTypeId: hidden }

export default defineBill({
  api: '/pmba/PmBaJobcontract',
  objOpt,
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'owner', 'money'],
    filterTypes: filtersOf(objOpt),
    card: ['projectName', ['owner', 'money']],
    tags: ['contractTypeId', 'jobTypeId'],
  },
  form: {
    returned: true,
    sections,
    required,
    rules,
    prepare,
    project: { projectId: 'sealed' },
    dated: withoutApproval,
  },
})
