import firm from '@/views/pmproject/PmSubcontractShutdownNotice/bill'
import { lookUp } from '../portal'

export default lookUp({
  api: firm.api,
  objOpt: firm.objOpt,
  list: {
    ...firm.list!,
    smartNames: [
      'projectName',
      'creditCodeName',
      'stopResaonId',
      'projectImageProgressExplain',
      'stopSituationExplain',
      'createUser',
      'createTime',
    ],
    card: ['projectName', ['stopDate', 'supplierManager']],
    tags: ['returnWorkDate'],
    add: false,
  },
  form: { sections: firm.form?.sections },
})
