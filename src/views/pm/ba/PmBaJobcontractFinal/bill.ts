import { defineBill } from '@/bill/define'
import { shown } from '@/bill/kinds'
import { filtersOf, rules, sections, terms } from '../ownerContract/terms'

const { billDate: _, ...current } = terms

/** Every owner contract as its changes have left it. */
export default defineBill({
  api: '/pmba/PmBaJobcontractFinal',
  processDefKey: false,
  objOpt: {
    ...current,
    versionNumber: shown('版本号'),
    changeNumber: shown('变更次数'),
    changeType: shown('变更类型'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'owner', 'money'],
    filterTypes: filtersOf(current),
    card: ['projectName', ['owner', 'money']],
    tags: ['contractTypeId', 'jobTypeId'],
    stamp: false,
    open: () => ({ operateType: 'view' }),
  },
  form: { saveOrUpdate: false, rules, sections: { ...sections, 版本: 'versionNumber' } },
})
