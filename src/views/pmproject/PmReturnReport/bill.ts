import { defineBill } from '@/bill/define'
import { code, date, fixed, hidden, long, shown } from '@/bill/kinds'

export default defineBill({
  api: '/pmproject/PmReturnReport',
  objOpt: {
    projectName: shown('项目名称'),
    billDate: date('上报日期'),
    province: shown('项目地点'),
    owner: shown('业主单位'),
    ownerPerson: shown('业主单位负责人'),
    supervise: shown('监理单位'),
    supervisePerson: shown('监理单位负责人'),
    stopResaonId: fixed(code('停工原因', 'pm_stop_reason', 'stopReason')),
    // The server filters the reason under this name
    stopReasonId: hidden,
    stopDate: fixed(date('停工日期')),
    returnDate: date('复工日期'),
    situationReturn: long('复工说明'),
    returnRange: long('复工范围'),
  },
  list: {
    smartNames: ['projectName', 'returnDate', 'createUser', 'createTime'],
    filterTypes: { createTime: 20, billStateId: 30, stopReasonId: 30 },
    card: ['projectName', ['createUser', 'createTime']],
    tags: ['returnDate'],
  },
  form: {
    sections: { 复工信息: 'stopResaonId' },
    required: ['billDate', 'projectName', 'returnDate'],
  },
})
