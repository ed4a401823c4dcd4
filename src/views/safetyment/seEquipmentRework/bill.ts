import { date, long, shown } from '@/bill/kinds'
import { checkLines, concluded } from '../equipment/checks'
import { perDevice } from '../equipment/perDevice'

export default perDevice({
  api: '/pmsafe/SeEquipmentRework',
  fields: {
    stopworkDate: date('停工日期'),
    reworkDate: date('复工日期'),
    stopworkDuration: shown('停工时间'),
    remarks: long('备注'),
    details: checkLines,
  },
  called: '申请',
  records: { smartNames: ['reworkDate', 'createUser'], card: ['reworkDate', 'createUser'] },
  dates: ['reworkDate'],
  form: {
    required: ['stopworkDate', 'projectName', 'deviceKind', 'deviceModel', 'positionNumber', 'details'],
    rules: { details: { message: '请至少添加一条明细' } },
    lines: { details: concluded },
  },
})
