import { code, long, shown } from '@/bill/kinds'
import { perDevice } from '../equipment/perDevice'
import { byContractor, plannedWork, whoAndWhen } from '../equipment/work'

export default perDevice({
  api: '/pmsafe/SeEquipmentConstructionMission',
  fields: {
    billCode: shown('任务单编号'),
    applicationItems: code('施工作业申请事项', 'application_items'),
    ...plannedWork,
    taskContent: long('施工内容及说明'),
    description: long('针对性说明'),
    remarks: long('备注'),
  },
  called: '验收',
  filters: ['applicationItems'],
  devices: { tags: ['deviceState'] },
  records: { ...byContractor, tags: ['applicationItems'] },
  dates: ['billDate'],
  requiredOfAuthor: ['applicationItems'],
  form: { required: ['projectName', 'deviceKind', ...whoAndWhen, 'taskContent', 'description'] },
})
