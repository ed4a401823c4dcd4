import { payContract, payment, pricing } from '../payContract/family'

export default payContract('lease', 'signing', {
  without: ['currencyId'],
  required: ['contractTypeId', 'agreed'],
  coded: [...pricing, 'priceAdjust', ...payment, 'contractTypeId', 'qualificationId'],
  list: { smartNames: ['projectName', 'contractName', 'money'] },
})
