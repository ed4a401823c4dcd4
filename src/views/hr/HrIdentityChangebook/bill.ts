import { defineBill } from '@/bill/define'
import { change, changedPerson } from '../employment/fields'
import { employmentList } from '../employment/list'

/** The employees of all identity changes, one by one. A row is no document: nothing is stored from here. */
export default defineBill({
  api: '/hr/HrIdentityChangeDetail',
  processDefKey: false,
  objOpt: { ...changedPerson, ...change },
  list: {
    ...employmentList({ card: ['person', 'laborDispatchUnit'], tags: ['changeType'], smartNames: ['person'] }),
    filterTypes: {
      createTime: 20,
      gender: 30,
      degree: 30,
      contractType: 30,
      termOfContract: 30,
      isAnnualSalary: 30,
      posFullId: 40,
      changeType: 30,
      laborDispatchUnit: 30,
    },
    query: { posFullId: null },
    stamp: false,
  },
  form: { saveOrUpdate: false, sections: { 合同信息: 'isAnnualSalary', 变更信息: 'changeType' } },
})
