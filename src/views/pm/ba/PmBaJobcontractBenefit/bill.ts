import { defineBill } from '@/bill/define'
import { amount, code, date, fixed, shown } from '@/bill/kinds'
import { filteredBy, withoutApproval } from '@/bill/rules'
import { today } from '@/util/date'
import { contactKeys, contacts, contractFacts } from '../ownerContract/terms'

export default defineBill({
  api: '/pmba/PmBaJobcontractBenefit',
  objOpt: {
    projectName: shown('项目名称'),
    ...contractFacts,
    taxTypeId: fixed(code('计税模式', 'pm_contract_tax_type', 'taxType')),
    jobTypeId: fixed(code('承包方式', 'job_contract_method')),
    contractTotalAmount: fixed(amount('合同总价')),
    benefitDate: date('让利日期'),
    benefitMoney: amount('让利金额'),
    billDate: date('签约日期'),
    ...contacts,
    ownerPersonPhone: '建设单位联系电话',
  },
  list: {
    pageSize: 20,
    smartNames: [
      'projectName',
      'taxTypeId',
      'contractName',
      'contractCode',
      'owner',
      'ownerPerson',
      'ownerPersonPhone',
      'contractTotalAmount',
      'ourPerson',
      'ourPersonPhone',
    ],
    filterTypes: filteredBy('billStateId', 'jobTypeId'),
    card: ['projectName', ['benefitDate', 'benefitMoney']],
  },
  form: {
    returned: true,
    sections: { 让利: 'benefitDate', 联系人: 'owner' },
    required: ['projectName', 'contractName', ...contactKeys, 'benefitDate', 'benefitMoney'],
    start: (record) => {
      record.benefitDate = today()
    },
    project: { projectId: 'sealed' },
    dated: withoutApproval,
    datedLate: true,
  },
})
