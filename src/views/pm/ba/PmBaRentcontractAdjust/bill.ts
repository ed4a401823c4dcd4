import { payContract, payment } from '../payContract/family'

export default payContract('lease', 'change', {
  without: ['currencyId', 'itemDate'],
  required: ['discount', 'signTypeId', 'paymentTypeId', 'agreed'],
  coded: [
    'valuationTypeId',
    'billTypeId',
    'currencyId',
    'priceAdjust',
    ...payment,
    'contractTypeId',
    'qualificationId',
  ],
  list: { smartNames: ['projectName', 'contractName', 'money'] },
})
