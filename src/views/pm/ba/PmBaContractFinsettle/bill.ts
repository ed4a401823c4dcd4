import { finSettleValid } from '@/api/pmba/payContractChecks'
import { defineBill, type Amount } from '@/bill/define'
import { amount, anyRate, code, date, fillable, lines, long, shown } from '@/bill/kinds'
import { anotherOf, filteredBy } from '@/bill/rules'
import { tellMissing } from '@/util/prompt'
import { validatenull } from '@/util/validate'
import { watchExcess } from '@/views/contracts/excess'
import {
  byContract,
  contractFacts,
  itemDate,
  named,
  parties,
  subject,
  sum,
  unlessSealed,
} from '../settlement/underContract'

const api = '/pmba/PmBaContractFinsettle'

interface Settlement {
  id: string
  contractId: string
  contractTypeId: string
  money: Amount
  pmBaEvaluationItemList: { evaluationScore: string }[]
}

/** The supplier is evaluated once for a contract: with its first final settlement. */
const validateTable = async ({ id, contractId }: Settlement): Promise<boolean> =>
  !(await anotherOf(api, { id, contractId }))

/** Asks again: another settlement may have come or gone since this one was opened. */
async function isEvaluated(settlement: Settlement): Promise<boolean> {
  if (!(await validateTable(settlement))) return true
  const items = settlement.pmBaEvaluationItemList
  const scored = items.length > 0 && !items.some(({ evaluationScore }) => validatenull(evaluationScore))
  if (!scored) tellMissing()
  return scored
}

/** More than the periodic settlements add up to is worth a warning, and stops nothing. */
const settled = watchExcess<Settlement, Amount>({
  async ask({ id, contractId, contractTypeId: contractType }) {
    return (await finSettleValid({ id, contractId, contractType })).money ?? undefined
  },
  when: ({ contractId, contractTypeId, money }) => Boolean(contractId && contractTypeId) && !validatenull(money),
  exceeds: ({ money }, total) => !validatenull(total) && Number(money) > Number(total),
  tells: ({ money }, total) => `结算金额${money}大于累计预结金额${total}`,
})

export default defineBill({
  api,
  objOpt: {
    ...subject,
    billDate: date('单据日期'),
    accountingPeriod: shown('所属账期'),
    settleType: code('结算类型', 'settlement_type'),
    settleDate: date('结算日期'),
    settleExplain: long('结算说明'),
    money: sum('结算金额'),
    amountFinsettle: fillable(amount('合同结算金额')),
    amountFintax: fillable(amount('税额')),
    amountFindiscount: fillable(amount('结算让利金额')),
    amountFinadvance: fillable(amount('预留质保金')),
    ...parties,
    ...contractFacts,
    rateTax: fillable(anyRate('税率')),
    contractMoney: sum('合同金额'),
    itemDate,
    evaluationScore: shown('评价得分'),
    pmBaEvaluationItemList: lines('评价明细', {
      evaluationItem: '评价项目',
      evaluationContent: long('评价内容'),
      standardScore: '标准分值',
      evaluationScore: '评价得分',
    }),
  },
  list: {
    ...byContract,
    smartNames: ['projectName', 'contractName', 'money', 'accountingPeriod', 'createUser', 'evaluationScore'],
    filterTypes: filteredBy('billStateId', 'contractTypeId', 'contractNatureId', 'valuationTypeId', 'billTypeId'),
    tags: ['accountingPeriod', 'money'],
  },
  form: {
    returned: true,
    datedLate: true,
    ids: ['id', 'dataId', 'mainId'],
    async beside(settlement, at) {
      const [required, total] = await Promise.all([
        Boolean(settlement.contractId) && validateTable(settlement).catch(() => false),
        settled.beside(settlement, at),
      ])
      return { required, ...total }
    },
    sections: { 结算金额: 'money', 合同信息: 'signCompany', 供方评价: 'evaluationScore' },
    required: [
      ...named,
      'settleDate',
      'amountFinsettle',
      'amountFintax',
      'amountFindiscount',
      'amountFinadvance',
      'rateTax',
    ],
    rules: {
      money: settled.rule,
      pmBaEvaluationItemList: { required: (_, { page }) => page.required },
    },
    lines: {
      pmBaEvaluationItemList: { rules: { evaluationScore: { required: (_line, _, { page }) => page.required } } },
    },
    project: unlessSealed,
    checks: [isEvaluated],
  },
})
