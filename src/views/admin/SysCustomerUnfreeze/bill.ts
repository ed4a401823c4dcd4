import { date, long } from '@/bill/kinds'
import { aboutViolation } from '../violation'

export default aboutViolation('/customer/CustomerUnfreeze', {
  unfreezeServiceAdministratorUserName: '服务专员用户名称',
  unfreezeTime: date('解冻日期'),
  unfreezeReason: long('解冻原因'),
})
