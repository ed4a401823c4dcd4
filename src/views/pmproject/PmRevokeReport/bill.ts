import { defineBill } from '@/bill/define'
import { code, date, fixed, long, shown } from '@/bill/kinds'
import { projectFacts } from '../siteRecords/projectFacts'

export default defineBill({
  api: '/pmproject/PmRevokeReport',
  objOpt: {
    ...projectFacts,
    state: fixed(code('项目施工状态', 'pm_project_state')),
    planStartDate: fixed(date('计划开工日期')),
    planEndDate: fixed(date('计划竣工日期')),
    contractTime: shown('合同工期'),
    startDate: fixed(date('实际开工日期')),
    endDate: fixed(date('实际竣工日期')),
    actualTime: shown('实际工期'),

    billDate: date('拟撤销日期'),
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
    pageSize: 20,
    smartNames: ['projectName', 'billDate', 'createUser', 'createTime'],
    card: ['projectName', ['createTime', 'createUser']],
    tags: ['billDate'],
  },
  form: {
    returned: true,
    sections: { 撤销与总结: 'billDate' },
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
