import { payContract, payment, pricing } from '../payContract/family'

export default payContract('purchase', 'signing', {
  without: ['contractCode'],
  required: ['contractTypeId', 'agreed', 'advanceChargeTypeId'],
  coded: [...pricing, 'mainMaterialAdjust', ...payment, 'depositTypeId', 'qualificationId', 'contractTypeId'],
  list: { smartNames: ['projectName', 'contractName', 'money', 'createUser'] },
})
