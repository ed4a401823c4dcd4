import { defineBill } from '@/bill/define'
import { code, date, reworked, whether } from '@/bill/kinds'
import { evaluation } from '../employment/evaluation'
import { attributeId, billDate, contractCode, contractType, gender, jobGradeName, person } from '../employment/fields'
import { employmentList } from '../employment/list'

const EMPLOYED = '1'
const evaluated = evaluation('/hr/hrdictretreatapprove', 'remark')

export default defineBill({
  api: '/hr/HrPersonDeparture',
  objOpt: {
    billDate,
    person,
    attributeId,
    idcard: '身份证号',
    phoneMobile: '联系方式',
    gender,
    birthdate: date('出生日期'),
    beforePos: '离职前岗位',
    jobGradeName: jobGradeName('职级'),
    contractCode,
    contractType,
    contractStateId: code('合同状态', 'hr_person_contract_state'),
    departureTypeId: reworked(code('离职类型', 'hr_personState'), {
      entries: (states) => states.filter(({ value }) => value !== EMPLOYED),
    }),
    departureDate: date('拟离职日期'),
    realDepartureDate: date('实际离职日期'),
    departureFormalit: whether('离职手续办理'),
    hrPersonDepartureDetailList: evaluated.field,
  },
  list: employmentList({
    card: ['person', 'beforePos'],
    tags: ['attributeId', 'departureTypeId'],
    smartNames: ['person', 'beforePos'],
    coded: [
      'billStateId',
      'attributeId',
      'gender',
      'departureTypeId',
      'rank',
      'contractStateId',
      'isApproval',
      'departureFormalit',
      'jobGradeName',
    ],
  }),
  form: {
    editable: false,
    sections: { 合同信息: 'contractCode', 离职信息: 'departureTypeId' },
    required: ['person', 'departureTypeId', 'departureDate', 'realDepartureDate', 'departureFormalit'],
    beside: (record, at) => evaluated.load(record.hrPersonDepartureDetailList, at),
    waits: true,
    lines: { hrPersonDepartureDetailList: evaluated.settings },
  },
})
