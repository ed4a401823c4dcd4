import { adjustable, payContract, payment, pricing } from '../payContract/family'

export default payContract('subcontract', 'signing', {
  without: ['currencyId'],
  required: ['contractTypeId', 'agreed'],
  coded: [...pricing, ...adjustable, ...payment, 'depositTypeId', 'contractTypeId', 'qualificationId'],
  list: { smartNames: ['projectName', 'money', 'createUser'] },
})
