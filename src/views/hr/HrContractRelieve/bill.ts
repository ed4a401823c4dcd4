import { defineBill } from '@/bill/define'
import { allFixed, date, long } from '@/bill/kinds'
import {
  billDate,
  codeOrWords,
  contractCode,
  contractDates,
  contractType,
  engagement,
  person,
  post,
} from '../employment/fields'
import { employmentList } from '../employment/list'

export default defineBill({
  api: '/hr/HrContractRelieve',
  objOpt: {
    ...allFixed({
      billDate,
      person,
      idcard: '身份证号',
      education: codeOrWords('学历', 'hr_degree'),
      major: '专业',
      ...post,
      orgName: '所在单位',
      ...engagement,
      contractCode,
      contractType,
      ...contractDates,
      relieveDate: date('解除日期'),
      leaveProcedureDate: date('离职手续办理日期'),
    }),
    relieveReason: long('解除原因'),
  },
  list: employmentList({
    card: ['person', 'posFullName'],
    tags: ['attributeId', 'contractType'],
    smartNames: ['person', 'posName'],
    coded: ['billStateId', 'education', 'contractType', 'attributeId', 'laborDispatchUnit'],
  }),
  form: {
    returned: true,
    sections: { 合同信息: 'contractCode', 解除信息: 'relieveDate' },
    required: ['person', 'relieveDate', 'leaveProcedureDate', 'relieveReason'],
  },
})
