import { defineBill } from '@/bill/define'
import { shown } from '@/bill/kinds'
import { heading, listWith, named, scope, spendTerms, supplier, supplierContact, typed } from '../officeContract/fields'
import { changed, changing, requiredOfChange, spendCodes, spendRules } from '../officeContract/signing'

/** The label that is stored beside a code is required with it; choosing the code anew fills it in. */
const withLabel = <K extends string>(label: K) => ({
  required: true,
  valid: (change: Record<K, string>) => Boolean(change[label]) || '请重新选择',
})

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
    required: [...requiredOfChange, 'version', 'amountTax', ...supplierContact],
    rules: {
      ...spendRules,
      contractTypeId: withLabel('contractType'),
      billTypeId: withLabel('billType'),
      changeTypeId: withLabel('changeType'),
      advanceChargeTypeId: withLabel('advanceChargeType'),
      appointmentTypeId: withLabel('appointmentType'),
    },
  },
})
