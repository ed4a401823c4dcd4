import { defineBill } from '@/bill/define'
import { amount, files, fixed, signed } from '@/bill/kinds'
import { withoutApproval } from '@/bill/rules'
import { closed, outcome, settlement, settlementFilters, soFar } from '../officeContract/accounts'
import {
  electronically,
  heading,
  listWith,
  named,
  onPaper,
  ourSide,
  supplier,
  supplierContact,
  termsOf,
} from '../officeContract/fields'
import { taxedBy } from '../officeContract/figures'

const api = '/oa/OaSpendContractFinsettle'

export default defineBill({
  api,
  objOpt: {
    ...named,
    ...termsOf('contractTypeId'),
    signTypeId: fixed(heading.signTypeId),
    ...ourSide,
    ...supplier,
    ...closed,
    amountPayable: soFar('累计应付'),
    amountPaid: soFar('累计付款'),
    ...settlement,
    amountFinadvance: amount('预留质保金'),
    ...outcome,
    closeAccountBook: fixed(files('结算书')),
    closeAccountBookSignatureEdition: fixed(files('结算书签章版')),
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
