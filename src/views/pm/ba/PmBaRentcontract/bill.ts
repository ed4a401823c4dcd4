import { defineBill } from '@/bill/define'
import { code, fixed, hidden, lines, long, yesNo } from '@/bill/kinds'
import * as contract from '../payContract'

const lease = {
  priceAdjust: yesNo('租赁单价是否可调'),
  priceForm: '价格组成',
  limitRent: '租赁期限',
  limitStart: '起租期限',
  limitFree: '免租期',
  valuationCompleted: '结算计价方式',
  turnType: '租赁物交付方式',
  returnType: '租赁物退还方式',
  freightType: '运费计算方式',
}

export default defineBill({
  api: '/pmba/PmBaRentcontract',
  objOpt: {
    ...contract.parties,
    contractCode: '合同编号',
    contractTypeId: fixed(code('合同类型', 'rentcontract_type', 'contractType')),
    substance: long('租赁范围'),
    ...contract.sums,
    ...lease,
    ...contract.payment,
    ...contract.breach,
    details: lines('租赁物资', contract.leaseLine),
    isElcDetailed: hidden,
    isMpcDetailed: hidden,
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'contractName', 'money'],
    filterTypes: contract.filters(['priceAdjust'], ['contractTypeId', 'qualificationId']),
    card: ['projectName', ['contractName', 'createUser']],
    tags: ['contractTypeId', 'contractNatureId', 'money'],
  },
  form: {
    ...contract.signing,
    required: [
      ...contract.required,
      'contractTypeId',
      'priceAdjust',
      'priceForm',
      'limitRent',
      'limitStart',
      'limitFree',
      'valuationCompleted',
      'turnType',
      'returnType',
      'freightType',
    ],
    sections: { ...contract.sections, 租赁条件: 'priceAdjust' },
    rules: { ...contract.rules, details: contract.linesWhenPriced },
    lines: { details: { rules: contract.leaseRules } },
    checks: [contract.withinAllowance(contract.never)],
  },
})
