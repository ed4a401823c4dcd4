/*
 * Derives what the supplier portal shows as output, receivables, opening balances, evaluations and
 * contracting companies. The rows come from the firm's contracts, settlements and payment records,
 * so the two sides tell the same story. Output and receivables are worked out again on each
 * request, after being seeded by the same function. paidOn holds the rule for payments received,
 * and the board uses it too.
 */
import { Big } from 'big.js'
import { money, sum } from '../../core/amounts'
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { isOpenTo } from '../../core/entities'
import { pick, rowsOf, text, type Row } from '../../core/http'
import { day, idOf } from '../../core/store'
import { completed } from '../../services/masterData/completed'
import { ledgerOf } from '../payContracts/ledger'
import { FIRM, ofContract, portalOf } from './supplier'

/** A settlement is paid with this share; the rest waits for the final account. */
export const PAID = 0.8

/**
 * Name, short name, representative, scope and registered capital, in the order in which the
 * seeding below takes them apart.
 */
const contractors = [
  [FIRM, '云岳建设', '陈志远', '房屋建筑、市政公用工程施工总承包', '100000 万元'],
  ['江州云岳市政工程有限公司', '云岳市政', '吕正平', '市政道路、桥梁与隧道工程施工', '30000 万元'],
]

/**
 * What has been paid on a contract: most of its earlier settlements, though nothing that the firm's books had open, and
 * whatever somebody has entered.
 */
export function paidOn(context: Context): (contract: Row) => Big {
  const { table } = context
  const { settled } = ledgerOf(context)
  // Compares with today's date as text, so whatever was updated today does not count as earlier.
  const isEarlier = ({ updateTime }: Row) => text(updateTime) < day()

  return ({ id, contractTypeId, contractCode }) => {
    const requests = table('/fi/FiPayProject').rows.filter(isCompleted)
    const lines = (some: Row[]) =>
      some.flatMap(({ detailList }) => rowsOf(detailList)).filter((line) => line.contractCode === contractCode)
    // Sums the payments registered against the given request lines. A payment with a createUserId
    // was entered by somebody; one without belongs to the initial books, and the flag chooses
    // between the two.
    const paidFor = (some: Row[], entered: boolean) =>
      sum(
        table('/fi/FiPayProjectRegDetail').rows.filter(
          ({ mainId, createUserId }) => Boolean(createUserId) === entered && some.some((line) => line.id === mainId),
        ),
        'amountPay',
      )
    const due = lines(requests.filter(isEarlier))
    const open = sum(due, 'amountApply').minus(paidFor(due, false))
    const earlier = sum(settled(id, contractTypeId).filter(isEarlier), 'amount')
    // What stays unpaid is the larger of the held-back fifth and the amount still open in the
    // books. With 1000 settled and 100 open, 200 is kept and 800 counts as paid; with 300 open,
    // only 700 does.
    const kept = [earlier.times(1 - PAID).round(2), open].reduce((a, b) => (a.gt(b) ? a : b))
    // The earlier part can't fall below zero, even if more is open than was settled. Entered
    // payments are added on top, from all completed requests, today's included: 800 and an entered
    // 50 make 850.
    return (earlier.gt(kept) ? earlier.minus(kept) : new Big(0)).plus(paidFor(lines(requests), true))
  }
}

