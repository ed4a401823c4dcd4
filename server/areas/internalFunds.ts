/*
 * Supplies sample money and parties for loans between projects, their repayments and cheque
 * requests, and serves the list of loans with what has been repaid. Amounts come from a hash of
 * the document id. Completed loans of both kinds are brought into one shape by a shared helper,
 * which the repayments use to pick their loan and the route uses to total them per loan.
 */
import { Big } from 'big.js'
import dayjs from 'dayjs'
import { decimal, money, sum } from '../core/amounts'
import { isCompleted } from '../core/documents'
import { projectBase, projectOf } from '../services/masterData/index'
import type { Context } from '../core/context'
import { text, type Row } from '../core/http'
import { page, selectRows } from '../core/query'
import { hash } from '../services/samples/scene'

const lending = '/pmba/FiInternalLending'
const antiLoan = '/pmba/FiInternalAntiLoan'
const repayments = '/pmba/FiInternalLoanReturn'

/** What projects of the firm lend each other, and the cheques that they ask for. */
export default function installInternalFunds({ route, table, refine }: Context): void {
  // The remainder runs from 0 to 37, so amounts go from 100,000 to 1,950,000 in steps of 50,000. A
  // hash of 40 leaves 2 and gives 4 × 50,000 = 200,000. Prefixing the id, as the balances do,
  // draws a separate figure for the same document.
  const asked = (id: string) => new Big(50_000 * (2 + (hash(id) % 38)))

  refine(lending, ({ id }) => ({
    applicationAmount: money(asked(id)),
    purposeOfFunds: '支付农民工工资及到期材料款',
    repaymentSource: '业主进度款到账后归还',
    collectionRatio: '业主按月支付已批复工程量的 80%',
    internalCurrentBalance: money(asked(`balance ${id}`)),
  }))
  // Only a completed loan gets a finishing time, two days after its creation.
  refine(antiLoan, (loan) => ({
    amount: money(asked(loan.id)),
    finishedTime: isCompleted(loan) ? dayjs(text(loan.createTime)).add(2, 'day').format('YYYY-MM-DD HH:mm:ss') : '',
  }))

  // The applicant is filtered out first so that a project can't lend to itself. At least one other
  // project must exist, because a remainder by zero would pick no lender.
  refine('/pmba/FiInternalFundReallocation', (reallocation) => {
    const others = table(projectBase).rows.filter(({ id }) => id !== reallocation.applicationProjectId)
    const lender = others[hash(reallocation.id) % others.length]
    return {
      lendingProjectId: lender.id,
      lendingProjectName: lender.projectAbbreviation,
      lendingOgnId: lender.ognId,
      lendingOgn: lender.ognName,
      applicationAmount: money(asked(reallocation.id)),
      accountBalance: money(asked(`balance ${reallocation.id}`)),
      purposeOfFunds: '补足本月分包进度款缺口',
      repaymentSource: '下期业主进度款',
      collectionRatio: '业主按月支付已批复工程量的 80%',
      repaymentFlag: '1',
    }
  })

  /** Loans that a project has received, by the code that repayments give them. */
  const loans = (): Row[] =>
    [
      { base: lending, repaymentType: '0', sum: 'applicationAmount' },
      { base: antiLoan, repaymentType: '1', sum: 'amount' },
    ].flatMap(({ base, repaymentType, sum }) =>
      table(base)
        .rows.filter(isCompleted)
        .map((loan) => ({
          id: loan.id,
          billCode: loan.billCode,
          projectId: loan.projectId,
          projectName: loan.projectName,
          createTime: loan.createTime,
          repaymentType,
          applicationAmount: loan[sum],
          receivedAmount: loan[sum],
        })),
    )

  // Repayments go round the completed loans by their index, each returning 40% of the loan. With
  // three loans, repayments 0 and 3 both fall on the first, so a loan of 200,000 gets 80,000
  // twice.
  refine(repayments, (_, i) => {
    const all = loans()
    const loan = all[i % all.length]
    const project = projectOf(table, loan)
    return {
      repaymentType: loan.repaymentType,
      applicationProjectId: project.id,
      applicationProjectName: loan.projectName,
      applicationProjectCode: project.projectCode,
      applicationOgnId: project.ognId,
      applicationOgn: project.ognName,
      toLoanId: loan.id,
      toLoanCode: loan.billCode,
      returnAmount: money(decimal(loan.receivedAmount).times(0.4)),
    }
  })
  // Only repayments in state 4 count towards a loan, so drafts don't lower what is still owed.
  route('GET /fi/FiProjectTransfer/getProjectTransferBillList', ({ query }) => {
    const repaid = (loanId: unknown) =>
      sum(
        table(repayments).rows.filter(({ toLoanId, billStateId }) => toLoanId === loanId && billStateId === '4'),
        'returnAmount',
      )
    // The filterTypes entry stands after the spread query and thus replaces one sent by the
    // caller, while paging still reads the query as it came.
    return page(
      selectRows(
        loans().map((loan) => ({ ...loan, repaidAmount: money(repaid(loan.id)) })),
        // A part of the number finds them, too
        { ...query, filterTypes: '{"billCode":"40"}' },
      ),
      query,
    )
  })

  // Cheques take a tenth of the usual amount, 10,000 to 195,000. Requests outside a project lose
  // their project fields, and those not yet completed have no bank or cheque number.
  refine('/fi/FiCheck', (request) => {
    const ofProject = request.applicantCategory === '0'
    const issued = isCompleted(request)
    const sum = money(asked(request.id).div(10))
    return {
      applicantName: request.createUser,
      applicationAmount: sum,
      appliedQuota: sum,
      applicationReasons: ofProject ? '支付现场零星材料采购款' : '支付办公场地租金',
      ...(!ofProject && { projectId: '', projectName: '', projectCode: '', parentProjectId: '' }),
      ...(!issued && { checkBank: '', checkNo: '' }),
    }
  })
}
