import { defineBill } from '@/bill/define'
import { lines, long } from '@/bill/kinds'
import { deviceLine } from '../equipment/device'
import { head, movedDevices, movements } from '../equipment/movement'

export default defineBill({
  api: '/pmsafe/SeEquipmentExit',
  objOpt: {
    ...head('退场日期'),
    mobilizationExplain: long('设备退场说明'),
    remarks: long('备注'),
    details: lines('退场设备', deviceLine),
  },
  list: movements,
  form: {
    editable: false,
    required: ['projectName', 'leaseOgn', 'mobilizationExplain', 'details'],
    lines: { details: movedDevices },
    dated: ['mobilizationDate'],
    datedLate: true,
  },
  pages: { details: { line: 'details' } },
})
