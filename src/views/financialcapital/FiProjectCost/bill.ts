import { defineBill } from '@/bill/define'
import { amount, code, date, files, fixed, long, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { period, showPeriod } from '../../payments/accountingPeriod'

const paidBy = (method: string) => ({
  required: (cost: { reimbursementPaymentMethod: string }) => cost.reimbursementPaymentMethod === method,
})
const [toPayee, byCheque] = [paidBy('1'), paidBy('2')]

export default defineBill({
  api: '/fi/FiProjectCost',
  objOpt: {
    billCode: shown('报销单号'),
    projectName: shown('项目名称'),
    ...period,
    costAccount: '成本科目',
    billDate: date('单据日期'),
    reimbursementType: code('费用报销类型', 'reimbursement_type'),
    reimbursementPerson: '报销人',
    amount: amount('报销金额'),
    amountTax: amount('税额'),
    reimbursementDescription: long('报销说明'),
    reimbursementPaymentMethod: code('报销支付方式', 'reimbursement_payment_method'),
    applicationCheckNo: '支票号',
    chequeApplicant: '支票申请人',
    checkBank: '支票所属银行',
    collectionUnit: '收款单位',
    collectionPerson: '收款人',
    bankCardNo: '收款账户',
    attachmentReimbursementVoucher: fixed(files('报销凭证')),
    attachmentBeneficiaryInformation: fixed(files('收款人资料')),
  },
  list: {
    pageSize: 10,
    smartNames: ['amount', 'createUser', 'createTime'],
    filterTypes: filteredBy('reimbursementType', 'reimbursementPaymentMethod', 'billStateId'),
    query: { tableType: '0' },
    card: [
      ['reimbursementType', 'createTime'],
      ['amount', 'createUser'],
    ],
    tags: ['reimbursementPaymentMethod'],
  },
  form: {
    beside: showPeriod,
    sections: { 支付信息: 'reimbursementPaymentMethod' },
    required: [
      'reimbursementType',
      'reimbursementPerson',
      'reimbursementPaymentMethod',
      'amount',
      'amountTax',
      'costAccount',
      'reimbursementDescription',
      'chequeApplicant',
      'checkBank',
      'attachmentReimbursementVoucher',
    ],
    rules: {
      applicationCheckNo: byCheque,
      collectionPerson: toPayee,
      bankCardNo: toPayee,
      attachmentBeneficiaryInformation: toPayee,
    },
  },
})
