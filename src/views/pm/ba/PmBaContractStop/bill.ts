import { defineBill } from '@/bill/define'
import { date, long, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { byContract, contractFacts, parties, subject, unlessSealed } from '../settlement/underContract'

const { contractTypeId, billTypeId, rateTax } = contractFacts

export default defineBill({
  api: '/pmba/PmBaContractStop',
  objOpt: {
    ...subject,
    billDate: date('单据日期'),
    stopDate: date('终止日期'),
    stopReason: long('终止原因'),
    supplier: parties.supplier,
    contractCode: shown('合同编码'),
    contractTypeId,
    billTypeId,
    rateTax,
  },
  list: {
    ...byContract,
    smartNames: ['projectName', 'contractName', 'stopDate', 'createUser'],
    filterTypes: filteredBy('billStateId', 'contractTypeId', 'billTypeId'),
    tags: ['stopDate'],
  },
  form: {
    sections: { 合同信息: 'supplier' },
    required: ['projectName', 'contractName', 'stopDate'],
    project: unlessSealed,
  },
})
