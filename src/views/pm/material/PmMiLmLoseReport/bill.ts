import { leaseReport } from '../leaseReport'

export default leaseReport({
  entity: 'PmMiLmLoseReport',
  dated: '报失日期',
  quantity: 'loseNumber',
  verb: '挂失',
  tooMuch: '请注意存在物资本次挂失数量大于可挂失数量,请修改',
})
