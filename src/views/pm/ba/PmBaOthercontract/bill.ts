import { adjustable, payContract, payment, pricing } from '../payContract/family'

export default payContract('other', 'signing', {
  without: ['contractCode'],
  required: ['amountTax', 'agreed'],
  coded: [...pricing, ...adjustable, ...payment, 'depositTypeId', 'contractTypeId', 'qualificationId'],
  list: { smartNames: ['projectName', 'contractName', 'money'], tags: ['contractNatureId', 'money'] },
})
