/*
 * The standing book of spending contracts: a list and form without approval or saving, made from
 * the shared standing-book parts and the terms of the contract.
 */
import { defineBill } from '@/bill/define'
import { relabelled } from '@/bill/kinds'
import { coded } from '@/bill/rules'
import { electronically, onPaper, spendTerms, supplier, termsOf } from '../officeContract/fields'
import { form, heading, list, standing } from '../officeContract/standingBook'

/**
 * `termsOf` is called repeatedly because each spread puts its fields at that place in the order.
 * `rules` after `...form` replaces that form's rules as a whole; nothing is merged.
 */
export default defineBill({
  api: '/oa/OaSpendContractStandbook',
  processDefKey: false,
  objOpt: relabelled(
    {
      ...heading,
      ...termsOf('contractTypeId'),
      ...supplier,
      ...standing,
      ...termsOf('taxTypeId', 'valuationTypeId'),
      ...spendTerms,
      ...termsOf('signedFiles'),
    },
    { valuationTypeId: '计价方式', depositReturn: '保修金全部返回时间(年)' },
  ),
  list: {
    ...list,
    smartNames: ['contractName', 'supplier', 'createUser', 'money'],
    filterTypes: {
      ...list.filterTypes,
      ...coded('labourCostsAdjust', 'mainMaterialAdjust', 'appointmentTypeId', 'depositTypeId'),
    },
    card: ['contractName', 'supplier'],
    tags: ['money', 'contractTypeId'],
  },
  form: { ...form, saveOrUpdate: false, rules: { attachmentActual: onPaper, signedFiles: electronically } },
})
