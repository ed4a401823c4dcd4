import { defineBill } from '@/bill/define'
import { date, hidden, lines, long } from '@/bill/kinds'
import { agreed, attributeId, degree, laborDispatchUnit, person } from '../employment/fields'
import { employmentList } from '../employment/list'
import { agreedChanges, dispatchRule, termRule, trialRules } from '../employment/terms'

/** One set of terms that several employees sign. */
export default defineBill({
  api: '/hr/HrContractSignBatch',
  objOpt: {
    billDate: date('单据日期'),
    attributeId,
    laborDispatchUnit,
    ...agreed,
    remark: long('备注'),
    verNumber: hidden,
    hrContractSignBatchDetailList: lines('人员信息', {
      person,
      birthDate: date('出生日期'),
      phoneMobile: '联系电话',
      degree,
      school: '毕业院校',
      major: '专业',
      posFullName: '岗位',
    }),
  },
  list: employmentList({
    card: ['attributeId', 'laborDispatchUnit'],
    tags: ['contractType', 'termOfContract', 'verNumber'],
    smartNames: [],
    coded: [
      'billStateId',
      'attributeId',
      'contractType',
      'laborDispatchUnit',
      'isAnnualSalary',
      'termOfContract',
      'isTrial',
    ],
  }),
  form: {
    returned: true,
    sections: { 合同信息: 'contractType' },
    required: [
      'attributeId',
      'contractType',
      'isAnnualSalary',
      'compensation',
      'contractStarteDate',
      'isTrial',
      'hrContractSignBatchDetailList',
    ],
    rules: { ...dispatchRule, ...termRule, ...trialRules },
    periods: [['trialStarteDate', 'trialEndDate']],
    changes: agreedChanges,
  },
})
