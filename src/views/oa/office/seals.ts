/** What asking for the use of a seal and for its loan have in common. */
import type { List, RecordOf } from '@/bill/define'
import { code, org, person, record, several } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { urgency } from './fields'

export const SEAL_KINDS = 'oa_seal_type'

/**
 * Still lacks its label and key mapping; `sealRequest` supplies both when it calls this.
 */
const seal = record<{ id: string; name: string; org: string }>('name', {
  api: '/oa/OaSealRegister',
  note: { org: '管理部门' },
  smartNames: ['name', 'org'],
})

export const sealRequest = {
  degreeOfUrgency: urgency('紧急程度'),
  org: org('申请单位', { orgId: 'orgId' }),
  person: person('申请人', { personId: 'id' }),
  sealRegister: seal('印章名称', { sealRegisterId: 'id' }),
  sealType: several(code('施印类别', SEAL_KINDS)),
}
/**
 * For `org`, `person` and `sealRegister` the id keys from their mappings stand here, not the field
 * names, so a key renamed in `sealRequest` has to be renamed here too.
 */
export const requestKeys = ['degreeOfUrgency', 'orgId', 'personId', 'sealRegisterId', 'sealType'] as const

/**
 * Typed by `sealRequest`, so the card and tags are held to the fields declared there.
 */
export const requestList = {
  pageSize: 10,
  filterTypes: filteredBy('degreeOfUrgency', 'sealType'),
  card: ['sealRegister', ['createUser', 'createTime']],
  tags: ['org'],
} satisfies Partial<List<RecordOf<typeof sealRequest>>>
