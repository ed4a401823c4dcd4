/** What the documents about work on a device share: who does it, when, and with whom. */
import type { List, RecordOf } from '@/bill/define'
import { date, lines } from '@/bill/kinds'

export const contractor = { constructionOgn: '施工单位', constructionUser: '施工单位负责人' }
export const plannedWork = { ...contractor, startDate: date('计划开始施工日期'), endDate: date('计划结束施工日期') }
export const whoAndWhen = ['constructionOgn', 'constructionUser', 'startDate', 'endDate'] as const

export const operators = lines('操作人员', {
  workType: '工种',
  name: '姓名',
  idcard: '身份证号',
  sex: '性别',
  workCode: '操作证号',
})

export const byContractor = {
  smartNames: ['constructionOgn', 'createUser', 'createTime'],
  card: ['constructionOgn', ['createUser', 'createTime']],
} satisfies Partial<List<RecordOf<typeof contractor>>>
