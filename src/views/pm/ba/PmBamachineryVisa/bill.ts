import { defineBill } from '@/bill/define'
import { amount, code, date, long, org, shown, user } from '@/bill/kinds'
import { filteredBy, withoutApproval } from '@/bill/rules'
import { departmentOf } from '@/views/pmproject/siteRecords/siteEntries'

export default defineBill({
  api: '/pmba/PmBaMechanicalVisa',
  objOpt: {
    projectName: shown('项目名称'),
    supplier: shown('往来单位'),
    billDate: date('签约日期'),
    costType: code('费用类型', 'pm_ba_cost_type'),
    money: amount('金额'),
    visaContent: long('签证事由'),
    remark: long('备注'),
    signPerson: '签发人',
    signDate: date('签发日期'),
    signDept: org('签发部门', { signDeptId: 'orgId' }, { title: '请选择签发部门', checkType: '2' }),
    dispatchManager: user('派工项目负责人', { dispatchManagerId: 'userId' }),
    supplierManager: '分包单位负责人',
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'supplier', 'money', 'createUser'],
    filterTypes: filteredBy('costType', 'billStateId'),
    card: ['projectName', ['supplier', 'createUser']],
    tags: ['costType', 'money'],
  },
  form: {
    sections: { 签发信息: 'signPerson' },
    required: ['projectName', 'supplier', 'costType', 'signPerson', 'signDate', 'money', 'visaContent'],
    // Its project cannot be chosen here, so a visa without one limits nothing
    changes: { dispatchManager: { before: (visa) => (visa.projectId ? departmentOf(visa) : {}) } },
    project: { projectId: 'sealed' },
    dated: withoutApproval,
  },
})
