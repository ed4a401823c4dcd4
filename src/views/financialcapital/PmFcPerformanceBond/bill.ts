import { defineBill } from '@/bill/define'
import { code, shown } from '@/bill/kinds'
import { fields, form, list } from '../bond'

export default defineBill({
  api: '/fi/PmFcPerformanceBond',
  objOpt: { billCode: shown('保证金编号'), type: code('履约保证金类别', 'pm_fc_margin_type'), ...fields },
  list: {
    ...list,
    filterTypes: {
      createTime: 20,
      ourPosition: 30,
      bondForm: 30,
      isDepositProof: 30,
      mode: 30,
      depositState: 30,
      billStateId: 30,
      type: 30,
    },
  },
  form: { ...form, required: ['type', ...form.required] },
})
