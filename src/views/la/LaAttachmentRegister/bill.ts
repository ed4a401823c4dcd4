import { defineBill } from '@/bill/define'
import { allFixed, code, date, fixed, hidden, long, relabelled, shown } from '@/bill/kinds'
import { frozenAccount, thawing } from '../lawsuit/frozenAccount'
import { legal } from '../lawsuit/case'
import { caseRef } from '../lawsuit/preservation'

export default defineBill({
  ...legal('LaAttachmentRegister'),
  objOpt: {
    billCode: shown('单据编号'),
    billDate: date('单据日期'),
    ...relabelled(frozenAccount, { affiliatedUnit: '账户所属单位', bankName: '开户银行全称' }),
    executiveUnit: '保全申请人',
    executiveCode: '执保案号',
    remarks: long('备注'),
    attachmentStatus: fixed(code('保全状态', 'preservation_status')),
    ...allFixed(thawing),
    ...caseRef,
    affiliatedBankLabel: hidden,
    accountTypeLabel: hidden,
    attachmentStatusLabel: hidden,
  },
  list: {
    pageSize: 10,
    smartNames: ['billState', 'executiveUnit', 'executiveCode', 'lawcaseCode', 'crimeDate', 'caseNo'],
    card: [
      ['accountName', 'billDate'],
      ['bankAccount', 'createUser'],
    ],
    tags: ['affiliatedBankLabel', 'accountTypeLabel', 'attachmentStatusLabel'],
  },
  form: {
    returned: true,
    dated: false,
    sections: { 案件信息: 'caseName' },
    required: ['bankAccount', 'freezeDate', 'frozenAmount', 'startDate', 'endDate'],
  },
})