/** What the portal's service adds up for each supplier. */
export function installLedgers(context: Context): void {
  const { table, seed } = context
  const { contracts, hisContracts, serve, writtenByHim } = portalOf(context)
  const { settled } = ledgerOf(context)

  // Common fields of the derived records. Callers put a different word before the id, so the names
  // for one contract differ from ledger to ledger.
  const entry = (name: string, contract: Row, date: unknown): Row => ({
    ...completed(name, '', pick(contract, ['createUser']), text(date)),
    ...ofContract(contract),
    generalContractUnit: FIRM,
    qualificationId: contract.qualificationId,
    contractState: '履约中',
  })

  /** Follows the firm's contracts, settlements and payments as they stand. */
  function derive(entity: string, rows: () => Row[]): void {
    seed(`/supplier/${entity}`, rows)
    // Calls rows again instead of reading the seeded table, so a new settlement or payment shows
    // at once, and keeps only what is open to the user.
    serve(entity, ({ user }) => rows().filter(isOpenTo(user)))
  }

  derive('OutputValue', () =>
    contracts().flatMap((contract) =>
      settled(contract.id, contract.contractTypeId).map(({ id, year, month, amount, settleDate }) => ({
        ...entry(`output ${id}`, contract, settleDate),
        year,
        month,
        settleAmount: amount,
      })),
    ),
  )

  const paid = paidOn(context)
  derive('Receivable', () =>
    contracts().map((contract) => {
      const total = sum(settled(contract.id, contract.contractTypeId), 'amount')
      const amountPaid = paid(contract)
      // The spread for type '6' must follow entry to replace its qualification. The awaited amount
      // stops at zero when payments exceed settlements.
      return {
        ...entry(`receivable ${contract.id}`, contract, contract.billDate),
        ...(contract.contractTypeId === '6' && { qualificationId: '自有资质' }),
        contractAmount: contract.money,
        amountSettle: money(total),
        amountDiscount: money(0),
        amountPaid: money(amountPaid),
        amountAwaitPaid: money(total.gt(amountPaid) ? total.minus(amountPaid) : 0),
      }
    }),
  )

  // One opening balance for each contract, rising by 4250: 18600, then 22850. The draft is found
  // by object identity, so hisContracts has to hand out the same objects as contracts.
  seed('/supplier/SupplierInitFundsAccount', () =>
    contracts().map((contract, i) => ({
      ...entry(`opening ${contract.id}`, contract, contract.billDate),
      billCode: `QC${String(i + 1).padStart(4, '0')}`,
      businessType: contract.contractType,
      tableType: '应收账款',
      ognName: FIRM,
      amountPayable: money(18_600 + i * 4250),
      remark: '启用系统前双方核对的余额',
      // One he has still to confirm
      ...(contract === hisContracts()[0] && { ...writtenByHim(), billStateId: '0', billState: '编辑中' }),
    })),
  )

  // Splits a completed final settlement into one row for each evaluated item. The row gets an id
  // of its own and repeats the total score.
  seed('/supplier/SupplierPerformEvaluation', () =>
    table('/pmba/PmBaContractFinsettle')
      .rows.filter(isCompleted)
      .flatMap((settlement) =>
        rowsOf(settlement.pmBaEvaluationItemList).map((item) => ({
          ...item,
          ...pick(settlement, ['billCode', 'billDate', 'billStateId', 'projectName', 'creditCode', 'createTime']),
          id: idOf(`performance ${text(item.id)}`),
          ownerName: FIRM,
          totalScore: settlement.evaluationScore,
        })),
      ),
  )

  const units = '/supplier/GeneralContractUnit'
  seed(
    units,
    contractors.map(([name, shortName, operName, scope, registCapi], i) => ({
      id: idOf(`contractor ${name}`),
      name,
      shortName,
      operName,
      scope,
      registCapi,
      creditCode: `91330100MA27YY0${i}8K`,
      orgNo: `MA27YY0${i}-8`,
      status: '存续',
      ownerKind: '有限责任公司',
      insdustryType: '建筑业',
      province: '江州省',
      address: '江州市滨江新区云栖路 88 号',
      belongOrg: '江州市市场监督管理局',
      startDate: `${1998 + i * 9}-03-18`,
      termstart: `${1998 + i * 9}-03-18`,
      checkDate: day(-400),
      updateDate: day(-30),
      isOnStock: '1',
      createUser: '何静',
      createTime: `${day(-500 - i)} 09:00:00`,
    })),
  )
  // Their credit code is their own, not a supplier's
  serve('GeneralContractUnit', () => table(units).rows)
}
