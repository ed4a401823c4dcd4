import { code, date, hidden, long } from '@/bill/kinds'
import { whileLoading } from '@/platform/dialog'
import { checkLines, concluded } from '../equipment/checks'
import { perDevice } from '../equipment/perDevice'
import { byContractor, contractor, whoAndWhen } from '../equipment/work'
import { followType, hasItems } from './items'

export default perDevice({
  api: '/pmsafe/SeEquipmentAcceptanceCheck',
  fields: {
    acceptanceType: code('验收类型', 'acceptance_type'),
    checkDate: date(' 验收日期'),
    acceptanceUser: '验收人',
    ...contractor,
    startDate: date('施工开始日期'),
    endDate: date('施工完成日期'),
    acceptanceContent: long('验收内容'),
    inspectId: hidden,
    details: checkLines,
  },
  called: '验收',
  filters: ['acceptanceType'],
  devices: { smartNames: ['projectName', 'positionNumber'], tags: ['deviceState'] },
  records: { ...byContractor, query: ({ query }) => ({ deviceMobilizationId: query.deviceMobilizationId }) },
  dates: ['checkDate'],
  requiredOfAuthor: ['acceptanceUser', 'acceptanceType', 'acceptanceContent'],
  form: {
    required: ['projectName', 'deviceKind', ...whoAndWhen],
    lines: {
      details: { ...concluded, rules: { inspectConclusion: { required: (_line, _record, { editable }) => editable } } },
    },
    // What was found meanwhile would be found of the former type's items
    changes: { acceptanceType: { after: (record, at) => whileLoading('正在加载...', followType(record, at)) } },
    checks: [(record, at) => !at.editable || hasItems(record, at)],
  },
})
