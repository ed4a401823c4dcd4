import { portalClient } from '@/api/supplier/client'
import { relabelled } from '@/bill/kinds'
import firm from '@/views/pm/ba/pmbasupplierbottom/bill'
import { lookUp, viewing } from '../portal'

const { projectName, supplier: _, ...record } = relabelled(firm.objOpt, { adjustment: '降级、黑名单' })

export default lookUp(
  {
    api: firm.api,
    processDefKey: firm.processDefKey,
    objOpt: { projectName, ownerName: '业主单位', ...record },
    list: {
      pageSize: 10,
      smartNames: ['evaluationDate', 'ownerName', 'createUser', 'projectName'],
      filterTypes: firm.list?.filterTypes,
      card: ['projectName', ['ownerName', 'createUser']],
      tags: ['evaluationDate', 'adjustment'],
      open: viewing,
    },
    form: { sections: { 考核结论: 'dept' } },
  },
  portalClient('SupplierBottomLine'),
)
