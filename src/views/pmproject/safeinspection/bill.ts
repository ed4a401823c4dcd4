import { IN_WORK } from '@/api/project/PmProjectInfo'
import { defineBill } from '@/bill/define'
import { code, date, files, fixed, long, project } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmproject/PmTechnicalDisclosure',
  objOpt: {
    projectName: project('项目名称', {}, { state: IN_WORK }),
    billDate: date('检查日期'),
    inspUser: '检查人',
    constructionOgn: code('问题类型', 'pm_sf_inspection_content'),
    problemLevel: code('安全隐患级别', 'pm_danger_level'),
    problemDescription: long('问题说明'),
    rectificationRequirement: long('整改要求'),
    rectificationDate: date('整改时限'),
    completeDate: date('整改完成时间'),
    rectificationState: code('整改状态', 'rectification_state'),
    rectificationExplain: long('整改说明'),
    scenePictures: files('现场图片'),
    rectificationPictures: fixed(files('整改后现场图片')),
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'createUser', 'createTime'],
    filterTypes: filteredBy('constructionOgn', 'problemLevel', 'rectificationState', 'billStateId'),
    card: ['projectName', ['createTime', 'createUser']],
    tags: ['constructionOgn', 'problemLevel'],
    add: true,
  },
  form: {
    returned: true,
    remove: 'delObj',
    inUse: true,
    start: (record, { post }) => {
      record.inspUser = post.user
    },
    tabs: ({ 审批记录 }) => ({ 基本信息: ['fields', 'files'], ...(审批记录 && { 审批记录 }) }),
    sections: { 整改信息: 'rectificationRequirement' },
    required: [
      'projectName',
      'constructionOgn',
      'problemLevel',
      'problemDescription',
      'rectificationRequirement',
      'rectificationDate',
      'rectificationState',
      'completeDate',
    ],
    rules: { rectificationPictures: { visible: ({ id }) => Boolean(id) } },
  },
})
