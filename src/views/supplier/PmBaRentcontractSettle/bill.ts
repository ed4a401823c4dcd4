import { PmBaRencontractSettle } from '@/api/pmba/settlement'
import { defineBill } from '@/bill/define'
import firm from '@/views/pm/ba/PmBaRentcontractSettle/bill'
import { required } from '@/views/pm/ba/settlement/periodic'
import { hisFields, hisForm, state } from '../reconciliation'

export default defineBill({
  api: firm.api,
  state,
  objOpt: { ...firm.objOpt, ...hisFields },
  list: { ...firm.list!, fetchList: PmBaRencontractSettle.pageOnSupplier },
  form: { ...hisForm({ tells: ['结算金额', '合同累计预结金额'] }), required: [...required, 'rateTax'] },
})
