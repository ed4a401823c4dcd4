/*
 * Describes the registration of one collected payment against a contract. The sums so far are
 * declared through `soFar`, and what the user enters is the payment itself with its year and
 * month. Those two are joined into an accounting period: `periodChanges` is the hook for their
 * changes, and `yearMonth` gives the text.
 */
import { defineBill } from '@/bill/define'
import { amount, code, date, files, hidden, long, nameWithId, options, orStored, year } from '@/bill/kinds'
import { filteredBy, whileEditable, withoutApproval } from '@/bill/rules'
import { periodChanges, periodMonths, yearMonth } from '../../payments/accountingPeriod'
import { monthly, soFar } from '../officeContract/accounts'
import { contractSum, named } from '../officeContract/fields'
import { stillToCollect } from '../officeContract/figures'

// The period is put together from what they are called: "2026-03"
const months = periodMonths.map(({ value }) => ({ value, label: value }))
/**
 * Shared by `year` and `month`, the two inputs of the period. `yearMonth` is visible when the form
 * is not editable, so the text takes the place of the inputs there.
 */
const chosen = { visible: whileEditable, required: true }

/**
 * `year` and `month` must stay below `...monthly`, because a later key wins over one of the same
 * name in a spread.
 */
export default defineBill({
  api: '/oa/OaCollectRegistration',
  objOpt: {
    ...named,
    oppositeName: nameWithId('对方单位', 'oppositeId'),
    money: contractSum,
    amountDue: soFar('累计应收款金额'),
    amountTotalCollect: soFar('累计收款金额'),
    amountTotalUncollect: soFar('累计未收款金额'),
    ...monthly,
    year: year('年度'),
    month: orStored(options('月份', async () => months)),
    accountingPeriod: hidden,
    billDate: date('单据日期'),
    collectDate: date('收款日期'),
    collectTypeId: code('收款方式', 'payment_type', 'collectType'),
    amountThisCollect: amount('本次收款金额'),
    remark: long('备注'),
    attachment: files('附件'),
  },
  list: {
    pageSize: 10,
    smartNames: ['billDate', 'contractName', 'oppositeName', 'amountTotalUncollect'],
    filterTypes: filteredBy('collectTypeId', 'billStateId'),
    card: [
      ['contractName', 'billDate'],
      ['oppositeName', stillToCollect],
    ],
    tags: ['amountTotalUncollect', 'accountingPeriod'],
    zeroTags: true,
  },
  form: {
    returned: true,
    sections: { 本次收款: 'yearMonth' },
    required: ['contractName', 'collectDate', 'collectTypeId', 'oppositeName', 'amountThisCollect'],
    rules: {
      // The text is no part of the record: it is missed exactly while its year or month is
      yearMonth: { visible: (_, at) => !at.editable, required: (collection) => !yearMonth(collection) },
      year: chosen,
      month: chosen,
    },
    changes: periodChanges,
    dated: withoutApproval,
  },
})
