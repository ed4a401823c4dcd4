/*
 * Describes the standing book of income contracts: shared fields are joined first, then
 * `relabelled` gives three of them other labels.
 */
import { defineBill } from '@/bill/define'
import { date, hidden, relabelled } from '@/bill/kinds'
import { customer, incomeTerms } from '../officeContract/fields'
import { form, heading, list, standing } from '../officeContract/standingBook'

/**
 * `details` is hidden, yet the check counts it: one line passes, while an empty or missing list
 * gives the message.
 */
export default defineBill({
  api: '/oa/OaIncomeContractStandbook',
  objOpt: relabelled(
    { ...heading, billDate: date('单据日期'), ...customer, ...standing, ...incomeTerms, details: hidden },
    { otherCompany: '对方签约单位', otherManagerPhone: '对方责任人电话', advanceChargeTypeRatio: '预付款担保比例(%)' },
  ),
  list: {
    ...list,
    smartNames: ['contractName', 'otherCompany', 'money'],
    card: ['contractName', 'otherCompany'],
    tags: ['money'],
  },
  form: {
    ...form,
    required: ['attachment', 'attachmentActual'],
    checks: [({ details }) => details?.length > 0 || '请至少添加一条明细'],
  },
})
