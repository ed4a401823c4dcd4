import { acceptanceCheck } from '@/api/pmsafe/equipment'
import { code, date, hidden, long } from '@/bill/kinds'
import { MISSING } from '@/util/prompt'
import { checkLines, concluded } from '../equipment/checks'
import { perDevice } from '../equipment/perDevice'
import { byContractor, contractor, whoAndWhen } from '../equipment/work'

const askedOf = async ({
  deviceMobilizationId,
  acceptanceType,
}: {
  deviceMobilizationId: string
  acceptanceType: string
}) => (acceptanceType ? acceptanceCheck.getChild({ deviceMobilizationId, acceptanceType }) : null)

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
  form: {
    required: ['projectName', 'deviceKind', 'acceptanceUser', 'acceptanceType', ...whoAndWhen, 'acceptanceContent'],
    lines: { details: concluded },
    changes: {
      acceptanceType: {
        clears: ['details'],
        async after(record) {
          // The same type once more keeps what was concluded
          if (record.details.length) return
          const asked = await askedOf(record)
          record.details = asked?.details ?? []
          if (asked?.inspectId) record.inspectId = asked.inspectId
        },
      },
    },
    checks: [
      async (record) => {
        if (!(await askedOf(record))?.details?.length) return true
        return (record.details.length > 0 && record.details.every((line) => line.inspectConclusion)) || MISSING
      },
    ],
  },
})
