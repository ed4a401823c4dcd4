import { defineBill } from '@/bill/define'
import { code, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { fields, form, list } from '../bond'

export default defineBill({
  api: '/fi/PmFcPerformanceBond',
  objOpt: { billCode: shown('保证金编号'), type: code('履约保证金类别', 'pm_fc_margin_type'), ...fields },
  list: {
    ...list,
    filterTypes: filteredBy('ourPosition', 'bondForm', 'isDepositProof', 'mode', 'depositState', 'billStateId', 'type'),
  },
  form: { ...form, required: ['type', ...form.required] },
})
