import { defineBill } from '@/bill/define'
import { amount, anyRate, date, long } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import {
  byContract,
  contractFacts,
  currencyId,
  itemDate,
  named,
  parties,
  subject,
  sum,
  unlessSealed,
} from '../settlement/underContract'

export default defineBill({
  api: '/pmba/PmBaContractDiscount',
  objOpt: {
    ...subject,
    billDate: date('单据日期'),
    discountDate: date('让利日期'),
    discountMoney: amount('让利金额'),
    discountReason: long('让利原因'),
    remark: long('备注'),
    ...parties,
    ...contractFacts,
    rateTax: anyRate('税率'),
    contractMoney: sum('合同金额'),
    currencyId,
    itemDate,
  },
  list: {
    ...byContract,
    smartNames: ['projectName', 'contractName', 'discountDate', 'discountMoney', 'createUser'],
    filterTypes: filteredBy(
      'billStateId',
      'contractTypeId',
      'contractNatureId',
      'taxTypeId',
      'billTypeId',
      'currencyId',
    ),
    tags: ['discountDate', 'discountMoney'],
  },
  form: {
    returned: true,
    sections: { 合同信息: 'signCompany' },
    required: [...named, 'rateTax', 'discountMoney', 'discountReason', 'discountDate'],
    project: unlessSealed,
  },
})
