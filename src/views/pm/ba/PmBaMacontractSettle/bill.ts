import { defineBill } from '@/bill/define'
import { filteredBy } from '@/bill/rules'
import { settlementLimit } from '../settlement/limit'
import { materialLines, settledDocuments } from '../settlement/lines'
import { cumulative, filtered, onFirmSide, period, reconciled, required, thisPeriod } from '../settlement/periodic'
import { byContract, fromSupplier, sum } from '../settlement/underContract'

const limit = settlementLimit({
  tells: ['累计对账金额', '合同累计预结金额'],
  atFirstNode: true,
  asks: ['累计对账金额', '合同金额'],
})

export default defineBill({
  api: '/pmba/PmBaMacontractSettle',
  objOpt: {
    ...period,
    ...thisPeriod,
    amountAdjust: sum('本期材料调差'),
    ...cumulative(),
    amountPrevAdjust: sum('截止本期累计材料调差'),
    details: materialLines,
    ...settledDocuments({ adjusting: '材料调差' }),
    ...fromSupplier,
  },
  list: {
    ...byContract,
    smartNames: ['projectName', 'contractName', 'accountingPeriod', 'amount'],
    filterTypes: filteredBy(...filtered, 'taxTypeId'),
    tags: ['accountingPeriod', 'amount'],
  },
  form: { ...reconciled(limit), ...onFirmSide, returned: true, required: [...required, 'amountDeduct'] },
})
