import { defineBill } from '@/bill/define'
import { amount, code, date, long, nameWithId, shown, yesNo } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmproject/PmOwnerVisa',
  objOpt: {
    billCode: shown('签证单号'),
    projectName: shown('项目名称'),
    ownerBillName: nameWithId('业主指令单/设计变更单', 'ownerBillId'),
    visaType: code('签证类型', 'visa_type'),
    billDate: date('提报日期'),
    happenDate: date('发生日期'),
    money: amount('签证金额'),
    projectContent: long('工程内容'),
    remark: long('备注'),
    approveOwner: yesNo('业主批复'),
    approveDate: date('批复日期'),
    approveMoney: amount('批复金额'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'visaType', 'happenDate', 'approveMoney', 'createUser'],
    filterTypes: filteredBy('visaType', 'approveOwner', 'billStateId'),
    card: ['projectName', ['approveMoney', 'createUser']],
    tags: ['visaType', 'happenDate'],
  },
  form: {
    returned: true,
    sections: { 业主批复: 'approveOwner' },
    required: [
      'projectName',
      'visaType',
      'ownerBillName',
      'happenDate',
      'billDate',
      'money',
      'approveDate',
      'approveMoney',
      'approveOwner',
    ],
  },
})
