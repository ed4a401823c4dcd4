import { defineBill } from '@/bill/define'
import { allFixed, date, fillable, long } from '@/bill/kinds'
import {
  billDate,
  contractCode,
  contractDates,
  contractType,
  degree,
  engagement,
  pay,
  person,
  termOfContract,
} from '../employment/fields'
import { contractList } from '../employment/list'
import { termRule } from '../employment/terms'

export default defineBill({
  api: '/hr/HrContractRestart',
  objOpt: {
    ...allFixed({
      billDate,
      person,
      birthdate: date('出生日期'),
      major: '专业',
      degree,
      posFullName: '现任岗位',
      ...engagement,
      contractCode,
    }),
    contractType: fillable(contractType),
    ...allFixed({ termOfContract, ...contractDates }),
    ...pay,
    restartOpinion: long('返聘意见'),
  },
  list: contractList(
    ['posFullName'],
    ['billStateId', 'degree', 'attributeId', 'laborDispatchUnit', 'contractType', 'isAnnualSalary', 'termOfContract'],
  ),
  form: {
    returned: true,
    sections: { 合同信息: 'contractCode' },
    required: ['person', 'contractType', 'isAnnualSalary', 'compensation', 'contractStarteDate', 'restartOpinion'],
    rules: termRule,
  },
})
