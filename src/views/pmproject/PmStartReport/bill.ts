import { defineBill } from '@/bill/define'
import { code, date, fixed, long, pmcommon, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { projectFacts } from '../siteRecords/projectFacts'

export default defineBill({
  api: '/pmproject/PmStartReport',
  objOpt: {
    ...projectFacts,
    modelLine: shown('项目产品线'),
    manage: shown('管理公司'),
    qualificationId: fixed(pmcommon(code('资质使用', 'pm_contract_qualification'))),
    contractTime: shown('合同工期'),
    planStartDate: fixed(date('计划开工日期')),
    planEndDate: fixed(date('计划竣工日期')),

    billDate: date('上报日期'),
    startDate: date('实际开工日期'),
    licenseNo: '施工许可证编号',
    licenseDate: date('施工许可证日期'),

    situationReady: long('准备工作情况'),
    problem: long('存在问题'),
    situationBlueprint: long('图纸会审情况'),
    situationTechnology: long('技术交底情况'),
    situationSecurity: long('安全协议签订情况'),
    situationSpecial: long('专项方案编制情况'),
    situationArrangement: long('施工组织设计'),
    situationRevoke: long('撤销项目部安排'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'startDate', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'qualificationId'),
    card: ['projectName', ['createUser', 'createTime']],
    tags: ['startDate'],
  },
  form: {
    returned: true,
    sections: { 开工信息: 'billDate', 准备情况: 'situationReady' },
    required: [
      'billDate',
      'projectName',
      'licenseNo',
      'licenseDate',
      'startDate',
      'situationReady',
      'problem',
      'situationBlueprint',
      'situationTechnology',
      'situationSecurity',
      'situationSpecial',
      'situationArrangement',
      'situationRevoke',
    ],
  },
})
