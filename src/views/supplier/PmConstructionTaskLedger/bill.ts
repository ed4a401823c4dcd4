import { get } from '@/api/client'
import { amount, code, date, files, hidden, own, percent } from '@/bill/kinds'
import { getUserInfo } from '@/store/who'
import { lookUp } from '../portal'

const api = '/supplier/PmConstructionTaskLedger'

export default lookUp({
  api,
  objOpt: {
    projectName: '项目名称',
    taskName: '任务名称',
    scheduledStartTime: date('计划开始日期'),
    scheduledEndTime: date('计划完成日期'),
    taskState: code('任务状态', 'construction_task_status'),
    schedule: percent('进度'),
    practicalStartTime: date('实际开始日期'),
    practicalEndTime: date('实际完成日期'),
    photologgingList: own('每周施工影像', () => import('./WeeklyPhotos.vue')),
    attachment: files('合同文本'),
    attachmentActual: files('生效合同文本'),
    taskId: hidden,
    owner: hidden,
    money: hidden,
    contractTypeId: hidden,
    jobTypeId: hidden,
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'taskName'],
    filterTypes: false,
    query: () => ({ supplierCreditCode: getUserInfo().creditCode }),
    fields: {
      money: amount('金额'),
      contractTypeId: code('承包方式', 'job_contract_method'),
      jobTypeId: code('承包类型', 'job_contract_type'),
    },
    card: ['projectName', ['owner', 'money']],
    tags: ['contractTypeId', 'jobTypeId'],
    stamp: false,
    open: ({ taskId }) => ({ operateType: 'view', id: taskId }),
  },
  form: {
    bare: true,
    getObj: (taskId) => get(`${api}/getByTasKId`, { taskId }),
    sections: { 任务信息: 'projectName' },
  },
})
