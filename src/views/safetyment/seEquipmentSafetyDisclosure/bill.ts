import { code, date, fixed, long } from '@/bill/kinds'
import { perDevice } from '../equipment/perDevice'
import { byContractor, plannedWork, whoAndWhen } from '../equipment/work'

export default perDevice({
  api: '/pmsafe/SeEquipmentSafetyDisclosure',
  fields: {
    stopworkDate: fixed(date('停工日期')),
    acceptanceType: code('验收类型', 'acceptance_type'),
    disclosureType: code('施工作业申请事项', 'application_items'),
    missionCode: '任务单编号',
    disclosure: '交底人',
    disclosureDate: date('交底日期'),
    ...plannedWork,
    taskContent: long('施工内容及说明'),
    description: long('针对性说明'),
    safetyDisclosure: long('安全交底对象'),
    remarks: long('备注'),
  },
  called: '验收',
  names: { device: 'disclosure', records: 'disclosureRecord', record: 'recordList' },
  filters: ['acceptanceType', 'disclosureType'],
  devices: { tags: ['deviceState'] },
  records: { ...byContractor, tags: ['disclosureType'] },
  dates: ['billDate'],
  form: {
    required: [
      'projectName',
      'disclosureType',
      'missionCode',
      'disclosure',
      'disclosureDate',
      ...whoAndWhen,
      'taskContent',
      'description',
      'safetyDisclosure',
    ],
    rules: { disclosureType: { message: '交底类型必须填写' } },
  },
})
