import { portalClient } from '@/api/supplier/client'
import firm from '@/views/pm/ba/pmbaprequalification/bill'
import { lookUp, viewing } from '../portal'

const { supplier: _, ...review } = firm.objOpt

export default lookUp(
  {
    api: firm.api,
    processDefKey: firm.processDefKey,
    objOpt: { ownerName: '业主单位', ...review },
    list: {
      pageSize: 20,
      smartNames: ['ownerName', 'totalScore', 'reviewResults', 'createUser'],
      filterTypes: firm.list?.filterTypes,
      card: ['ownerName', ['supplierCategory', 'createUser']],
      tags: ['totalScore', 'reviewResults'],
      zeroTags: true,
      open: viewing,
    },
  },
  portalClient('SupplierQualification'),
)
