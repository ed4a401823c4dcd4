import { defineBill } from '@/bill/define'
import { allFixed, date, long, shown, whether } from '@/bill/kinds'
import { agreed, attributeId, contractCode, gender, laborDispatchUnit } from '../employment/fields'
import { contractList } from '../employment/list'
import { agreedChanges, termRule, trialRules } from '../employment/terms'

export default defineBill({
  api: '/hr/HrContractSign',
  objOpt: {
    billDate: date('单据日期'),
    person: shown('合同签订人员'),
    isIdentityChange: whether('是否身份变更'),
    ...allFixed({
      idcard: '员工身份证号',
      gender,
      birthdate: date('出生日期'),
      inductionDate: date('入职日期'),
      familyAddress: '家庭住址',
      posFullName: '现任岗位',
    }),
    attributeId,
    laborDispatchUnit,
    contractCode,
    ...agreed,
    remark: long('备注'),
  },
  list: contractList(
    ['posFullName'],
    [
      'isIdentityChange',
      'gender',
      'attributeId',
      'termOfContract',
      'contractType',
      'isTrial',
      'isAnnualSalary',
      'billStateId',
      'laborDispatchUnit',
    ],
  ),
  form: {
    returned: true,
    sections: { 合同信息: 'contractCode' },
    required: ['person', 'isIdentityChange', 'contractType', 'contractStarteDate', 'isTrial'],
    rules: { ...termRule, ...trialRules },
    periods: [['trialStarteDate', 'trialEndDate']],
    changes: agreedChanges,
  },
})
