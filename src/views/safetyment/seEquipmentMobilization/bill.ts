import { defineBill } from '@/bill/define'
import { lines, long, whether } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { keysOf } from '@/util/list'
import { arrivingLine } from '../equipment/device'
import { head, movedDevices, movements } from '../equipment/movement'

export default defineBill({
  api: '/pmsafe/SeEquipmentMobilization',
  objOpt: {
    ...head('进场日期'),
    contract: whether('是否签订合同'),
    mobilizationExplain: long('设备进场说明'),
    remarks: long('备注'),
    details: lines('进场设备', arrivingLine),
  },
  list: { ...movements, filterTypes: filteredBy('billStateId', 'contract') },
  form: {
    datedLate: true,
    editable: false,
    required: ['projectName', 'leaseOgn', 'mobilizationDate', 'contract', 'mobilizationExplain', 'details'],
    lines: { details: { ...movedDevices, required: keysOf(arrivingLine) } },
  },
  pages: { details: { line: 'details' } },
})
