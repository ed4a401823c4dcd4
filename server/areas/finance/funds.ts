/*
 * Fills in collections from owners, repayments between projects, site costs, cost registers and
 * reserve funds. Some kinds first get sampled rows with random-looking spreads of amounts and then
 * a refinement that derives the dependent fields. Collections start from the project's contract
 * and transfers from its open loans, so these amounts agree with the records they refer to.
 */
import { money, sum } from '../../core/amounts'
import type { Context } from '../../core/context'
import { text } from '../../core/http'
import { projectOf } from '../../services/masterData/index'
import { completed, less, periodOf, plus, share } from './books'

/** Money that comes in, moves between projects, or is spent on site. */
export function installFunds({ table, refine, sample }: Context): void {
  refine('/fi/FiCollectionReg', (collection, i) => {
    const contract = table('/pmba/PmBaJobcontractFinal').find(({ projectId }) => projectId === collection.projectId)
    const { id, contractCode, contractName, owner, money: whole } = contract ?? { id: '' }
    // The paid part shrinks with the index: at index 4 it is 0.20 of the contract, which leaves
    // 0.12 uncollected. Up to index 24 it does not fall below zero.
    const [due, paid, received] = [0.32, 0.24 - i / 100, 0.01].map((part) => share(whole, part))
    return {
      ...periodOf(collection),
      contractId: id,
      contractCode,
      contractName,
      supplier: owner,
      money: whole,
      collectionType: '1',
      amountAccount: share(whole, 0.4),
      amountPayable: due,
      amountPaid: paid,
      cumulativeUncollectedAmount: less(due, paid),
      currentCollectionAmount: received,
      ownerCollectionAmount: share(received, 0.1),
      selfConstructionProjectCollectionAmount: less(received, share(received, 0.1)),
    }
  })

  // Projects pay back a part of what is still open of their loans
  refine('/fi/FiProjectTransfer', (transfer, i) => {
    const repayments = completed(table('/pmba/FiInternalLoanReturn').rows)
    const loans = completed(table('/pmba/FiInternalLending').rows)
      .map((loan) => {
        // Only completed repayments count. A loan of 500,000 with 300,000 repaid stays open with
        // 200,000, while one repaid in full drops out of the list.
        const repaid = sum(
          repayments.filter(({ toLoanId }) => toLoanId === loan.id),
          'returnAmount',
        )
        return { loan, open: less(loan.applicationAmount, money(repaid)) }
      })
      .filter(({ open }) => Number(open) > 0)
    // At least one open loan must be left, or there is nothing to take the fields from. The part
    // repaid runs through 10, 15, 20 and 25 percent, so index 3 pays 50,000 of an open 200,000.
    const { loan, open } = loans[i % loans.length]
    return {
      ...periodOf(transfer),
      projectId: loan.projectId,
      projectName: loan.projectName,
      transferType: '2',
      expenseType: '202',
      oppositeOgn: projectOf(table, loan).ognName,
      allocationBillCode: loan.billCode,
      transferAmount: share(open, 0.1 + (i % 4) / 20),
      transferDescription: '业主进度款已到账，归还部分内部借款',
    }
  })

  sample('/fi/FiProjectCost', {
    by: ['资料员', '施工员', '材料员'],
    amount: [600, 18_000],
    values: {
      reimbursementType: ['0', '2', '4', '3'],
      reimbursementDescription: [
        '赴钢构加工厂驻厂验收的差旅费',
        '项目部打印耗材及办公用品',
        '混凝土试块及钢筋复试检测费',
        '项目部通勤车加油及过路费',
      ],
      costAccount: ['间接费/差旅交通费', '间接费/办公费', '其他直接费/检验试验费', '间接费/差旅交通费'],
      reimbursementPaymentMethod: ['1', '0', '2', '1'],
      checkBank: ['江州银行滨江支行'],
      chequeApplicant: ['苏婷婷'],
    },
  })
  refine('/fi/FiProjectCost', (cost, i) => {
    // Method 1 fills the person and bank card, method 2 the cheque number and unit; any other
    // method leaves all four empty.
    const [toPayee, byCheque] = ['1', '2'].map((method) => cost.reimbursementPaymentMethod === method)
    // The amount includes the tax, so it is divided out: 1060 holds 60 of tax.
    return {
      ...periodOf(cost),
      ...(i % 5 === 0 && { accountingPeriod: null }),
      reimbursementPerson: cost.createUser,
      amountTax: money(Number(cost.amount) - Number(cost.amount) / 1.06),
      applicationCheckNo: byCheque ? `3050${8820 + i}` : '',
      collectionUnit: byCheque ? '江州市建设工程质量检测中心' : '',
      collectionPerson: toPayee ? cost.createUser : '',
      bankCardNo: toPayee ? `621700158000${4100 + i}` : '',
    }
  })

  // Keyed by tableType; a type without an entry here would leave the refinement below no list to
  // pick from.
  const costs: Record<string, string[][]> = {
    0: [
      ['零星用工', '人工费', '合同履约成本-人工费'],
      ['临时道路碎石', '材料费', '合同履约成本-材料费'],
      ['汽车吊台班', '机械费', '合同履约成本-机械使用费'],
    ],
    1: [
      ['现场水电费', '其他费用', '合同履约成本-间接费用'],
      ['临时设施摊销', '管理费', '合同履约成本-间接费用'],
    ],
  }
  sample('/pmba/BaCostReg', { amount: [4000, 90_000] })
  refine('/pmba/BaCostReg', (cost, i) => {
    const ofKind = costs[text(cost.tableType)]
    const [name, costAccount, financeAccount] = ofKind[i % ofKind.length]
    const { year, month } = periodOf(cost)
    // The sampled includeTax serves as the net amount and is then replaced by the gross one:
    // 10,000 becomes 10,000 plus 900, or 10,900. Applying this to its own result would add the tax
    // again.
    const excludeTax = share(cost.includeTax, 1)
    const amongTax = share(excludeTax, 0.09)
    return {
      year,
      month,
      name,
      costAccount,
      financeAccount,
      excludeTax,
      amongTax,
      includeTax: plus(excludeTax, amongTax),
      costStatement: `本月${name}，票据已交财务`,
    }
  })

  sample('/fi/pmfcreservefund', {
    amount: [5000, 60_000],
    values: {
      applicantCategory: ['0', '1', '0'],
      applicationReasons: ['现场零星采购周转', '部门日常办公支出周转', '农民工临时生活费垫付'],
    },
  })
  refine('/fi/pmfcreservefund', (fund) => {
    // Rounded to the nearest thousand: 12,400 becomes 12,000, with earlier totals of 24,000 asked
    // for and 18,000 approved.
    const asked = money(Math.round(Number(fund.applicationAmount) / 1000) * 1000)
    return {
      user: fund.createUser,
      userId: fund.createUserId,
      applicationAmount: asked,
      approvedAmount: asked,
      alredayApplicationAmount: share(asked, 2),
      alreadyApprovedAmount: share(asked, 1.5),
    }
  })
}
