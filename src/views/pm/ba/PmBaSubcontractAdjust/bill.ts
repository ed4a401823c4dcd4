import { adjustable, payContract, payment } from '../payContract/family'
import { inDays, withUnits } from '../payContract/terms'

export default payContract('subcontract', 'change', {
  labels: {
    ...withUnits,
    ...inDays,
    money: '变更后合同总金额（元）',
    moneyBefore: '变更前合同总金额（元）',
    moneyAdjust: '本次变更总金额（元）',
  },
  required: ['discount', 'paymentTypeId', 'agreed'],
  coded: [
    'billTypeId',
    'currencyId',
    ...adjustable,
    ...payment,
    'depositTypeId',
    'qualificationId',
    'taxTypeId',
    'changeTypeId',
    'valuationTypeId',
    'contractTypeId',
  ],
  list: { smartNames: ['projectName', 'createUser', 'money'] },
})
