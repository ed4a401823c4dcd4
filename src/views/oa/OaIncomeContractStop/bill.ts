/*
 * Describes the stopping of an income contract; `form.required` is spread again because the new
 * list would otherwise replace it.
 */
import { defineBill } from '@/bill/define'
import { shown } from '@/bill/kinds'
import { form, list, stopped, stopping } from '../officeContract/stop'

export default defineBill({
  api: '/oa/OaIncomeContractStop',
  objOpt: { ...stopped('对方单位'), contractType: shown('合同类型'), ...stopping },
  list,
  form: { ...form, required: [...form.required, 'contractCode', 'facilitator', 'billTypeId', 'rateTax'] },
})
