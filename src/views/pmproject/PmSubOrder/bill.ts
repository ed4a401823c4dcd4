import { IN_WORK } from '@/api/project/PmProjectInfo'
import { defineBill } from '@/bill/define'
import { amount, code, date, files, hidden, long, project, shown, supplier, user } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { admittedSuppliers, departmentOf } from '../siteRecords/siteEntries'

export default defineBill({
  api: '/pmproject/PmSubOrder',
  objOpt: {
    billCode: shown('指令单号'),
    billDate: date('签发日期'),
    projectName: project('项目名称'),
    creditCodeName: supplier('分包单位', { creditCode: 'creditCode' }),
    costType: code('费用类型', 'pm_ba_cost_type'),
    money: amount('预估金额'),
    dispatchingPerson: user('派工项目负责人', { dispatchingPersonId: 'userId' }),
    signPerson: '签发人',
    workContent: long('作业内容'),
    remark: long('备注'),
    attachment: files('附件'),
    userId: hidden,
  },
  list: {
    pageSize: 20,
    smartNames: ['billDate', 'projectName', 'money', 'createUser'],
    filterTypes: filteredBy('costType', 'billStateId'),
    card: ['projectName', ['money', 'createUser']],
    tags: ['costType', 'billDate'],
    add: true,
  },
  form: {
    returned: true,
    remove: 'delObjs',
    start: (record, { post }) => {
      // The server keeps the name under this key
      record.userId = post.user
    },
    required: ['projectName', 'creditCodeName', 'costType', 'money', 'dispatchingPerson', 'signPerson', 'billDate'],
    changes: {
      projectName: { before: () => ({ state: IN_WORK }), clears: ['creditCodeName', 'dispatchingPerson'] },
      creditCodeName: { before: admittedSuppliers },
      dispatchingPerson: { before: departmentOf },
    },
  },
})
