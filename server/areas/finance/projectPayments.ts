/*
 * Fills in the payment requests and fund plans of projects, sums plans up for the company, and
 * keeps the payments made on requests. The lines of completed requests are the entries that can be
 * paid; a payment points to its line through mainId. What is still owed is worked out from the
 * payments table on each call, so a payment just registered counts at once in the list and in the
 * next check.
 */
import { money, sum } from '../../core/amounts'
import type { Context } from '../../core/context'
import { creator } from '../../core/entities'
import { Failure, record, rowsOf, text, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { idOf, now } from '../../core/store'
import { projectBase, projectOf } from '../../services/masterData/index'
import { completed, contractsOf, less, paymentsOn, periodOf, plus, ratio, refuseExcess, share } from './books'

const [requests, payments, plans] = ['/fi/FiPayProject', '/fi/FiPayProjectRegDetail', '/fi/FiPlanProjectFund']

/**
 * Shared by requests and plans. The lines apply for 228,000 in total, but their `amount` comes to
 * 224,000.
 */
const overheads = [
  { cost: '管理人员工资', costType: '4', amountApply: '186000.00', amount: '186000.00' },
  { cost: '现场水电费', costType: '5', amountApply: '42000.00', amount: '38000.00' },
]

/** What projects plan to pay, ask for, and have paid. */
export function installProjectPayments({ route, table, seed, refine }: Context): void {
  /** Of one project and month each request pays contracts of its own, so that no two payments look the same. */
  function contractsFor(request: Row): Row[] {
    const contracts = contractsOf(table, request.projectId)
    const { accountingPeriod } = periodOf(request)
    // The period is worked out from createTime on both sides, so it does not matter whether a row
    // has its accountingPeriod yet.
    const together = table(requests).rows.filter(
      (row) => row.projectId === request.projectId && periodOf(row).accountingPeriod === accountingPeriod,
    )
    const place = together.findIndex(({ id }) => id === request.id)
    // With seven contracts and three requests, the request in place 1 gets contracts 1 and 4. With
    // more requests than contracts some would get none, and those fall back to the full list.
    const own = contracts.filter((_, i) => i % together.length === place)
    return own.length ? own : contracts
  }

  /** Each contract is half done and paid to three tenths. */
  const payables = ({ id }: Row, contracts: Row[]): Row[] =>
    contracts
      .slice(0, 3)
      .map(
        ({ id: contractId, contractCode, contractName, contractTypeId, contractNatureId, supplier, money: whole }) => ({
          id: idOf(`payable ${text(id)} ${text(contractId)}`),
          contractCode,
          contractName,
          contractTypeId,
          contractNatureId,
          supplier,
          money: whole,
          amountAccount: share(whole, 0.45),
          ratioContractPaid: '80',
          amountPayable: share(whole, 0.4),
          amountPaid: share(whole, 0.3),
          amountApply: share(whole, 0.05),
        }),
      )

  function costs(direct: Row[]): Row {
    // Direct costs of 100,000 give an income of 130,000; the indirect costs are the overheads,
    // whichever record asks.
    const [amountDirectCost, amountIndirectCost] = [direct, overheads].map((rows) => money(sum(rows, 'amountApply')))
    return { amountDirectCost, amountIndirectCost, amountIncome: share(amountDirectCost, 1.3) }
  }

  refine(requests, (request) => {
    // A contract of 1,000,000 gives a line with 450,000 accounted, 400,000 payable, 300,000 paid
    // and 50,000 applied for.
    const detailList = payables(request, contractsFor(request)).map((line) => ({
      ...line,
      isFinalSettle: '1',
      amountEstimated: share(line.money, 0.05),
      amountComplete: share(line.money, 0.5),
      ratioPay: '30',
      remark: '',
    }))
    const whole = projectOf(table, request).contractAmount
    // The order matters: in state 1 the nulls must follow the costs to blank them. amountApply
    // covers the contract lines only, without the overheads.
    return {
      ...periodOf(request),
      ...costs(detailList),
      ...(request.billStateId === '1' && { amountIncome: null, amountDirectCost: null, amountIndirectCost: null }),
      detailList,
      amountApply: money(sum(detailList, 'amountApply')),
      amountSettle: share(whole, 0.4),
      amountPaid: share(whole, 0.3),
      ratioPaidActual: '75',
      amountBalance: share(whole, 0.02),
    }
  })

  refine(plans, (plan) => {
    // Plans take the first three of all the project's contracts, not a share of them. For a
    // contract of 1,000,000 the paid ratio is 300,000 of 450,000, or 66.67, and 77.78 once the
    // 50,000 applied for is added.
    const directList = payables(plan, contractsOf(table, plan.projectId)).map(({ money: whole, ...line }) => ({
      ...line,
      contractAmount: whole,
      amountPayableMonth: share(whole, 0.34),
      amountPaidMonth: share(whole, 0.26),
      amountBalance: line.amountPaid,
      ratioPaidActual: ratio(line.amountPaid, line.amountAccount),
      amount: line.amountApply,
      ratioPaidExpect: ratio(plus(line.amountPaid, line.amountApply), line.amountAccount),
    }))
    const total = (key: string) => money(sum([...directList, ...overheads], key))
    return {
      ...periodOf(plan),
      ...costs(directList),
      directList,
      indirectList: overheads,
      amountApply: total('amountApply'),
      amount: total('amount'),
      amountOwnerSub: '0.00',
      accountBalance: share(total('amount'), 1.6),
    }
  })

  refine('/fi/FiPlanCorpFund', (plan, i) => {
    // A window of three completed plans that moves with the index: index 2 takes plans 2, 3 and 4.
    // Near the end of the list it holds fewer.
    const ofProjects = completed(table(plans).rows).slice(i % 4, (i % 4) + 3)
    const keys = ['amountIncome', 'amountApply', 'amountDirectCost', 'amountIndirectCost', 'amountOwnerSub', 'amount']
    return {
      ...periodOf(plan),
      ...Object.fromEntries(keys.map((key) => [key, money(sum(ofProjects, key))])),
      detailList: ofProjects.map(({ projectName, amountApply }) => ({ projectName, amountApply })),
    }
  })

  /** The lines of completed requests. */
  const entries = (): Row[] =>
    completed(table(requests).rows).flatMap(
      ({ detailList, billDate, projectId, projectName, accountingPeriod, createUser, createTime }) =>
        rowsOf(detailList).map((line) => ({
          ...line,
          billDate,
          projectName,
          accountingPeriod,
          createUser,
          createTime,
          manage: table(projectBase).get(text(projectId))?.manage,
        })),
    )
  seed(payments, () => paymentsOn(entries()))

  const book = (): Row[] =>
    entries().map((entry) => {
      // Replaces the line's own amountPaid, which is a part of the whole contract, with what was
      // paid on this entry alone.
      const amountPaid = money(
        sum(
          table(payments).rows.filter(({ mainId }) => mainId === entry.id),
          'amountPay',
        ),
      )
      return { ...entry, amountPaid, amountToBePaid: less(entry.amountApply, amountPaid) }
    })

  route(`GET ${requests}/getPayRegPageList`, ({ query }) => {
    // Entries paid in full are left out unless showAll is the text true.
    const shown = book().filter(({ amountToBePaid }) => query.showAll === 'true' || Number(amountToBePaid) > 0)
    return page(selectRows(shown, query), query)
  })
  route(`POST ${payments}`, (call) => {
    const payment = record(call.body)
    // The sum due is read afresh before each payment, so several part payments cannot add up to
    // more than was applied for; paying exactly the rest is accepted.
    const entry = book().find(({ id }) => id === payment.mainId)
    if (!entry) throw new Failure('数据不存在或已被删除')
    refuseExcess(payment.amountPay, entry.amountToBePaid)
    // The creator and the time come after the body's fields and win over them.
    return table(payments).add({ ...payment, ...creator(call), createTime: now() })
  })
}
