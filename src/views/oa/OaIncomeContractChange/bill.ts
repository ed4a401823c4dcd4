/*
 * Describes a change to an income contract, put together almost wholly from the shared contract
 * fields and the shared rules for changes.
 */
import { defineBill } from '@/bill/define'
import {
  customer,
  customerContact,
  heading,
  incomeTerms,
  listWith,
  named,
  scope,
  termsOf,
} from '../officeContract/fields'
import { changed, changing, incomeFilters, incomeRules, requiredOfChange } from '../officeContract/signing'

/**
 * `required` comes after `...changing` and replaces any list of that name in it, which is why
 * `requiredOfChange` is spread in again.
 */
export default defineBill({
  api: '/oa/OaIncomeContractChange',
  objOpt: { ...heading, ...named, ...termsOf('versionNumber'), ...customer, ...scope, ...changed, ...incomeTerms },
  list: {
    ...listWith('otherCompany'),
    smartNames: ['contractName', 'otherCompany', 'createTime', 'createUser'],
    filterTypes: incomeFilters,
    tags: ['money', 'changeTypeId'],
  },
  form: {
    ...changing,
    required: [...requiredOfChange, 'signTypeId', 'changeNumber', 'deadline', 'otherCompany', ...customerContact],
    rules: incomeRules,
  },
})
