import { date } from '@/bill/kinds'
import { leaseReport } from '../leaseReport'

export default leaseReport({
  entity: 'PmMiLmStopReport',
  dated: '单据日期',
  period: { startDate: date('报停开始日期(含)'), endDate: date('报停结束日期(含)') },
  quantity: 'stopNumber',
  verb: '报停',
  tooMuch: '请注意存在物资本次报停数量已超过可报停数量,请修改',
})
