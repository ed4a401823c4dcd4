import { pick } from '@/components/picker/pick'
import type { Kind, PickerName, Query } from '../define'
import { fromServer } from '../serverRecord'

type Row = Record<string, unknown>
type PickKind = Extract<Kind, { is: 'pick' }>
/** the record for which something is picked */
type For = Query & { projectId: string }
/** whether a row is taken; after a refusal the picker stays open for another choice */
type Accepts = (row: object) => Promise<boolean>
type Open = (limits: Query, record: For, accepts?: Accepts) => Promise<object | undefined>

/** The picker behind each name. Their rows are flat, so that a definition names any value by one key. */
const pickers: Record<PickerName, Open> = {
  project: async (searchParams, _, accepts) =>
    pick(() => import('@/components/picker/SelectProject.vue'), { searchParams }, accepts),
  supplier: async (limits, _, accepts) =>
    pick(() => import('@/components/picker/SelectSupplierreg.vue'), limits, accepts),
  contract: async ({ dictionary, ...limits }, { projectId }, accepts) =>
    pick(
      () => import('@/components/picker/SelectSubcontract.vue'),
      { projectId, ...(dictionary ? { kindDict: String(dictionary) } : {}), ...limits },
      accepts,
    ),
  user: async (limits, _, accepts) => pick(() => import('@/components/picker/SelectUser.vue'), limits, accepts),
  async person(limits, _, accepts) {
    const flat = (employee: { person: { id: string }; sysMyInform?: object | null }) => ({
      ...employee.person,
      ...employee.sysMyInform,
      id: employee.person.id,
    })
    const chosen = await pick(
      () => import('@/components/picker/SelectPerson.vue'),
      limits,
      accepts && ((employee) => accepts(flat(employee))),
    )
    return chosen && flat(chosen)
  },
  org: async (limits, _, accepts) => pick(() => import('@/components/picker/SelectOrg.vue'), limits, accepts),
  record: async (limits, _, accepts) => pick(() => import('./RecordPicker.vue'), limits, accepts),
}

export async function openPicker(
  kind: PickKind,
  limits: Query,
  record: For,
  accepts?: (row: Row) => Promise<boolean>,
): Promise<Row | undefined> {
  const open: Open = typeof kind.picker === 'string' ? pickers[kind.picker] : kind.picker
  const asRow = (row: object) => fromServer(row, [])
  const row = await open({ ...kind.with, ...limits }, record, accepts && ((one) => accepts(asRow(one))))
  // A picker of the definition's own answers for itself, and is closed by now
  if (row && accepts && typeof kind.picker !== 'string' && !(await accepts(asRow(row)))) return undefined
  return row && asRow(row)
}
