import { defineBill } from '@/bill/define'
import { fields, form, list } from '../bond'

export default defineBill({
  api: '/fi/PmFcBidBond',
  objOpt: fields,
  list: {
    ...list,
    filterTypes: { createTime: 20, billStateId: 30, ourPosition: 30, bondForm: 30, isDepositProof: 30, mode: 30 },
  },
  form,
})
