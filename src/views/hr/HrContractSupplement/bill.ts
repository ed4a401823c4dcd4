import { defineBill } from '@/bill/define'
import { allFixed, date, long, shown } from '@/bill/kinds'
import { billDate, contractCode, duration, engagement, person, post, trialDates } from '../employment/fields'
import { contractList } from '../employment/list'
import { hasTerm } from '../employment/terms'

export default defineBill({
  api: '/hr/HrContractSupplement',
  objOpt: {
    billDate,
    person,
    unit: shown('所在单位'),
    ...post,
    ...engagement,
    contractCode,
    ...allFixed({ ...duration, ...trialDates, supplementValidDate: date('协议有效期日期') }),
    supplementContent: long('补充协议内容'),
  },
  list: contractList(
    ['unit', 'posName'],
    ['billStateId', 'attributeId', 'termOfContract', 'contractType', 'laborDispatchUnit'],
  ),
  form: {
    returned: true,
    sections: { 合同信息: 'contractCode', 补充协议: 'supplementValidDate' },
    required: ['person', 'supplementContent'],
    rules: { termOfContract: { required: (record) => !record.id || hasTerm(record) } },
  },
})
