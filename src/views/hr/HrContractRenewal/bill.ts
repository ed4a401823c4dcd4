import { defineBill } from '@/bill/define'
import { amount, date, fixed, long, shown, whether } from '@/bill/kinds'
import { evaluation } from '../employment/evaluation'
import { codeOrWords, contractCode, duration, engagement, pay, person, post } from '../employment/fields'
import { contractList } from '../employment/list'
import { derivedEnd, endsWithTerm, termRule } from '../employment/terms'

const evaluated = evaluation('/hr/hrdictcontractapprove', 'workPerformance')

export default defineBill({
  api: '/hr/HrContractRenewal',
  objOpt: {
    billDate: date('单据日期'),
    person,
    birthDate: fixed(date('出生日期')),
    ...post,
    orgName: shown('所在单位'),
    ...engagement,
    contractCode,
    verNumber: shown('版本号'),
    beforeContractType: codeOrWords('原合同类型', 'hr_contract_type'),
    beforeTermOfContract: codeOrWords('原合同签订年限', 'hr_term_of_contract'),
    beforeContractStarteDate: fixed(date('原合同起始日期')),
    beforeContractEndDate: fixed(date('原合同终止日期')),
    beforeIsAnnualSalary: fixed(whether('原是否年薪制')),
    beforeCompensation: fixed(amount('原薪酬')),
    isRenewal: whether('是否续签'),
    opinion: long('续签意见'),
    ...duration,
    ...pay,
    remark: long('备注'),
    hrContractRenewalEvaluateList: evaluated.field,
  },
  list: contractList(
    ['posName'],
    [
      'billStateId',
      'beforeIsAnnualSalary',
      'isRenewal',
      'attributeId',
      'contractType',
      'termOfContract',
      'isAnnualSalary',
      'laborDispatchUnit',
    ],
  ),
  form: {
    returned: true,
    sections: { 原合同信息: 'contractCode', 续签信息: 'isRenewal' },
    required: ['person', 'isRenewal', 'opinion', 'contractType'],
    rules: termRule,
    changes: {
      ...derivedEnd,
      contractType: endsWithTerm,
    },
    beside: (record, at) => evaluated.load(record.hrContractRenewalEvaluateList, at),
    waits: true,
    lines: { hrContractRenewalEvaluateList: evaluated.settings },
  },
})
