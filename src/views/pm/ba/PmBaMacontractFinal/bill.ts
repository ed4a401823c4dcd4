import { payContract, payment } from '../payContract/family'
import { withUnits } from '../payContract/terms'

export default payContract('purchase', 'ledger', {
  without: ['qualificationId', 'valuationTypeId'],
  labels: { ...withUnits, depositTypeId: '保修金预留方式', depositRatio: '保修金预留比例' },
  coded: ['taxTypeId', 'billTypeId', 'currencyId', 'mainMaterialAdjust', ...payment, 'depositTypeId', 'contractTypeId'],
  list: { smartNames: ['projectName', 'contractName', 'money'] },
})
