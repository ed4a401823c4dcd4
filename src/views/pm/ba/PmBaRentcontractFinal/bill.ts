import { payContract, payment } from '../payContract/family'

export default payContract('lease', 'ledger', {
  without: ['contractCode', 'itemDate'],
  coded: [
    'taxTypeId',
    'billTypeId',
    'currencyId',
    'labourCostsAdjust',
    'priceAdjust',
    ...payment,
    'depositTypeId',
    'qualificationId',
    'contractTypeId',
    'valuationTypeId',
  ],
  list: { smartNames: ['projectName', 'contractName', 'money'] },
})
