import { SupplierTodoTask } from '@/api/supplier/records'
import { date, long, options } from '@/bill/kinds'
import { lookUp, whenCounted, where } from '../portal'

/** The only state whose meaning is known. */
export const DONE = '1'

export default lookUp(
  {
    api: '/supplier/SupplierTodoTask',
    objOpt: {
      projectName: '项目名称',
      taskName: '任务名称',
      state: options('整改状态', async ({ state }) => [
        { value: String(state), label: String(state) === DONE ? '已整改' : '待整改' },
      ]),
      createEntName: '总包单位',
      executeUserName: '现场负责人',
      issueTime: date('发布日期'),
      completeTime: '完成时限（天）',
      completeLimit: '完成期限',
      nonconformities: long('不合格事项'),
      rectificationRequirement: long('整改要求'),
      result: '复核结论',
    },
    list: {
      pageSize: 10,
      smartNames: ['projectName', 'createEntName', 'executeUserName', 'state', 'issueTime'],
      filterTypes: { issueTime: 20, state: 30 },
      query: whenCounted(where('state', 'not', DONE)),
      card: [
        ['projectName', 'issueTime'],
        ['taskName', 'executeUserName'],
      ],
      tags: ['completeLimit', 'completeTime'],
    },
    form: { bare: true },
  },
  SupplierTodoTask,
)
