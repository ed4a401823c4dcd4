import { finSettleValid } from '@/api/pmba/payContractChecks'
import { defineBill, type Amount, type At } from '@/bill/define'
import { anyRate, code, date, fixed, lines, long, shown } from '@/bill/kinds'
import { anotherOf, filteredBy } from '@/bill/rules'
import { showToast } from '@/util/prompt'
import { validatenull } from '@/util/validate'
import { withGaps } from '@/views/contracts/gaps'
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
  if (!scored) showToast()
  return scored
}

/** More than the periodic settlements add up to is worth a warning, and stops nothing. */
async function exceedsSettled({ id, contractId, contractTypeId, money }: Settlement, at: At): Promise<boolean> {
  if (!contractId || !contractTypeId || validatenull(money)) return false
  const { money: settled } = await finSettleValid({ id, contractId, contractType: contractTypeId })
  const exceeds = !validatenull(settled) && Number(money) > Number(settled)
  if (exceeds && at.query.nodeKey) void at.tell(`结算金额${money}大于累计预结金额${settled}`)
  return exceeds
}

export default withGaps(
  defineBill({
    api,
    objOpt: {
      ...subject,
      billDate: date('单据日期'),
      accountingPeriod: shown('所属账期'),
      settleType: fixed(code('结算类型', 'settlement_type')),
      settleDate: date('结算日期'),
      settleExplain: long('结算说明'),
      money: sum('结算金额'),
      amountFinsettle: sum('合同结算金额'),
      amountFintax: sum('税额'),
      amountFindiscount: sum('结算让利金额'),
      amountFinadvance: sum('预留质保金'),
      ...parties,
      ...contractFacts,
      rateTax: anyRate('税率'),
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
      datedLate: true,
      ids: ['id', 'dataId', 'mainId'],
      async beside(settlement, at) {
        const [required, hasRed] = await Promise.all([
          Boolean(settlement.contractId) && validateTable(settlement).catch(() => false),
          exceedsSettled(settlement, at).catch(() => false),
        ])
        return { required, hasRed }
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
        money: { marked: (_, { page }) => page.hasRed },
        pmBaEvaluationItemList: { required: (_, { page }) => page.required },
      },
      lines: {
        pmBaEvaluationItemList: { rules: { evaluationScore: { required: (_line, _, { page }) => page.required } } },
      },
      project: unlessSealed,
      checks: [isEvaluated],
    },
  }),
)
