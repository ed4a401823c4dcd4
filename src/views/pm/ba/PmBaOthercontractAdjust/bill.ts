import { adjustable, payContract, payment } from '../payContract/family'
import { inDays } from '../payContract/terms'

export default payContract('other', 'change', {
  labels: inDays,
  required: ['discount', 'paymentTypeId', 'advanceChargeTypeId', 'agreed'],
  coded: [
    'taxTypeId',
    'billTypeId',
    'currencyId',
    ...adjustable,
    ...payment,
    'depositTypeId',
    'valuationTypeId',
    'qualificationId',
    'changeTypeId',
  ],
  list: {
    smartNames: ['projectName', 'contractName', 'createUser', 'money'],
    tags: ['contractNatureId', 'money', 'changeTypeId'],
  },
})
