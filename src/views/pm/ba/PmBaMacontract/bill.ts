import { defineBill } from '@/bill/define'
import { code, fixed, hidden, lines, long } from '@/bill/kinds'
import * as contract from '../payContract'

export default defineBill({
  api: '/pmba/PmBaMacontract',
  objOpt: {
    ...contract.parties,
    contractTypeId: fixed(code('合同类型', 'macontract_type', 'contractType')),
    substance: long('采购范围'),
    ...contract.sums,
    currencyId: code('计价币种', 'currency_type', 'currency'),
    mainMaterialAdjust: contract.adjustable.mainMaterialAdjust,
    ...contract.payment,
    ...contract.warranty('质保金'),
    ...contract.breach,
    details: lines('采购物资', contract.materialLine),
    isMpDetailed: hidden,
    isElDetailed: hidden,
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'contractName', 'money', 'createUser'],
    filterTypes: contract.filters(['mainMaterialAdjust'], ['depositTypeId', 'qualificationId', 'contractTypeId']),
    card: ['projectName', ['contractName', 'createUser']],
    tags: ['contractTypeId', 'contractNatureId', 'money'],
  },
  form: {
    ...contract.signing,
    required: [
      ...contract.required,
      'contractTypeId',
      'depositReturn',
      'depositTypeId',
      'depositRatio',
      'mainMaterialAdjust',
      'advanceChargeTypeId',
    ],
    rules: { ...contract.rules, details: contract.linesWhenPriced },
    lines: { details: { rules: contract.materialRules, limits: [contract.planned] } },
    checks: [contract.withinAllowance(contract.whenLimited)],
  },
})
