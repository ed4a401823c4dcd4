/*
 * The signing of a spending contract, assembled from the shared contract fields, with the form
 * behaviour of `signing` and the rules of `spendRules`.
 */
import { defineBill } from '@/bill/define'
import { fillable, supplier as pickSupplier } from '@/bill/kinds'
import { heading, listWith, scope, spendTerms, sums, supplier, supplierContact, typed } from '../officeContract/fields'
import { required, signing, spendCodes, spendRules } from '../officeContract/signing'

/**
 * `supplier` is declared again after its group so that the fillable picker replaces the one there;
 * placed before the spread, it would lose. `contractTypeId` after `spendCodes` likewise settles
 * its own filter number.
 */
export default defineBill({
  api: '/oa/OaSpendContractSign',
  objOpt: {
    ...heading,
    ...supplier,
    supplier: fillable(pickSupplier('供方单位', { supplierId: 'id', supplierCreditCode: 'creditCode' })),
    ...scope,
    ...typed,
    ...sums,
    ...spendTerms,
  },
  list: {
    ...listWith('supplier'),
    smartNames: ['contractName', 'supplier', 'money', 'createUser', 'createTime'],
    filterTypes: { billStateId: 30, createTime: 20, ...spendCodes, contractTypeId: 30 },
    tags: ['money', 'contractTypeId'],
  },
  form: {
    ...signing,
    returned: true,
    required: [...required, 'signTypeId', 'billTypeId', 'contractTypeId', 'amountTax', 'supplier', ...supplierContact],
    rules: spendRules,
  },
})
