import { adjustable, payContract, payment } from '../payContract/family'

export default payContract('subcontract', 'ledger', {
  without: ['contractCode', 'itemDate', 'changeNumber'],
  coded: [
    'valuationTypeId',
    'taxTypeId',
    'billTypeId',
    'currencyId',
    ...adjustable,
    ...payment,
    'depositTypeId',
    'contractTypeId',
    'qualificationId',
  ],
  list: { smartNames: ['projectName', 'contractName', 'money'], open: () => ({ operateType: 'view' }) },
})
