import { PmBaRencontractSettle } from '@/api/pmba/settlement'
import { defineBill } from '@/bill/define'
import firm from '@/views/pm/ba/PmBaRentcontractSettle/bill'
import { leaseLines } from '@/views/pm/ba/settlement/lines'
import { required } from '@/views/pm/ba/settlement/periodic'
import { hisFacts, hisFields, hisForm, state } from '../reconciliation'

export default defineBill({
  api: firm.api,
  title: '租赁结算',
  state,
  objOpt: { ...hisFacts, ...firm.objOpt, ...hisFields, details: leaseLines() },
  list: { ...firm.list!, fetchList: PmBaRencontractSettle.pageOnSupplier },
  form: { ...hisForm({ tells: ['结算金额', '合同累计预结金额'] }), required: [...required, 'rateTax'] },
})
