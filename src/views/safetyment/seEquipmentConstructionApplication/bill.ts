import { code, date, long } from '@/bill/kinds'
import { perDevice } from '../equipment/perDevice'
import { byContractor, operators, plannedWork, whoAndWhen } from '../equipment/work'
import { lineOnPage } from '../lineOnPage'

export default perDevice({
  api: '/pmsafe/SeEquipmentConstructionApplication',
  fields: {
    applicationDate: date('申请日期'),
    applicationItems: code('施工作业申请事项', 'application_items'),
    ...plannedWork,
    releaseDate: date('下达时间'),
    taskContent: long('任务内容'),
    details: operators,
  },
  called: '申请',
  filters: ['applicationItems'],
  devices: { tags: ['deviceState'] },
  records: byContractor,
  dates: ['applicationDate', 'billDate'],
  lacking: '不能为空',
  form: {
    required: [
      'projectName',
      'applicationDate',
      'applicationItems',
      'deviceKind',
      'deviceModel',
      ...whoAndWhen,
      'releaseDate',
      'taskContent',
    ],
    lines: { details: { ...lineOnPage, add: true } },
  },
})
