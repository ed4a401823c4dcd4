import { pick } from '@/components/picker/pick'
import type { Kind, PickerName, Query } from '../define'
import { fromServer } from '../serverRecord'

type Row = Record<string, unknown>
type PickKind = Extract<Kind, { is: 'pick' }>
/** the record for which something is picked */
type For = Query & { projectId: string }
type Open = (limits: Query, record: For) => Promise<object | undefined>

/** The picker behind each name. Their rows are flat, so that a definition names any value by one key. */
const pickers: Record<PickerName, Open> = {
  project: async (searchParams) =>
    pick((await import('@/components/picker/SelectProject.vue')).default, { searchParams }),
  supplier: async (limits) => pick((await import('@/components/picker/SelectSupplierreg.vue')).default, limits),
  contract: async ({ dictionary, ...limits }, { projectId }) =>
    pick((await import('@/components/picker/SelectSubcontract.vue')).default, {
      projectId,
      ...(dictionary ? { kindDict: String(dictionary) } : {}),
      ...limits,
    }),
  user: async (limits) => pick((await import('@/components/picker/SelectUser.vue')).default, limits),
  person: async (limits) => {
    const employee = await pick((await import('@/components/picker/SelectPerson.vue')).default, limits)
    return employee && { ...employee.person, ...employee.sysMyInform, id: employee.person.id }
  },
  org: async (limits) => pick((await import('@/components/picker/SelectOrg.vue')).default, limits),
  record: async (limits) => pick((await import('./RecordPicker.vue')).default, limits),
}

export async function openPicker(kind: PickKind, limits: Query, record: For): Promise<Row | undefined> {
  const open = typeof kind.picker === 'string' ? pickers[kind.picker] : kind.picker
  const row = await open({ ...kind.with, ...limits }, record)
  return row && fromServer(row, [])
}
