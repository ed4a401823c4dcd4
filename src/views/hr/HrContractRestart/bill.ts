import { defineBill } from '@/bill/define'
import { date, long } from '@/bill/kinds'
import { billDate, contractCode, degree, duration, engagement, pay, person } from '../employment/fields'
import { contractList } from '../employment/list'
import { termRule } from '../employment/terms'

export default defineBill({
  api: '/hr/HrContractRestart',
  objOpt: {
    billDate,
    person,
    birthdate: date('出生日期'),
    major: '专业',
    degree,
    posFullName: '现任岗位',
    ...engagement,
    contractCode,
    ...duration,
    ...pay,
    restartOpinion: long('返聘意见'),
  },
  list: contractList(
    ['posFullName'],
    ['billStateId', 'degree', 'attributeId', 'laborDispatchUnit', 'contractType', 'isAnnualSalary', 'termOfContract'],
  ),
  form: {
    editable: false,
    sections: { 合同信息: 'contractCode' },
    required: ['person', 'contractType', 'isAnnualSalary', 'compensation', 'contractStarteDate', 'restartOpinion'],
    rules: termRule,
  },
})
