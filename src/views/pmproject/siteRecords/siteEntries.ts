import { getRows } from '@/api/client'
import { getObj, IN_WORK } from '@/api/project/PmProjectInfo'
import type { Query } from '@/bill/define'

const NO_PROJECT = '请先选择项目名称'
const NO_SUPPLIER = '当前项目没有供方入场'

interface Entry {
  supplierId: string
  projectId: string
  supplierManager: string
}

const entriesWith = (query: Query): Promise<Entry[]> => getRows<Entry>('/pmba/pmbasubcontractorinto/list', query)

/** Who was admitted to building sites: completed entries that still stand. */
export const siteEntries = (query: Query = {}): Promise<Entry[]> =>
  entriesWith({ billStateId: '4', state: '1', ...query })

/** Who is in charge for a subcontractor on a project; no answer where it has no entry there. */
export async function managerOf(projectId: string, supplierId: unknown): Promise<string | undefined> {
  const [entry] = await entriesWith({ projectId, supplierId })
  return entry && (entry.supplierManager ?? '')
}

/** Limits the choice to projects with subcontractors on their site; where no project has any, it limits nothing. */
export const projectsWithSuppliers = async () => ({
  state: IN_WORK,
  // Each once: they travel in the address
  inProjectIds: [...new Set((await siteEntries()).map(({ projectId }) => projectId))],
})

/** The same, but with no such project there is no choice. */
export async function onlyProjectsWithSuppliers(): Promise<Query | string> {
  const limits = await projectsWithSuppliers()
  return limits.inProjectIds.length ? limits : NO_SUPPLIER
}

/** Limits the choice to the subcontractors on the project's site. */
export async function admittedSuppliers({ projectId }: { projectId: string }): Promise<Query | string> {
  if (!projectId) return NO_PROJECT
  const entries = await siteEntries({ projectId })
  return entries.length ? { inSupplierId: entries.map(({ supplierId }) => supplierId) } : NO_SUPPLIER
}

/** Limits the choice to the people of the project's department. */
export async function departmentOf({ projectId }: { projectId: string }): Promise<Query | string> {
  if (!projectId) return NO_PROJECT
  return { parentId: (await getObj(projectId))?.projectDepartmentId }
}
