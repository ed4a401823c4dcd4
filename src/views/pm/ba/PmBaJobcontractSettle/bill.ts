import { labelOf, remote } from '@/api/admin/dict'
import { defineBill, type Amount } from '@/bill/define'
import { amount, anyRate, code, date, fillable, fixed, lines, long, shown } from '@/bill/kinds'
import { filteredBy, withoutApproval } from '@/bill/rules'
import { exactSum, isMore } from '@/util/money'
import { watchExcess } from '@/views/contracts/excess'
import { fillPeriod, periodChanges } from '@/views/payments/accountingPeriod'
import { period, periodRules } from '../ownerContract/period'
import {
  contactKeys,
  contacts,
  contractFacts,
  floorArea,
  floorAreaRules,
  totalSettleAmount,
} from '../ownerContract/terms'

const api = '/pmba/PmBaJobcontractSettle'

interface Report {
  contractId: string
  amountReply: Amount
  money: Amount
}
const replied = ({ amountReply }: Report, settled: number): string => exactSum(amountReply, settled)

/** What the owner has granted under the contract, this report included, stays within the contract's total. */
const total = watchExcess<Report, number>({
  ask: ({ contractId }) => totalSettleAmount(contractId),
  when: ({ contractId }) => Boolean(contractId),
  exceeds: (report, settled) => isMore(replied(report, settled), report.money),
  tells: (report, settled) => `合同累计批复金额${replied(report, settled)}大于合同总价${report.money}`,
  button: '确定',
  asks: (report, settled) => `合同累计预结金额${replied(report, settled)}大于合同总价${report.money}`,
  afresh: true,
})

export default defineBill({
  api,
  objOpt: {
    projectName: shown('项目名称'),
    ...contractFacts,
    jobTypeId: fixed(code('承包方式', 'job_contract_method')),
    money: fixed(amount('合同总价')),
    ...floorArea,
    rateTax: fillable(anyRate('税率')),
    billDate: date('签约日期'),
    ...contacts,

    ...period,
    settleDate: date('结算截止日期'),
    amountReport: fillable(amount('上报甲方量')),
    amountReply: fillable(amount('甲方批复量')),
    amountTax: fixed(amount('其中税额')),
    amountDeposit: fixed(amount('本期预留保修款')),
    amountAdjust: fixed(amount('其中变更洽商')),
    amountClaim: fixed(amount('其中索赔')),
    amountProgressIncome: fixed(amount('形象进度收入')),
    batchReason: long('批量说明'),

    amountPrevReport: fixed(amount('截止本期上报甲方量')),
    amountPrevReply: fixed(amount('截止本期甲方批复量')),
    amountPrevTax: fixed(amount('截止本期其中税额')),
    amountPrevDeposit: fixed(amount('截止本期预留保修款')),
    amountPrevAdjust: fixed(amount('截止本期其中变更洽商')),
    amountPrevClaim: fixed(amount('截止本期其中索赔')),
    amountPrevProgressIncome: fixed(amount('截止本期形象进度收入')),

    amountLastReport: fixed(amount('截止上期上报甲方量')),
    amountLastReply: fixed(amount('截止上期甲方批复量')),
    amountLastTax: fixed(amount('截止上期其中税额')),
    amountLastDepposit: fixed(amount('截止上期预留保修款')),
    amountLastAdjust: fixed(amount('截止上期其中变更洽商')),
    amountLastClaim: fixed(amount('截止上期其中索赔')),
    amountLastProgressIncome: fixed(amount('截止上期形象进度收入')),

    details: lines('业主单位明细', {
      owner: '业主单位',
      amountReport: amount('上报甲方量'),
      amountReply: amount('甲方批复量'),
      amountTax: amount('税额'),
      amountPrevReport: amount('截止本期上报甲方量'),
      amountPrevReply: amount('截止本期甲方批复量'),
      amountPrevTax: amount('截止本期税额'),
    }),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'accountingPeriod', 'amountProgressIncome', 'amountReport'],
    filterTypes: filteredBy('billStateId', 'jobTypeId', 'taxTypeId'),
    card: ['projectName', ['accountingPeriod', 'amountReport']],
  },
  form: {
    async adds({ floorage, floorageUnit }) {
      const units = await remote('market_metering_segment')
      return { projectScale: `${floorage ?? ''}${labelOf(units, floorageUnit)}` }
    },
    beside: total.beside,
    sections: {
      联系人: 'owner',
      本期: 'accountingPeriod',
      截止本期: 'amountPrevReport',
      截止上期: 'amountLastReport',
      // A single owner has no figures of his own
      业主单位明细: { from: 'details', visible: ({ details }) => details.length > 1 },
    },
    required: ['projectName', 'contractName', 'rateTax', 'settleDate', ...contactKeys, 'amountReport', 'amountReply'],
    rules: {
      ...floorAreaRules,
      ...periodRules,
      money: total.rule,
    },
    lines: { details: { required: ['amountReport', 'amountReply'] } },
    defaults: fillPeriod,
    changes: periodChanges,
    project: { projectId: 'sealed' },
    questions: [total.question],
    dated: withoutApproval,
  },
})
