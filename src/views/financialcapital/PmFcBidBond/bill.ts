import { defineBill } from '@/bill/define'
import { filteredBy } from '@/bill/rules'
import { fields, form, list } from '../bond'

export default defineBill({
  api: '/fi/PmFcBidBond',
  objOpt: fields,
  list: {
    ...list,
    filterTypes: filteredBy('billStateId', 'ourPosition', 'bondForm', 'isDepositProof', 'mode'),
  },
  form,
})
