import { lines, long, month, shown } from '@/bill/kinds'
import { MISSING } from '@/util/prompt'
import { checkItem, inspectConclusion } from '../equipment/checks'
import { parameters } from '../equipment/device'
import { perDevice } from '../equipment/perDevice'
import { lineOnPage } from '../lineOnPage'

export default perDevice({
  api: '/pmsafe/SeEquipmentInspection',
  fields: {
    mobilizationMonth: month('月份'),
    details: lines('检查项目', { ...checkItem, inspectDescribe: long('检查情况描述'), inspectConclusion }),
  },
  parameters: { ...parameters, capacity: shown('额定载重量') },
  called: '申请',
  devices: {
    smartNames: [
      'projectName',
      'deviceModel',
      'positionNumber',
      'leaseOgn',
      'propertyNumber',
      'manufacturer',
      'productionNumber',
      'manufactureNumber',
    ],
  },
  records: { smartNames: ['mobilizationMonth', 'projectName'], card: ['mobilizationMonth', 'createUser'] },
  requiredOfAuthor: ['mobilizationMonth'],
  incomplete: MISSING,
  form: {
    required: ['projectName', 'details'],
    lines: {
      details: {
        ...lineOnPage,
        editable: ['inspectDescribe', 'inspectConclusion'],
        required: ['inspectName', 'inspectContent', 'inspectDescribe', 'inspectConclusion'],
      },
    },
  },
})
