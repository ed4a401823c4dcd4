import { defineBill } from '@/bill/define'
import { code, date, fixed, long, shown } from '@/bill/kinds'

export default defineBill({
  api: '/pmproject/PmRevokeReport',
  objOpt: {
    projectName: shown('项目名称'),
    billDate: date('拟撤销日期'),
    province: shown('项目地点'),
    state: code('项目施工状态', 'pm_project_state'),
    owner: shown('业主单位'),
    ownerPerson: shown('业主单位负责人'),
    supervise: shown('监理单位'),
    supervisePerson: shown('监理单位负责人'),
    planStartDate: fixed(date('计划开工日期')),
    planEndDate: fixed(date('计划竣工日期')),
    contractTime: shown('合同工期'),
    startDate: fixed(date('实际开工日期')),
    endDate: fixed(date('实际竣工日期')),
    actualTime: shown('实际工期'),
    situationLeadership: long('项目班子建设情况'),
    situationDevelop: long('项目人才培养情况'),
    situationSocialEffect: long('项目社会效益情况'),
    situationEconomicEffect: long('项目经济效益情况'),
    situationAchievement: long('项目进度、质量、安全、环保管理业绩'),
    situationOther: long('项目部其他成绩'),
    situationRevoke: long('撤销项目部安排'),
    remark: long('备注'),
  },
  list: {
    smartNames: ['projectName', 'billDate', 'createUser', 'createTime'],
    card: ['projectName', ['createTime', 'createUser']],
    tags: ['billDate'],
  },
  form: {
    sections: { 项目部总结: 'situationLeadership' },
    required: [
      'projectName',
      'billDate',
      'situationLeadership',
      'situationDevelop',
      'situationSocialEffect',
      'situationEconomicEffect',
      'situationAchievement',
      'situationOther',
      'situationRevoke',
    ],
  },
})
