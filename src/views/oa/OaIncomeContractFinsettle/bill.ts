/*
 * Describes the final settlement of an income contract: the contract and both parties, the sums
 * due and collected so far, then the settlement and its outcome. The tax arithmetic is left to
 * `taxedBy`, which works from `contractMoney`.
 */
import { defineBill } from '@/bill/define'
import { files } from '@/bill/kinds'
import { withoutApproval } from '@/bill/rules'
import { closed, outcome, settlement, settlementFilters, soFar } from '../officeContract/accounts'
import { customer, customerContact, listWith, named, ourSide } from '../officeContract/fields'
import { taxedBy } from '../officeContract/figures'

/**
 * Named once because the bill and `taxedBy` must use the same address.
 */
const api = '/oa/OaIncomeContractFinsettle'

/**
 * The settlement section begins at `accountingPeriod`, so the order of the spreads decides which
 * fields fall into it.
 */
export default defineBill({
  api,
  objOpt: {
    ...named,
    ...ourSide,
    ...customer,
    ...closed,
    amountRece: soFar('累计应收'),
    amountPut: soFar('累计收款'),
    ...settlement,
    ...outcome,
    attachment: files('附件'),
  },
  list: {
    ...listWith('otherCompany'),
    smartNames: ['contractName', 'signCompany', 'money', 'createUser', 'createTime'],
    filterTypes: settlementFilters,
    tags: ['money', 'accountingPeriod'],
  },
  form: {
    ...taxedBy('contractMoney', api),
    returned: true,
    sections: { 结算信息: 'accountingPeriod' },
    required: ['contractName', ...customerContact, 'settleDate', 'amountFinsettle', 'amountFintax'],
    dated: withoutApproval,
  },
})
