import { findTransferBill, listed, type TransferBill } from '@/api/fi/transferBills'
import { defineBill } from '@/bill/define'
import { amount, code, date, hidden, long, org, projectOnly, record } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { isMore, totalAmount } from '@/util/money'

/** What the record holds of its loan besides the number; of another one it is wrong. */
const ofLoan = ['toLoanId', 'loanDate', 'loanAmount', 'amountRepaid', 'amountToBeRepaid'] as const

export default defineBill({
  api: '/pmba/FiInternalLoanReturn',
  objOpt: {
    repaymentType: code('还贷类型', 'repayment_type'),
    applicationProjectName: projectOnly('申请项目', {
      applicationProjectId: 'id',
      applicationProjectCode: 'projectCode',
      applicationOgnId: 'ognId',
      applicationOgn: 'ognName',
    }),
    applicationOgn: org('申请单位', { applicationOgnId: 'orgId' }),
    toLoanCode: record<TransferBill>('billCode', {
      ...listed,
      note: { receivedAmount: amount('已收到'), repaidAmount: amount('已归还') },
    })('借贷编号'),
    returnDate: date('归还日期'),
    returnAmount: amount('本次归还金额'),
    billDate: date('单据日期'),
    remark: long('备注'),
    toLoanId: hidden,
    loanDate: hidden,
    loanAmount: hidden,
    amountRepaid: hidden,
    amountToBeRepaid: hidden,
  },
  list: {
    pageSize: 10,
    smartNames: ['returnDate', 'applicationProjectName', 'returnAmount', 'createUser'],
    filterTypes: filteredBy('repaymentType', 'toLoanCode', 'billStateId'),
    card: ['applicationProjectName', ['returnAmount', 'createUser']],
    tags: ['repaymentType', 'returnDate'],
  },
  form: {
    required: ['repaymentType', 'returnDate', 'applicationProjectId', 'toLoanCode', 'returnAmount'],
    rules: { attachment: { visible: false } },
    changes: {
      repaymentType: { clears: ['toLoanCode', ...ofLoan] },
      applicationProjectName: { clears: ['toLoanCode', ...ofLoan] },
      toLoanCode: {
        before: ({ applicationProjectId, repaymentType }) =>
          applicationProjectId && repaymentType
            ? { query: { projectId: applicationProjectId, repaymentType } }
            : '请先选择还贷类型和申请项目',
        clears: [...ofLoan],
        // Not every list of loans names their ids
        after(record, _, { id }) {
          if (id) record.toLoanId = String(id)
        },
      },
    },
    checks: [
      // A loan that the server does not list is left to it
      async ({ repaymentType, applicationProjectId: projectId, toLoanCode: billCode, returnAmount }) => {
        const loan = await findTransferBill({ repaymentType, projectId, billCode })
        return loan && isMore(totalAmount([loan.repaidAmount, returnAmount]), loan.receivedAmount)
          ? '已还金额 + 本次申请金额不能大于累计收到金额'
          : undefined
      },
    ],
  },
})
