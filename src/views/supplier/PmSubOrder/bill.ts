import firm from '@/views/pmproject/PmSubOrder/bill'
import { lookUp } from '../portal'

export default lookUp({
  api: firm.api,
  processDefKey: 'PmSubOrder',
  objOpt: firm.objOpt,
  list: {
    ...firm.list!,
    smartNames: ['projectName', 'money', 'dispatchingPerson', 'signPerson', 'workContent', 'remark', 'createUser'],
    card: ['projectName', ['money', 'dispatchingPerson']],
    add: false,
  },
})
