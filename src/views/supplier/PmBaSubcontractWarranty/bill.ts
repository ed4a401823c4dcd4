import { PmBaSubcontractWarranty } from '@/api/supplier/records'
import { relabelled } from '@/bill/kinds'
import { withoutRecords } from '@/bill/rules'
import firm from '@/views/pm/ba/PmBaSubcontractWarranty/bill'
import { contractFacts } from '@/views/pm/ba/settlement/underContract'
import { lookUp } from '../portal'

const { projectName, contractName, ...warranty } = relabelled(firm.objOpt, {
  supplier: '分包商名称',
  billDate: '单据日期',
})

export default lookUp(
  {
    api: firm.api,
    processDefKey: 'PmBaSubcontractWarranty',
    objOpt: { projectName, contractName, contractCode: contractFacts.contractCode, ...warranty },
    list: {
      pageSize: 20,
      smartNames: ['year', 'projectName'],
      filterTypes: firm.list?.filterTypes,
      card: ['projectName', ['contractName', 'amountRepair']],
      tags: [({ year, month }) => [year, month].filter(Boolean).join('-')],
    },
    form: { sections: firm.form?.sections, tabs: withoutRecords },
  },
  PmBaSubcontractWarranty,
)
