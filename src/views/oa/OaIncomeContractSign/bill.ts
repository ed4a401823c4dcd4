/*
 * Describes the signing of an income contract from shared groups of fields, with the shared
 * signing behaviour and income rules laid over the form.
 */
import { defineBill } from '@/bill/define'
import { nameWithId } from '@/bill/kinds'
import { customer, customerContact, heading, incomeTerms, listWith, scope, sums } from '../officeContract/fields'
import { incomeFilters, incomeRules, required, signing } from '../officeContract/signing'

/**
 * `otherCompany` is declared after `...customer` so that this definition, which also names the
 * credit code, wins over one there.
 */
export default defineBill({
  api: '/oa/OaIncomeContractSign',
  objOpt: {
    ...heading,
    ...customer,
    otherCompany: nameWithId('对方单位', 'otherCompanyId', 'supplierCreditCode'),
    ...scope,
    ...sums,
    ...incomeTerms,
  },
  list: {
    ...listWith('otherCompany'),
    smartNames: ['contractName', 'otherCompany', 'money', 'createUser', 'createTime'],
    filterTypes: incomeFilters,
    tags: ['money'],
  },
  form: {
    ...signing,
    returned: true,
    required: [...required, 'signTypeId', 'billTypeId', 'otherCompany', ...customerContact],
    rules: incomeRules,
  },
})
