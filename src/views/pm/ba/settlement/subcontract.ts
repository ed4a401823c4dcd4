/*
 * Builds the bill of a subcontract's settlement for either the firm or its supplier, from the
 * fields, lines and rules that other settlements share. The side decides which state counts, some
 * labels, which fields are closed and what the lines require. Two limits apply: one on the
 * cumulative sum, from `settlementLimit`, and one on each work, asked from the service. The
 * answers for the works are kept in `maxima` while the form is open and written into the lines
 * when it is saved.
 */
import { grandSubSettleDetail } from '@/api/pmba/payContractChecks'
import { defineBill, type Amount, type At } from '@/bill/define'
import { date, fillable, fixed, hidden, rate } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { validatenull } from '@/util/validate'
import { settlementLimit, type Settlement } from './limit'
import { settledDocuments, workLines } from './lines'
import { limitedBy, onFirmSide } from './periodic'
import {
  contractFacts,
  fromSupplier,
  named,
  parties,
  subcontractType,
  subject,
  sum,
  valuationTypeId,
  yearMonth,
} from './underContract'

/** What was earned under a subcontract in one period. The firm and its supplier see the same record, each in a state of his own. */
export function subcontractSettlement(side: 'firm' | 'supplier') {
  const isSupplier = side === 'supplier'
  const soFar = (label: string) => sum(`截止${isSupplier ? '上期' : '本期'}累计${label}`)
  // Used both for the bill and for its limit, which have to look at the same side: a record that
  // the firm holds open may be closed for the supplier.
  const state = isSupplier ? 'supplierBillStateId' : 'billStateId'
  const settleDate = date('结算截止日期')
  // Neither `atFirstNode` nor `afresh` is set, so an author is not told at his own node, and the
  // limit read on opening is not asked again for the question.
  const limit = settlementLimit({
    tells: ['结算金额', '合同累计预结金额'],
    asks: ['累计预结金额', '合同累计预结金额'],
    state,
  })
  // Adds to what the limit keeps beside the record. In the form it has to follow the spread of
  // `limitedBy`, which brings a `beside` without `maxima`.
  const beside = async (settlement: Settlement, at: At) => ({
    ...(await limit.beside(settlement, at)),
    /** the most of each work, as far as it has been asked */
    maxima: new Map<string, Amount | null | undefined>(),
  })

  return defineBill({
    api: '/pmba/PmBaSubcontractSettle',
    state,
    objOpt: {
      ...subject,
      billDate: isSupplier ? fixed(date('单据日期')) : date('签约日期'),
      accountingPeriod: hidden,
      yearMonth,
      year: hidden,
      month: hidden,
      settleDate: isSupplier ? fillable(settleDate) : settleDate,
      ...parties,
      supplierManagerPhone: isSupplier ? '供方责任人电话' : '供方负责人电话',
      ...contractFacts,
      contractTypeId: subcontractType,
      rateTax: fixed(rate('税率')),
      valuationTypeId: isSupplier ? valuationTypeId : hidden,
      amount: sum('本期预结总计'),
      amountContract: sum('本期合同预结'),
      amountOther: sum('本期其他'),
      amountTax: sum('本期税额'),
      amountVisa: sum('本期零星签证'),
      amountAdjust: sum('本期分包签证'),
      amountDeduct: sum('本期奖罚款'),
      amountClaim: sum('本期索赔'),
      amountPrev: soFar('预结总计'),
      amountPrevContract: soFar('合同预结'),
      amountPrevOther: soFar('其他'),
      amountPrevTax: soFar('税额'),
      amountPrevVisa: soFar('零星签证'),
      amountPrevAdjust: soFar('分包签证'),
      amountPrevDeduct: soFar('奖罚款'),
      amountPrevClaim: soFar('索赔'),
      workDetails: workLines,
      ...settledDocuments({ adjusting: '分包签证' }),
      ...fromSupplier,
      provinceName: hidden,
      supplierBillStateId: hidden,
    },
    list: {
      pageSize: 20,
      ...(isSupplier && { fetchList: '/supplier/PmBaSubcontractSettle/pageOnSupplier' }),
      smartNames: ['projectName', 'contractName', 'accountingPeriod', 'amount', 'createUser'],
      filterTypes: filteredBy('billStateId', 'contractTypeId', 'contractNatureId', 'taxTypeId', 'billTypeId'),
      card: [
        ['projectName', 'contractName'],
        ['provinceName', 'createUser'],
      ],
      tags: ['accountingPeriod', 'amount'],
    },
    form: {
      ...limitedBy(limit),
      beside,
      ...(!isSupplier && onFirmSide),
      sections: { 合同信息: 'signCompany', 本期预结: 'amount', 累计预结: 'amountPrev', 供方说明: 'remark' },
      required: [...named, 'settleDate'],
      lines: {
        workDetails: {
          required: isSupplier ? [] : ['finishNumber', 'price'],
          limits: [
            {
              of: 'number',
              max: async ({ contractId, workId, number }, settlement, { page }) => {
                // Lines that do not come from the contract have no limit, and the service is not
                // asked about them.
                if (!contractId) return undefined
                const { maxNumber } = await grandSubSettleDetail({ contractId: settlement.contractId, workId })
                // Kept before the quantity is looked at, so that a line without one still gets its
                // `maxNumber` on saving.
                page.maxima?.set(workId, maxNumber)
                if (validatenull(number)) return undefined
                // Null means that nothing is left, so a quantity of 1 is already too much.
                // Returning undefined would lift the limit instead.
                return maxNumber === null ? 0 : maxNumber
              },
              says: ({ work }) => `${work}的完成工程量大于最大工程量，请修改`,
            },
          ],
        },
      },
      prepare({ workDetails }, { changed, page: { maxima } }) {
        // An unchanged record keeps the maxima it was stored with.
        if (!changed) return
        // `has` rather than the value decides, since null is an answer too and has to be written;
        // works that were not asked about keep what they had.
        for (const line of workDetails)
          if (line.contractId && maxima?.has(line.workId)) line.maxNumber = maxima.get(line.workId)
      },
    },
  })
}
