import { defineBill } from '@/bill/define'
import { date, files, long, shown } from '@/bill/kinds'
import { isFill } from '@/bill/rules'
import { contractCode, duration, engagement, pay, person, post } from '../employment/fields'
import { contractList } from '../employment/list'
import { derivedEnd, termRule } from '../employment/terms'

/** Its creator says what changes; the dates are set by the approver of the second node. */
export default defineBill({
  api: '/hr/HrContractChange',
  objOpt: {
    billDate: date('单据日期'),
    person,
    ...post,
    orgName: shown('所在单位'),
    ...engagement,
    contractCode,
    ...duration,
    ...pay,
    changes: long('变更事项'),
    remark: long('备注'),
    attachment: files('附件'),
  },
  list: contractList(
    ['posName'],
    ['billStateId', 'attributeId', 'contractType', 'isAnnualSalary', 'termOfContract', 'laborDispatchUnit'],
  ),
  form: {
    returned: true,
    sections: { 合同信息: 'contractCode' },
    required: ['person'],
    rules: {
      ...termRule,
      contractStarteDate: { editable: isFill() },
      contractEndDate: { editable: isFill() },
      attachment: { editable: (record, at) => at.editable || isFill()(record, at) },
    },
    changes: derivedEnd,
  },
})
