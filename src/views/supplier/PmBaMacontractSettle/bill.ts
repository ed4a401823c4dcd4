import { PmBaMacontractSettle } from '@/api/pmba/settlement'
import { defineBill } from '@/bill/define'
import { hidden } from '@/bill/kinds'
import { filteredBy, withoutRecords } from '@/bill/rules'
import firm from '@/views/pm/ba/PmBaMacontractSettle/bill'
import { required } from '@/views/pm/ba/settlement/periodic'
import { sum } from '@/views/pm/ba/settlement/underContract'
import { hisFields, hisForm, state } from '../reconciliation'

export default defineBill({
  api: firm.api,
  state,
  objOpt: { ...firm.objOpt, ...hisFields, amountPrevAdjust: sum('累计材料调差'), itemDate: hidden },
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
    ...hisForm({ tells: ['累计对账金额', '合同累计预结金额'], atFirstNode: true }),
    required: [...required, 'amountDeduct'],
    tabs: withoutRecords,
    dated: false,
  },
})
