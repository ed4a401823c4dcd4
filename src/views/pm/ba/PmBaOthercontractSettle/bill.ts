import { defineBill } from '@/bill/define'
import { hidden } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { settlementLimit } from '../settlement/limit'
import { pricedLines, settledDocuments } from '../settlement/lines'
import { cumulative, filtered, onFirmSide, period, reconciled, required, thisPeriod } from '../settlement/periodic'
import { byContract, fromSupplier, itemDate } from '../settlement/underContract'

const limit = settlementLimit({
  tells: ['累计对账金额', '合同金额'],
  atFirstNode: true,
  asks: ['累计对账金额', '合同金额'],
  afresh: true,
})

export default defineBill({
  api: '/pmba/PmBaOthercontractSettle',
  objOpt: {
    ...period,
    contractTypeId: hidden,
    itemDate,
    ...thisPeriod,
    ...cumulative(),
    details: pricedLines,
    ...settledDocuments({ dated: '日期' }),
    ...fromSupplier,
  },
  list: {
    ...byContract,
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
      'accountingPeriod',
      'settleDate',
      'amountContract',
      'amount',
      'amountTax',
      'amountDeduct',
      'amountClaim',
      'amountPrev',
      'amountPrevTax',
      'amountPrevDeduct',
      'amountPrevClaim',
      'amountPrevContract',
      'createUser',
      'createTime',
    ],
    filterTypes: filteredBy(...filtered, 'taxTypeId'),
    tags: ['accountingPeriod', 'amount'],
  },
  form: { ...reconciled(limit), ...onFirmSide, required: [...required, 'rateTax'] },
})
