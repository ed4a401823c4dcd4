import { lookUp } from '../portal'

export default lookUp({
  api: '/supplier/SupplierPerformEvaluation',
  objOpt: {
    ownerName: '业主单位',
    projectName: '项目名称',
    totalScore: '评价总分',
    evaluationItem: '评价项目',
    evaluationContent: '评价内容',
    standardScore: '标准分值',
    evaluationScore: '评价得分',
  },
  list: {
    pageSize: 10,
    orderBy: [],
    smartNames: [
      'billCode',
      'ownerName',
      'projectName',
      'totalScore',
      'evaluationItem',
      'evaluationContent',
      'standardScore',
      'evaluationScore',
    ],
    filterTypes: { createTime: 20 },
    card: [
      ['projectName', 'ownerName'],
      ['evaluationItem', 'evaluationScore'],
    ],
    tags: ['evaluationContent'],
    open: false,
  },
})
