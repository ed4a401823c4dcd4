/*
 * Defines the bill that lifts a customer's freeze. The violation's facts pass through allFixed,
 * and required asks just for the unfreeze date and reason.
 */
import { defineBill } from '@/bill/define'
import { allFixed, date, long, shown } from '@/bill/kinds'
import { authorship, form, list, tenant, violation } from '../violation'

export default defineBill({
  api: '/customer/CustomerUnfreeze',
  objOpt: {
    ...tenant,
    ...allFixed(violation),
    unfreezeServiceAdministratorUserName: shown('服务专员用户名称'),
    unfreezeTime: date('解冻日期'),
    unfreezeReason: long('解冻原因'),
    ...authorship,
  },
  list,
  form: { ...form, required: ['unfreezeTime', 'unfreezeReason'] },
})
