/*
 * The final settlement of a spending contract: contract and supplier, the totals so far, the
 * settlement amounts and the settlement document. Two fields are labelled 结算书签章版, one for uploaded
 * files and one for signed ones; the rules `onPaper` and `electronically` govern them separately.
 */
import { defineBill } from '@/bill/define'
import { amount, files, fixed, signed } from '@/bill/kinds'
import { withoutApproval } from '@/bill/rules'
import { closed, outcome, settlement, settlementFilters, soFar, withSupplier } from '../officeContract/accounts'
import { electronically, heading, listWith, onPaper, supplierContact } from '../officeContract/fields'
import { taxedBy } from '../officeContract/figures'

/**
 * Used for the bill and for `taxedBy`, so both address the same endpoint.
 */
const api = '/oa/OaSpendContractFinsettle'

/**
 * `signTypeId` reuses the heading's field but fixes it; it has to follow `withSupplier`, or a
 * field of that name there would win.
 */
export default defineBill({
  api,
  objOpt: {
    ...withSupplier,
    signTypeId: fixed(heading.signTypeId),

    ...closed,
    amountPayable: soFar('累计应付'),
    amountPaid: soFar('累计付款'),
    ...settlement,
    amountFinadvance: amount('预留质保金'),
    ...outcome,
    closeAccountBook: files('结算书'),
    closeAccountBookSignatureEdition: files('结算书签章版'),
    signedFiles: signed('结算书签章版'),
  },
  list: {
    ...listWith('supplier'),
    smartNames: ['contractName', 'supplier', 'money', 'createUser', 'createTime'],
    filterTypes: settlementFilters,
    tags: ['money', 'accountingPeriod'],
  },
  form: {
    ...taxedBy('contractMoney', api),
    returned: true,
    sections: { 结算信息: 'accountingPeriod' },
    required: [
      'closeAccountBook',
      'closeAccountBookSignatureEdition',
      'contractName',
      ...supplierContact,
      'settleDate',
      'amountFinsettle',
    ],
    rules: { closeAccountBookSignatureEdition: onPaper, signedFiles: electronically },
    dated: withoutApproval,
  },
})
