import { adjustable, payContract, payment, pricing } from '../payContract/family'
import { inDays, withUnits } from '../payContract/terms'

export default payContract('other', 'ledger', {
  labels: { ...withUnits, ...inDays },
  coded: [...pricing, ...adjustable, ...payment, 'depositTypeId', 'qualificationId'],
  list: { smartNames: ['projectName', 'contractName', 'money'], tags: ['contractNatureId'] },
})
