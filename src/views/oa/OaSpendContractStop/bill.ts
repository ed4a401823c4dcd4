/*
 * Combines the shared fields, list and form for stopping a contract, labelling the other party
 * 供方单位.
 */
import { defineBill } from '@/bill/define'
import { termsOf } from '../officeContract/fields'
import { form, list, stopped, stopping } from '../officeContract/stop'

export default defineBill({
  api: '/oa/OaSpendContractStop',
  objOpt: { ...stopped('供方单位'), ...termsOf('contractTypeId'), ...stopping },
  list,
  form,
})
