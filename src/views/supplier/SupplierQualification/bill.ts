import { portalClient } from '@/api/supplier/client'
import { lines, orStored } from '@/bill/kinds'
import firm from '@/views/pm/ba/pmbaprequalification/bill'
import { prequalificationLine } from '@/views/pm/ba/supplier/assessment'
import { lookUp, viewing } from '../portal'

const { supplier: _, ...review } = firm.objOpt
const line = prequalificationLine('1')

export default lookUp(
  {
    api: firm.api,
    processDefKey: firm.processDefKey,
    objOpt: {
      ownerName: '业主单位',
      ...review,
      details: lines('评价明细', { ...line, itemDesc: orStored(line.itemDesc) }),
    },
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
