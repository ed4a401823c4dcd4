import { defineBill } from '@/bill/define'
import { date, long, number, shown } from '@/bill/kinds'
import { isPlainNumber } from '@/util/money'
import { projectFacts } from '../siteRecords/projectFacts'

/** The days that a report asks for, as a tag. */
const extension = (_: object, show: (key: 'applyPostpone') => string): string => {
  const days = show('applyPostpone')
  return days && `顺延 ${days}${isPlainNumber(days) ? ' 天' : ''}`
}

export default defineBill({
  api: '/pmproject/PmPostponeReport',
  objOpt: {
    billCode: shown('联系单编号'),
    ...projectFacts,
    constructionWeeks: shown('施工周数'),

    billDate: date('申请日期'),
    applyPostpone: number('申请顺延工期'),
    theme: '联系单主题',
    planStartDate: date('计划开工日期'),
    planEndDate: date('计划竣工日期'),
    applyReason: long('申请原因'),

    approveDate: date('批复日期'),
    approvePostpone: '批复顺延工期',
    approveConclusion: long('批复结论'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'applyPostpone', 'createUser', 'createTime'],
    filterTypes: { createTime: 20, projectName: 20, billStateId: 30 },
    card: ['projectName', ['createUser', 'createTime']],
    tags: [extension],
  },
  form: {
    returned: true,
    sections: { 顺延申请: 'billDate', 批复信息: 'approveDate' },
    required: ['projectName', 'billDate', 'theme', 'planStartDate', 'planEndDate', 'applyPostpone', 'applyReason'],
  },
})
