import { relabelled } from '@/bill/kinds'
import firm from '@/views/pm/ba/PmBamachineryVisa/bill'
import { lookUp, ourSide } from '../portal'

export default lookUp({
  api: firm.api,
  objOpt: relabelled(firm.objOpt, {
    billDate: '单据日期',
    dispatchManager: '派工负责人',
    supplierManager: ourSide.supplierManager,
  }),
  list: {
    ...firm.list!,
    smartNames: ['projectName', 'billCode', 'supplier', 'signPerson', 'dispatchManager', 'supplierManager', 'money'],
    card: ['projectName', ['money', 'supplierManager']],
    tags: ['costType', 'signDate'],
  },
  form: { sections: firm.form?.sections },
})
