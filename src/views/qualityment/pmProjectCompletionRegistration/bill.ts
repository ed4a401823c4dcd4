import { defineBill } from '@/bill/define'
import { amount, code, date, files, hidden, long, number, project } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmquality/PmProjectCompletionRegistration',
  objOpt: {
    billDate: date('验收日期'),
    projectName: project('项目名称'),
    qualification: '报验单位',
    acceptanceCheckType: code('验收类型', 'acceptance_check_type'),
    floorage: number('工程规模', '13-6'),
    contractAmount: amount('合同造价'),
    actualAmount: amount('实际造价'),
    contractSchedule: '合同工期',
    actualSchedule: '实际工期',
    acceptanceCheckContent: long('验收内容'),
    acceptanceCheckResult: long('验收结果'),
    acceptanceCheckOpinion: long('验收意见'),
    remarks: long('备注'),
    attachment: files('验收资料'),
    acceptanceCheckDate: hidden,
  },
  list: {
    pageSize: 10,
    smartNames: [
      'billCode',
      'projectName',
      'actualSchedule',
      'acceptanceCheckContent',
      'acceptanceCheckResult',
      'acceptanceCheckOpinion',
      'remarks',
      'createUser',
    ],
    filterTypes: filteredBy('billStateId', 'acceptanceCheckType'),
    fields: { acceptanceCheckDate: date('验收日期') },
    card: ['projectName', ['acceptanceCheckDate', 'createUser']],
    tags: ['acceptanceCheckType'],
  },
  form: {
    sections: { 验收情况: 'acceptanceCheckContent' },
    required: [
      'projectName',
      'acceptanceCheckType',
      'floorage',
      'actualSchedule',
      'acceptanceCheckContent',
      'acceptanceCheckResult',
      'acceptanceCheckOpinion',
    ],
  },
})
