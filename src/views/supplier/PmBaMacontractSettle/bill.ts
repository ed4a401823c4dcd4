import { PmBaMacontractSettle } from '@/api/pmba/settlement'
import { defineBill } from '@/bill/define'
import { hidden, shown } from '@/bill/kinds'
import { filteredBy, withoutRecords } from '@/bill/rules'
import firm from '@/views/pm/ba/PmBaMacontractSettle/bill'
import { required } from '@/views/pm/ba/settlement/periodic'
import { sum } from '@/views/pm/ba/settlement/underContract'
import { hisFacts, hisFields, hisForm, state } from '../reconciliation'

const form = hisForm({ tells: ['累计对账金额', '合同累计预结金额'], atFirstNode: true })

export default defineBill({
  api: firm.api,
  title: '材料结算',
  state,
  objOpt: {
    ...hisFacts,
    ...firm.objOpt,
    ...hisFields,
    amountPrevAdjust: sum('累计材料调差'),
    yearMonth: hidden,
    year: shown('对账年度'),
  },
  list: {
    fetchList: PmBaMacontractSettle.pageOnSupplier,
    pageSize: 20,
    smartNames: [
      'billStateId',
      'billCode',
      'billDate',
      'projectName',
      'itemDate',
      'signCompany',
      'supplier',
      'supplierManager',
      'supplierManagerPhone',
      'contractCode',
      'contractName',
      'rateTax',
      'year',
      'month',
      'settleDate',
      'amount',
      'amountContract',
      'amountTax',
      'amountAdjust',
      'amountDeduct',
      'amountClaim',
      'amountPrev',
      'amountPrevTax',
      'amountPrevAdjust',
      'amountPrevDeduct',
      'amountPrevClaim',
      'amountPrevContract',
      'createUser',
      'createTime',
    ],
    filterTypes: filteredBy('billStateId', 'contractTypeId', 'valuationTypeId', 'billTypeId'),
    card: ['projectName', ['contractName', 'supplierManager']],
    tags: ['accountingPeriod', 'amount'],
    zeroTags: true,
  },
  form: {
    ...form,
    rules: { ...form.rules, month: {} },
    required: [...required, 'amountDeduct'],
    tabs: withoutRecords,
    dated: false,
    // Each save is a confirmation of his
    resends: true,
  },
})
