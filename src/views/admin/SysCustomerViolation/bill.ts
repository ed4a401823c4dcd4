/*
 * Defines the violation bill from the shared field groups, requiring the time and the violations.
 */
import { defineBill } from '@/bill/define'
import { authorship, form, list, tenant, violation } from '../violation'

export default defineBill({
  api: '/customer/CustomerViolation',
  objOpt: { ...tenant, ...violation, ...authorship },
  list,
  form: { ...form, required: ['violationTime', 'violations'] },
})
