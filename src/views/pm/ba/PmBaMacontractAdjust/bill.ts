import { payContract, payment } from '../payContract/family'

export default payContract('purchase', 'change', {
  without: ['contractCode', 'currencyId', 'itemDate'],
  labels: { money: '合同金额' },
  coded: [
    'taxTypeId',
    'valuationTypeId',
    'billTypeId',
    'mainMaterialAdjust',
    ...payment,
    'depositTypeId',
    'qualificationId',
    'contractTypeId',
  ],
  list: { smartNames: ['projectName', 'contractName', 'money', 'createUser'] },
})
