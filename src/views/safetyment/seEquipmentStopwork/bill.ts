import { code, date, long } from '@/bill/kinds'
import { checkLines, concluded } from '../equipment/checks'
import { perDevice } from '../equipment/perDevice'

export default perDevice({
  api: '/pmsafe/SeEquipmentStopwork',
  fields: {
    stopworkDate: date('停工日期'),
    inspResults: code('检查结果', 'insp_results'),
    stopworkReasons: long('停工原因'),
    remarks: long('备注'),
    details: checkLines,
  },
  called: '申请',
  records: { pageSize: 10, smartNames: ['stopworkDate', 'createUser'], card: ['stopworkDate', 'createUser'] },
  dates: ['stopworkDate'],
  requiredOfAuthor: ['details'],
  form: {
    required: ['projectName', 'deviceKind', 'deviceModel', 'positionNumber', 'inspResults', 'stopworkReasons'],
    lines: { details: concluded },
  },
})
