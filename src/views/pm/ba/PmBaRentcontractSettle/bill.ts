import { defineBill } from '@/bill/define'
import { fillable, rate } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { settlementLimit } from '../settlement/limit'
import { leaseLines, settledDocuments } from '../settlement/lines'
import { cumulative, filtered, onFirmSide, period, reconciled, required, thisPeriod } from '../settlement/periodic'
import { byContract, fromSupplier, itemDate } from '../settlement/underContract'

const limit = settlementLimit({ tells: ['结算金额', '合同累计预结金额'], asks: ['累计预结金额', '合同金额'] })

export default defineBill({
  api: '/pmba/PmBaRencontractSettle',
  objOpt: {
    ...period,
    rateTax: fillable(rate('税率')),
    itemDate,
    ...thisPeriod,
    ...cumulative('截至本期累计'),
    amountPrev: cumulative().amountPrev,
    details: leaseLines('14-4'),
    ...settledDocuments(),
    ...fromSupplier,
  },
  list: {
    ...byContract,
    pageSize: 10,
    smartNames: ['projectName', 'contractName', 'accountingPeriod', 'amount'],
    filterTypes: filteredBy(...filtered),
    tags: ['accountingPeriod', 'amount'],
  },
  form: { ...reconciled(limit), ...onFirmSide, required: [...required, 'rateTax'] },
})
