import { defineBill } from '@/bill/define'
import { code, date, long, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { supervision } from '../supervision'

export default defineBill({
  api: '/pmsafe/SeTechnicalDisclosure',
  objOpt: {
    billDate: date('交底日期'),
    projectName: shown('项目名称'),
    province: '项目地点',
    ...supervision,
    discloseUser: '交底人',
    branchEngineering: '分部工程',
    subitemEngineering: code('分项工程（工种）', 'subitem_engineering'),
    workPosition: '作业部位',
    disclosedUser: '被交底人',
    constructionOgn: '施工单位',
    discloseContent: long('交底内容'),
    additionalContent: long('补充内容'),
  },
  list: {
    pageSize: 20,
    smartNames: ['billDate', 'projectName', 'disclosedUser', 'constructionOgn', 'createUser'],
    filterTypes: filteredBy('billStateId', 'subitemEngineering'),
    card: ['projectName', ['constructionOgn', 'createUser']],
    tags: ['billDate', 'disclosedUser'],
  },
  form: {
    datedLate: true,
    editable: false,
    sections: { 交底信息: 'discloseUser' },
    required: [
      'projectName',
      'province',
      'constructionWeeks',
      'supervise',
      'supervisePerson',
      'discloseUser',
      'branchEngineering',
      'subitemEngineering',
      'workPosition',
      'disclosedUser',
      'constructionOgn',
      'discloseContent',
      'additionalContent',
    ],
  },
})
