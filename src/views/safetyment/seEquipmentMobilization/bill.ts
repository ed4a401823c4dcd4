import { columnsOf } from '@/bill/columns'
import { defineBill, type Query } from '@/bill/define'
import { lines, long, whether } from '@/bill/kinds'
import { MISSING } from '@/util/prompt'
import { arrivingLine } from '../equipment/device'
import { head, movedDevices, movements } from '../equipment/movement'

/** Nothing can be filled in here, so the refusal says what has to be added at the desk. */
function firstGap({ details }: { details: Query[] }): string | true {
  for (const [index, line] of details.entries()) {
    const gap = columnsOf(arrivingLine).find(({ key }) => (line[key] ?? '') === '')
    if (gap) return `第${index + 1}台设备的${gap.label}不能为空`
  }
  return true
}

export default defineBill({
  api: '/pmsafe/SeEquipmentMobilization',
  objOpt: {
    ...head('进场日期'),
    contract: whether('是否签订合同'),
    mobilizationExplain: long('设备进场说明'),
    remarks: long('备注'),
    details: lines('进场设备', arrivingLine),
  },
  list: { ...movements, filterTypes: { createTime: 20, billStateId: 30, contract: 30 } },
  form: {
    editable: false,
    required: ['projectName', 'leaseOgn', 'mobilizationDate', 'contract', 'mobilizationExplain', 'details'],
    rules: { details: { message: MISSING, valid: firstGap } },
    lines: { details: movedDevices },
  },
  pages: { details: { line: 'details' } },
})
