import { defineBill } from '@/bill/define'
import { code, date, files, fixed, long, pmcommon, project, shown, whether } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmproject/PmThirdPartyInspection',
  processDefKey: 'thirdinspect',
  objOpt: {
    projectName: project('项目名称', { projectCode: 'projectCode' }),
    projectCode: shown('项目编号'),
    inspectOgn: '检查部门',
    billDate: date('检查日期'),
    issuer: '签发人',
    problemDescription: long('问题说明'),
    siteData: fixed(files('检查现场资料')),
    rankOrNot: whether('检查是否排名'),
    ranking: '名次',
    rectificationTimeLimit: date('整改时限'),
    rectificationState: pmcommon(code('整改状态', 'rectification_state')),
    rectificationDate: date('整改完成时间'),
    rectificationExplain: long('整改说明'),
    rectificationData: fixed(files('整改后现场资料')),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'createUser', 'createTime'],
    filterTypes: filteredBy('rectificationState', 'billStateId', 'rankOrNot'),
    card: ['projectName', ['createTime', 'createUser']],
  },
  form: {
    returned: true,
    sections: { 整改信息: 'rectificationTimeLimit' },
    required: [
      'projectName',
      'inspectOgn',
      'issuer',
      'problemDescription',
      'siteData',
      'rankOrNot',
      'ranking',
      'rectificationTimeLimit',
      'rectificationState',
      'rectificationExplain',
      'rectificationData',
    ],
  },
})
