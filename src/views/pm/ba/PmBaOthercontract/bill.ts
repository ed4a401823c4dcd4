import { defineBill } from '@/bill/define'
import { code, fixed, long } from '@/bill/kinds'
import * as contract from '../payContract'

export default defineBill({
  api: '/pmba/PmBaOthercontract',
  objOpt: {
    ...contract.parties,
    contractTypeId: fixed(code('合同类型', 'othercontract_type', 'contractType')),
    substance: long('合同范围'),
    ...contract.period,
    ...contract.sums,
    currencyId: code('计价币种', 'currency_type', 'currency'),
    ...contract.adjustable,
    ...contract.payment,
    ...contract.warranty('保修金'),
    ...contract.breach,
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'contractName', 'money'],
    filterTypes: contract.filters(
      ['labourCostsAdjust', 'mainMaterialAdjust'],
      ['depositTypeId', 'contractTypeId', 'qualificationId'],
    ),
    card: ['projectName', ['contractName', 'createUser']],
    tags: ['contractNatureId', 'money'],
  },
  form: {
    ...contract.signing,
    required: [
      ...contract.required,
      'depositReturn',
      'amountTax',
      'startDate',
      'endDate',
      'depositTypeId',
      'depositRatio',
      'labourCostsAdjust',
      'mainMaterialAdjust',
    ],
  },
})
