import { defineBill } from '@/bill/define'
import { code, date, long, options, project, supplier } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { topDivisions } from '@/views/technicalment/divisions'

export default defineBill({
  api: '/pmquality/PmQualityTemplateCheck',
  objOpt: {
    projectName: project('项目名称'),
    billDate: date('验收日期'),
    divisionalWorks: options('分部工程', () => topDivisions()),
    acceptancePosition: '验收部位',
    constructionOgn: supplier('分包施工单位', { constructionOgnId: 'id' }),
    templateType: code('施工样板类型', 'template_type'),
    templateName: '样板名称',
    acceptanceSituation: long('验收情况'),
    remarks: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: [
      'billCode',
      'projectName',
      'constructionOgn',
      'templateName',
      'acceptanceSituation',
      'remarks',
      'createUser',
    ],
    filterTypes: filteredBy('billStateId', 'acceptancePosition', 'divisionalWorks', 'templateType'),
    card: ['projectName', ['templateName', 'createUser']],
    tags: ['templateType'],
  },
  form: {
    required: [
      'projectName',
      'acceptancePosition',
      'divisionalWorks',
      'constructionOgn',
      'templateType',
      'templateName',
      'acceptanceSituation',
    ],
  },
})
