import { defineBill } from '@/bill/define'
import { date, long, project } from '@/bill/kinds'

/** All of them are searched, and none may stay empty. */
const texts = [
  'hideInspectName',
  'hideInspectPosition',
  'hideInspectBasis',
  'constructionNo',
  'designChange',
  'nationalStandard',
  'mainMaterials',
  'hideInspectContent',
  'inspectionOpinions',
  'inspectionConclusion',
  'handlingOpinions',
] as const

export default defineBill({
  api: '/pmquality/PmQualityHideProgram',
  objOpt: {
    projectName: project('项目名称'),
    billDate: date('单据日期'),
    hideInspectDate: date('隐检日期'),
    hideInspectName: '隐检项目',
    hideInspectPosition: '隐检部位',
    hideInspectBasis: '隐检依据',
    constructionNo: '施工图号',
    designChange: '设计变更',
    nationalStandard: long('国家现行相关标准'),
    mainMaterials: '主要材料',
    hideInspectContent: long('隐检内容'),
    inspectionOpinions: long('检查意见'),
    inspectionConclusion: long('检查结论'),
    handlingOpinions: long('处理意见'),
    remarks: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: ['billCode', 'projectName', ...texts, 'remarks', 'createUser'],
    card: ['projectName', ['hideInspectDate', 'createUser']],
  },
  form: { sections: { 检查情况: 'hideInspectContent' }, required: ['projectName', 'hideInspectDate', ...texts] },
})
