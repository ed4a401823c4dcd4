import { PmBaOthercontractSettle } from '@/api/pmba/settlement'
import { defineBill } from '@/bill/define'
import { filteredBy } from '@/bill/rules'
import { COMPLETED } from '@/util/states'
import firm from '@/views/pm/ba/PmBaOthercontractSettle/bill'
import { filtered, required } from '@/views/pm/ba/settlement/periodic'
import { hisFacts, hisFields, hisForm, state } from '../reconciliation'

export default defineBill({
  api: firm.api,
  title: '其他结算',
  state,
  objOpt: { ...hisFacts, ...firm.objOpt, ...hisFields },
  list: {
    ...firm.list!,
    fetchList: PmBaOthercontractSettle.pageOnSupplier,
    filterTypes: filteredBy(...filtered),
    open: (row) => ({ operateType: String(row[state]) === COMPLETED ? 'view' : 'edit' }),
  },
  form: {
    ...hisForm({ tells: ['累计对账金额', '合同累计预结金额'], atFirstNode: true }),
    required: [...required, 'amountDeduct', 'rateTax'],
  },
})
