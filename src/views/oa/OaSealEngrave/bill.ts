/*
 * Describes the application to have a seal engraved, with its fields, list and form. Most required
 * fields are fixed by name; the project alone depends on another value, through a rule that reads
 * `kind` from the record.
 */
import { defineBill } from '@/bill/define'
import { code, date, files, long, org, person, projectOnly } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { urgency } from '../office/fields'
import { SEAL_KINDS } from '../office/seals'

/**
 * With this `kind` an empty project is refused, with '2' it passes. The comparison is strict, so
 * the number 1 would not make the project required.
 */
const PROJECT_SEAL = '1'

export default defineBill({
  api: '/oa/OaSealEngrave',
  objOpt: {
    billDate: date('申请日期'),
    kind: code('印章种类', SEAL_KINDS),
    degreeOfUrgency: urgency('紧急程度'),
    org: org('申请单位', { orgId: 'orgId' }),
    person: person('经办责任人', { personId: 'id' }),
    project: projectOnly('所属项目', { projectId: 'id' }),
    engraveReason: long('刻章原因或依据'),
    engraveName: '拟刻章名称',
    invoiceName: '发票开具名称',
    invoiceMaterial: code('刻章材质', 'oa_material'),
    invoiceShape: '刻章形状',
    invoiceSize: '刻章尺寸',
    attachment: files('附件'),
  },
  list: {
    pageSize: 10,
    smartNames: ['engraveName', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'kind', 'degreeOfUrgency', 'invoiceMaterial'),
    card: ['engraveName', ['createUser', 'createTime']],
    tags: ['kind', 'degreeOfUrgency'],
  },
  form: {
    returned: true,
    sections: { 刻章信息: 'engraveName' },
    required: [
      'billDate',
      'kind',
      'degreeOfUrgency',
      'org',
      'person',
      'engraveName',
      'invoiceMaterial',
      'invoiceShape',
      'invoiceSize',
    ],
    rules: { project: { required: ({ kind }) => kind === PROJECT_SEAL } },
  },
})
