import { defineBill } from '@/bill/define'
import { code, date, lines, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { evaluationItem } from '../lawsuit/evaluationItem'
import { legal } from '../lawsuit/case'

export default defineBill({
  ...legal('LaAttorneyjudge'),
  objOpt: {
    evaluateDate: date('评价日期'),
    evaluation: code('律师评价等级', 'la_pjdj'),
    agencyCaseName: shown('代理案件'),
    name: shown('姓名'),
    practicingmark: shown('执业证号'),
    lawname: shown('律所名称'),
    businessarea: shown('业务领域'),
    servicearea: shown('服务地域'),
    phone: shown('联系方式'),
    laAttorneyjudgeDatail: lines('评价明细', evaluationItem),
  },
  list: {
    pageSize: 10,
    smartNames: [
      'evaluateDate',
      'name',
      'practicingmark',
      'phone',
      'businessarea',
      'servicearea',
      'lawname',
      'agencyCaseName',
      'createUser',
      'createTime',
    ],
    filterTypes: filteredBy('billStateId', 'evaluation'),
    card: [
      ['name', 'evaluateDate'],
      ['lawname', 'createUser'],
    ],
    tags: ['evaluation'],
  },
  form: {
    returned: true,
    dated: false,
    sections: { 律师信息: 'name' },
    required: ['evaluateDate', 'evaluation', 'laAttorneyjudgeDatail'],
    rules: { laAttorneyjudgeDatail: { message: '请至少添加一条评价明细.' } },
  },
})
