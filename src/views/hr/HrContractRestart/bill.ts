import { defineBill } from '@/bill/define'
import { allFixed, date, long } from '@/bill/kinds'
import { asOfToday } from '@/bill/rules'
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
import { onlyGaps } from '../employment/onlyGaps'
import { termRule } from '../employment/terms'

export default onlyGaps(
  defineBill({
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
      contractType,
      ...allFixed({ termOfContract, ...contractDates }),
      ...pay,
      restartOpinion: long('返聘意见'),
    },
    list: contractList(
      ['posFullName'],
      ['billStateId', 'degree', 'attributeId', 'laborDispatchUnit', 'contractType', 'isAnnualSalary', 'termOfContract'],
    ),
    form: {
      defaults: asOfToday('billDate'),
      sections: { 合同信息: 'contractCode' },
      required: ['person', 'contractType', 'isAnnualSalary', 'compensation', 'contractStarteDate', 'restartOpinion'],
      rules: termRule,
    },
  }),
)
