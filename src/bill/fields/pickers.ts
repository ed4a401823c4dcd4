/*
 * Opens the dialog for a pick column and returns the chosen record as a flat row. A column names
 * its picker or brings a function of its own, and both are called alike: with the limits, the
 * record being filled in and an optional judge. The judge goes down to the dialog; it and the
 * caller both get rows that have passed through fromServer, so they see the same shape.
 */
import { pick } from '@/components/picker/pick'
import type { Accepts, Kind, PickerName, Query } from '../define'
import { fromServer } from '../serverRecord'

type Row = Record<string, unknown>
type PickKind = Extract<Kind, { is: 'pick' }>
/** the record for which something is picked */
type For = Query & { projectId: string }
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
    // The order of the spreads matters: sysMyInform overwrites fields of person, and the person's
    // id is put back last, since an id in sysMyInform would otherwise replace it.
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
  let asked = false
  const judge: Accepts | undefined =
    accepts &&
    ((one) => {
      asked = true
      return accepts(asRow(one))
    })
  // Limits come last, so they win over the column's own settings in with.
  const row = await open({ ...kind.with, ...limits }, record, judge)
  // A picker may return without having asked the judge. The row is then judged here, and a refusal
  // counts as nothing picked.
  if (row && judge && !asked && !(await judge(row))) return undefined
  return row && asRow(row)
}
