import { leaseReport } from '../leaseReport'

export default leaseReport({
  entity: 'PmMiLmReturnRent',
  dated: '退租日期',
  quantity: 'returnNumber',
  verb: '退租',
  tooMuch: '请注意存在物资本次退租数量大于可退库数量,请修改',
})
