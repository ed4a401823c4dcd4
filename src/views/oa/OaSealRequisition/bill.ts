/*
 * The requisition of an engraved seal. Choosing the engraving copies its kind, unit, person,
 * material, shape and size into this record, where those fields are shown or fixed rather than
 * entered. The section from `requisitionPerson` on belongs to the handling step and opens at the
 * second approval node.
 */
import { defineBill, type RecordOf } from '@/bill/define'
import { code, date, fixed, long, org, record, shown, user } from '@/bill/kinds'
import { filteredBy, handlingStep } from '@/bill/rules'
import { today } from '@/util/date'
import type engraving from '../OaSealEngrave/bill'
import { unfiltered } from '../office/fields'
import { SEAL_KINDS } from '../office/seals'

/**
 * The engraving bill is imported as a type alone: its fields type the chosen record without
 * loading that module at run time.
 */
const engraved = record<RecordOf<typeof engraving.objOpt>>('engraveName', {
  api: '/oa/OaSealEngrave/pageSelect',
  note: { org: '申请单位' },
})

export default defineBill({
  api: '/oa/OaSealRequisition',
  objOpt: {
    sealEngrave: engraved('印章名称', {
      sealEngraveId: 'id',
      sealType: 'kind',
      orgId: 'orgId',
      org: 'org',
      personId: 'personId',
      person: 'person',
      invoiceMaterial: 'invoiceMaterial',
      invoiceShape: 'invoiceShape',
      invoiceSize: 'invoiceSize',
    }),
    sealType: fixed(unfiltered(code('印章种类', SEAL_KINDS))),
    org: shown('申请单位'),
    person: shown('经办责任人'),
    invoiceMaterial: fixed(code('刻章材质', 'oa_material')),
    invoiceShape: shown('刻章形状'),
    invoiceSize: shown('刻章尺寸'),
    manageDept: org('管理部门', { manageDeptId: 'orgId' }),
    remark: long('备注'),
    requisitionPerson: user('领用人', { requisitionPersonId: 'orgId' }),
    requisitionDate: date('领用日期'),
  },
  list: {
    pageSize: 10,
    smartNames: ['sealEngrave', 'org', 'createUser', 'createTime'],
    filterTypes: filteredBy('sealType', 'invoiceMaterial'),
    card: ['sealEngrave', ['createUser', 'createTime']],
    tags: ['org'],
  },
  form: {
    returned: true,
    inUse: true,
    // Changes the record in place; `void` drops the assigned date, so the callback returns
    // nothing.
    start: (requisition) => void (requisition.requisitionDate = today()),
    // A 审批记录 among the usual tabs would keep its place but take this value.
    tabs: (usual) => ({ ...usual, 审批记录: 'approval' }),
    sections: { 领用信息: { from: 'requisitionPerson', ...handlingStep() } },
    required: ['sealEngraveId', 'manageDeptId', 'requisitionPersonId', 'requisitionDate'],
    rules: { manageDept: { editable: true } },
  },
})
