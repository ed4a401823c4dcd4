/*
 * A change to a signed spending contract, put together from field groups shared with the other
 * office contracts. The order of the spreads is the order of the fields, and a later group wins
 * where two share a key.
 */
import { defineBill } from '@/bill/define'
import { shown } from '@/bill/kinds'
import { CHOOSE_AGAIN } from '@/util/prompt'
import { heading, listWith, named, scope, spendTerms, supplier, supplierContact, typed } from '../officeContract/fields'
import { changed, changing, hasAdvance, requiredOfChange, spendCodes, spendRules } from '../officeContract/signing'

/** Required in place of their codes; choosing a code fills its label in. */
const labels = ['contractType', 'billType', 'changeType', 'advanceChargeType', 'appointmentType'] as const

export default defineBill({
  api: '/oa/OaSpendContractChange',
  objOpt: {
    ...heading,
    ...named,
    version: shown('版本号'),
    ...supplier,
    ...scope,
    ...typed,
    ...changed,
    ...spendTerms,
    depositReturn: '保修金全部返回时间',
  },
  list: {
    ...listWith('supplier'),
    smartNames: ['contractName', 'supplier', 'money', 'createTime', 'createUser'],
    filterTypes: { createTime: 20, billStateId: 30, ...spendCodes },
    tags: ['money', 'contractTypeId', 'changeTypeId'],
  },
  form: {
    ...changing,
    required: [...requiredOfChange, ...labels, 'version', 'amountTax', ...supplierContact],
    rules: {
      ...spendRules,
      // Its code counts beside the label only where there is an advance
      advanceChargeTypeId: {
        // Yields true or a message. Without an advance it passes at once; with one, a label that
        // has no code beside it gives `CHOOSE_AGAIN`. The entry stands after `spendRules` and so
        // replaces a rule of the same name there.
        valid: (change) => !hasAdvance(change) || Boolean(change.advanceChargeTypeId) || CHOOSE_AGAIN,
      },
    },
  },
})
